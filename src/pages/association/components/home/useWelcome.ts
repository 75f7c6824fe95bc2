import { onLoad, onUnload } from '@dcloudio/uni-app'
import { showTipsModel } from '@/lib/tips'

/** Greets whoever comes from joining: call what it answers once the community stands there. */
export function useWelcome() {
  let hasJoined = false
  let greeting: ReturnType<typeof setTimeout> | undefined
  onUnload(() => clearTimeout(greeting))
  onLoad(({ joinSuccess, joinType } = {}) => {
    hasJoined = Boolean(joinSuccess)
    if (!hasJoined || !joinType) return
    const text = Number(joinType) === 4 ? '欢迎加入付费社群,24小时退群自动退费' : '欢迎您加入社群,完善信息可发布广告'
    greeting = setTimeout(() => showTipsModel(text, 'none', 5000), 2000)
  })
  return () => {
    if (hasJoined) showTipsModel('加入社群成功', 'none', 3000)
    hasJoined = false
  }
}
