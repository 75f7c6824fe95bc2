import type { LaunchStyle } from '@/api/records/album'
import { parsed } from '@/lib/outside'

/** By their numbers in a `LaunchStyle`. */
export const enterModes = ['按钮', '倒计时', '倒计时+按钮']
export const buttonShapes = ['椭圆形按钮', '通栏按钮', '方形按钮']

/** What the form begins with. */
export const firstStyle: LaunchStyle = {
  url: '',
  startPageStatus: false,
  animated: false,
  bottom: '38',
  backgroundColor: '#56a4e6',
  enterMode: 0,
  btnStyle: 0,
  transparent: '100',
}

/** A style as JSON text, if there is one. Older ones have units behind their numbers. */
export function stored(json?: string | null): Partial<LaunchStyle> {
  const style = parsed<LaunchStyle | null>(json)
  const number = (text = '') => String(text).replace(/\D+$/, '')
  return style ? { ...style, bottom: number(style.bottom), transparent: number(style.transparent) } : {}
}
