/** The page around the phone frame: the virtual phone's controls, and what goes on behind the users' backs. */
import { parsed } from '../src/lib/outside'
import type { PushPayload } from '../src/api/records/push'
import { readCode } from '../src/platform/readCode'
import { tryout } from '../src/tryouts/address'
import { anchorSection } from './anchor'
import { actionSections, signInSection, textSection } from './backstage'
import { cameraSections } from './cameras'
import { action, make, row, section } from './elements'
import { pageSection } from './pageList'
import { addPhone, frames, phoneInHand, phones, restart, virtualPhones } from './phones'
import { scannedHash } from './scan'
import { tourSection } from './tour'

// Nobody else's computer gets in behind the scenes.
const actions = await fetch('/backstage')
section('Orlimo', true, make('p', {}, '给经营社群的人：递名片认识人，建社群聚起人，再用直播、店铺和活动把生意做成。'))
if (actions.ok) {
  signInSection()
  tourSection()
  textSection()
} else section('登录、短信和后台操作', true, '只在运行服务的电脑上可用')
pageSection()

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
  false,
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
  choice('地图应用', 'mapApps', { 已安装: 'all', 没有: 'none' }),
  choice('定位', 'position', { 浏览器的位置: 'own', 杭州西湖: 'fixed', 没有: 'none' }),
  choice('网络', 'network', { 'Wi-Fi': 'wifi', 移动网络: '4g', 没有: 'none' }),
  choice('微信授权', 'weChatGrant', { 询问我: 'ask me', 允许: 'granted', 拒绝: 'refused' }),
  row('微信的手机号', weChatPhone),
  action('重新打开应用', () => restart()),
  action('从页面菜单分享', () => phoneInHand().emit('menuShare', undefined)),
  action('再来一部手机', addPhone),
)
addPhone()
cameraSections()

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

if (actions.ok) {
  anchorSection()
  actionSections(await actions.json())
}
