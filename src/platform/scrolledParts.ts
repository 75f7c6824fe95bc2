import { onHide } from '@dcloudio/uni-app'
import { getCurrentInstance, onActivated } from 'vue'

/** A covered page leaves the document: what scrolls by itself, as a chat, would come back at its start. */
export function keepScrolledParts() {
  const { proxy } = getCurrentInstance()!
  let places: [part: Element, top: number, left: number][] = []
  onHide(() => {
    const parts = [...(proxy!.$el as Element).querySelectorAll('*')]
    places = parts.flatMap((part) =>
      part.scrollTop || part.scrollLeft ? [[part, part.scrollTop, part.scrollLeft]] : [],
    )
  })
  onActivated(() => places.forEach(([part, top, left]) => part.scrollTo({ top, left, behavior: 'instant' })))
}
