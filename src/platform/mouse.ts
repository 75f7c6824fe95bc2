/** What has a use for a mouse of its own: there it chooses text. */
const texts = 'input, textarea, [contenteditable], [selectable]'

/** A computer's mouse is a finger: what is held, dragged or swiped hears touches alone. */
export function mouseAsFinger() {
  let pressed: Element | null = null

  function touch(type: 'start' | 'move' | 'end' | 'cancel', { clientX, clientY, pageX, pageY }: MouseEvent) {
    const finger = { identifier: 0, target: pressed, clientX, clientY, pageX, pageY }
    const touches = type === 'start' || type === 'move' ? [finger] : []
    // Not every browser on a computer knows touches by itself.
    const event = new Event(`touch${type}`, { bubbles: true, cancelable: true })
    pressed?.dispatchEvent(Object.assign(event, { touches, targetTouches: touches, changedTouches: [finger] }))
    if (!touches.length) pressed = null
  }

  addEventListener(
    'pointerdown',
    (event) => {
      if (event.pointerType !== 'mouse' || event.button) return
      pressed = event.target as Element
      if (pressed.closest(texts)) pressed = null
      touch('start', event)
    },
    true,
  )
  // It may have been let go outside the window.
  addEventListener('pointermove', (event) => pressed && touch(event.buttons ? 'move' : 'cancel', event), true)
  addEventListener('pointerup', (event) => touch('end', event), true)
  // Whatever hears both would do everything twice.
  addEventListener('mousedown', (event) => pressed && event.stopPropagation(), true)
}
