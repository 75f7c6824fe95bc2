/** The page around the phone frame: the virtual phone's controls, and what goes on behind the users' backs. */
import { parsed } from '../src/lib/outside'
import type { PushPayload } from '../src/api/records/push'
import { readCode } from '../src/platform/readCode'
import type {} from '../src/platform/virtualPhone'
import { tryout } from '../src/tryouts/address'
import { scannedHash } from './scan'

const phones = document.getElementById('phones')!
const controls = document.getElementById('controls')!

/** An element with its properties and children. */
function make<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  properties: object = {},
  ...children: (Node | string)[]
) {
  const element = Object.assign(document.createElement(tag), properties)
  element.append(...children)
  return element
}

const row = (title: string, field: Node) => make('label', { className: 'row' }, title, field)

const action = (title: string, onclick: () => void) => make('button', { className: 'action', onclick }, title)

const section = (title: string, isOpen: boolean, ...children: (Node | string)[]) =>
  controls.append(make('details', { open: isOpen }, make('summary', {}, title), ...children))

/** Each phone keeps its storage under its name, so that two people can talk to each other. */
const addPhone = () =>
  phones.append(make('iframe', { name: `phone ${phones.childElementCount + 1}`, src: `/${location.hash}` }))
addPhone()

const frames = () => [...phones.querySelectorAll('iframe')]
const virtualPhones = () => frames().map((frame) => frame.contentWindow!.virtualPhone)
/** Opens the app anew, as a link from outside or a scanned code would. */
const restart = (link = '', hash = '') => {
  const query = new URLSearchParams({ launch: link, at: String(Date.now()) })
  frames().forEach((frame) => frame.contentWindow!.location.replace(`/?${query}${hash}`))
}

type Settings = Window['virtualPhone']['settings']

function choice<Key extends keyof Settings>(title: string, key: Key, options: Record<string, Settings[Key]>) {
  const select = make('select', {}, ...Object.keys(options).map((option) => make('option', {}, option)))
  const apply = () => virtualPhones().forEach((phone) => phone?.set({ [key]: options[select.value] }))
  select.onchange = apply
  // The first phone remembers its settings; those that join it take them over.
  phones.addEventListener(
    'load',
    ({ target }) => {
      const { settings } = (target as HTMLIFrameElement).contentWindow!.virtualPhone
      if (target !== frames()[0]) return apply()
      select.value = Object.keys(options).find((option) => options[option] === settings[key]) ?? select.value
    },
    true,
  )
  return row(title, select)
}

const weChatPhone = make('input', { placeholder: '13800000001' })
weChatPhone.onchange = () => virtualPhones().forEach((phone) => phone.set({ weChatPhone: weChatPhone.value }))

section(
  '手机',
  true,
  choice('系统', 'os', { Android: 'android', iOS: 'ios' }),
  choice('品牌', 'brand', { 浏览器: 'Browser', 小米: 'Xiaomi', 华为: 'HUAWEI' }),
  choice('申请权限时', 'permission', {
    允许: 'granted',
    询问我: 'ask me',
    拒绝: 'refused',
    永久拒绝: 'refused for good',
    出错: 'fails',
  }),
  choice('通知', 'notificationsAllowed', { 允许: true, 关闭: false }),
  choice('微信', 'hasWeChat', { 已安装: true, 未安装: false }),
  choice('分享时', 'sharing', { 询问我: 'ask me', 成功: 'succeeds', 失败: 'fails' }),
  choice('保存图片时', 'album', { 成功: 'open', 没有权限: 'closed', 找不到图片: 'misses the file' }),
  choice('保存到通讯录时', 'contacts', { 成功: 'open', 失败: 'closed' }),
  choice('定位', 'position', { 浏览器的位置: 'own', 杭州西湖: 'fixed', 没有: 'none' }),
  choice('微信授权', 'weChatGrant', { 询问我: 'ask me', 允许: 'granted', 拒绝: 'refused' }),
  row('微信的手机号', weChatPhone),
  action('重新打开应用', () => restart()),
  ' ',
  action('再来一部手机', addPhone),
)

const link = make('input', { placeholder: 'vrn://album/albumIndex' })
const code = make('input', { placeholder: 'https://…/index/8_12_99_12' })
const codePicture = make('input', { type: 'file', accept: 'image/*' })
codePicture.onchange = async () => (code.value = (await readCode(codePicture.files![0])) ?? '图中没有二维码')
const scan = () => restart('', scannedHash(code.value))
section(
  '从外部打开',
  false,
  row('链接', link),
  action('打开', () => restart(link.value)),
  row('二维码图片', codePicture),
  row('二维码内容', code),
  action('扫一扫', scan),
)

const notification = make('input', { value: '{ "jumpType": 6, "circleId": 1 }' })
const tapNotification = () => {
  const payload = parsed<PushPayload>(notification.value)
  if (payload) virtualPhones().forEach((phone) => phone.emit('tap', payload))
}
section('点开通知', false, row('内容 (JSON)', notification), action('点开', tapNotification))

const tryouts = Object.keys(import.meta.glob(['../src/tryouts/*.vue', '!**/page.vue'])).map(
  (file) => /(\w+)\.vue/.exec(file)![1],
)
section('试用组件', false, ...tryouts.map((name) => action(name, () => restart('', tryout(name)))))

/** The codes that the backend texts to people, whoever's phone it is. */
const texts = make('div')
section('短信', true, texts)
setInterval(async () => {
  const isSeen = !document.hidden && texts.offsetParent
  if (!isSeen) return
  const answer = await fetch('/backstage/texts', { method: 'POST', body: '{}' })
  const received: { phone: string; text: string }[] = await answer.json()
  texts.replaceChildren(...received.slice(0, 5).map(({ phone, text }) => make('pre', {}, `${phone} ${text}`)))
}, 2000)

/** What the phones did outside the app. A notification can be tapped there. */
const deeds = make('div')
section('手机上发生的事', true, deeds)
const watched = new WeakSet<object>()
setInterval(() => {
  for (const phone of virtualPhones()) {
    if (!phone || watched.has(phone)) continue
    watched.add(phone)
    phone.on('done', ({ what, details }) => {
      const line = make('pre', {}, `${what} ${JSON.stringify(details, null, 1)}`)
      if (what === 'notification') line.onclick = () => phone.emit('tap', details as never)
      deeds.prepend(line)
    })
  }
}, 500)

/** One form for each action that the backend offers behind the scenes. */
const actions: Record<string, { title: string; fields: Record<string, string> }> = await (
  await fetch('/backstage')
).json()
for (const [name, { title, fields }] of Object.entries(actions)) {
  const inputs = Object.entries(fields).map(([field, hint]) => make('input', { name: field, title: hint }))
  const result = make('pre')
  const run = async () => {
    const body = JSON.stringify(Object.fromEntries(inputs.map((input) => [input.name, input.value])))
    const answer = await fetch(`/backstage/${name}`, { method: 'POST', body })
    result.textContent = answer.ok ? JSON.stringify(await answer.json(), null, 1) : await answer.text()
  }
  const labels = inputs.map((input) => row(input.title, input))
  section(title, false, ...labels, action('执行', run), result)
}
