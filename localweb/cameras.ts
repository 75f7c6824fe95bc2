import { formatTime } from '../src/lib/time'
import { devices, type LoosePicture } from '../src/platform/devices'
import { action, make, row, section } from './elements'

/** The wide photos of the demo's event. */
const eventPhotos = [1, 3, 5, 7, 8, 10, 12, 14, 16, 17, 20, 21, 24, 26, 28, 30, 31, 33, 36, 38, 39, 41, 44, 45, 48, 49]

/** They come over and over, under the names that a phone or a camera would give them. */
const demoPictures = (count: number, prefix: string): LoosePicture[] =>
  Array.from({ length: count }, (_, place) => ({
    name: `${prefix}${String(place + 1).padStart(4, '0')}.JPG`,
    url: `${location.origin}/bucket/demo/event/${String(eventPhotos[place % eventPhotos.length]).padStart(2, '0')}.jpg`,
    size: 300_000,
    width: 1200,
    height: 800,
  }))

async function measured(file: File): Promise<LoosePicture> {
  const url = URL.createObjectURL(file)
  const picture = make('img', { src: url })
  // What can't be read is worth a try, too.
  await picture.decode().catch(() => {})
  const { naturalWidth: width, naturalHeight: height } = picture
  return { name: file.name, url, size: file.size, width, height, isBroken: !width }
}

/** Asks for files of this computer. */
function chooseFiles(use: (pictures: LoosePicture[]) => void) {
  const input = make('input', { type: 'file', multiple: true })
  input.onchange = async () => use(await Promise.all([...input.files!].map(measured)))
  input.click()
}

const { camera } = devices
const tick = (title: string, change: (isOn: boolean) => void) => {
  const box = make('input', { type: 'checkbox' })
  box.onchange = () => change(box.checked)
  return row(title, box)
}

/** The next photo of a camera. */
let shots = 0
function shoot(): LoosePicture {
  const [picture] = demoPictures(++shots, 'DSC_').slice(-1)
  return { ...picture, captureTime: formatTime(Date.now()) }
}

function gallerySection() {
  const amount = make('select', {}, ...[30, 500, 10_000, 0].map((count) => make('option', {}, String(count))))
  const fill = () => (devices.gallery = demoPictures(Number(amount.value), 'IMG_'))
  amount.onchange = fill
  fill()
  section(
    '手机相册',
    false,
    row('演示照片（张）', amount),
    action('换成电脑上的照片', () => chooseFiles((pictures) => (devices.gallery = pictures))),
  )
}

function usbSection() {
  const state = make('pre')
  const show = () => (state.textContent = `${camera.isPlugged ? '已插上' : '已拔下'}，卡里有 ${camera.card.length} 张`)
  const plug = (isPlugged: boolean) => {
    camera.isPlugged = isPlugged
    camera.tell(isPlugged ? 'in' : 'out')
    show()
  }
  const add = (...pictures: LoosePicture[]) => {
    camera.card.push(...pictures)
    show()
  }
  add(...Array.from({ length: 12 }, shoot))
  section(
    'USB相机',
    false,
    state,
    action('插上', () => plug(true)),
    action('拔下', () => plug(false)),
    action('拍一张', () => {
      add(shoot())
      camera.tell('shot')
    }),
    action('拍一张坏的', () => {
      add({ ...shoot(), isBroken: true })
      camera.tell('shot')
    }),
    action('把电脑上的照片放进卡里', () => chooseFiles((pictures) => add(...pictures))),
    tick('索尼即拍即传', (isOn) => (camera.sendsAtOnce = isOn)),
  )
}

function ftpSection() {
  const userName = make('input', { value: 'ad' })
  const password = make('input', { placeholder: '手机上显示的密码' })
  const folder = make('input', { value: 'DCIM/100' })
  const result = make('pre')
  const say = (text: string) => (result.textContent = text)
  const login = () => {
    const isIn = devices.ftp?.login(userName.value, password.value)
    say(isIn ? '230 已登录' : devices.ftp ? '530 用户或密码错误' : '连接不上手机')
    return isIn
  }
  const send = async (...pictures: LoosePicture[]) => {
    if (!login()) return
    for (const picture of pictures) await devices.ftp?.receive(folder.value, picture)
    say(`226 已发送 ${pictures.length} 个文件`)
  }
  section(
    'FTP相机',
    false,
    row('用户', userName),
    row('密码', password),
    row('文件夹', folder),
    action('登录', login),
    action('发一张', () => send(shoot())),
    action('发一个空文件', () => send({ ...shoot(), size: 0 })),
    action('发电脑上的照片', () => chooseFiles((pictures) => send(...pictures))),
    tick('手机的服务器无法启动', (isOn) => (devices.ftpFails = isOn)),
    result,
  )
}

/** What lies beside the phone: its gallery, a camera on its cable, and one that sends its pictures by FTP. */
export function cameraSections() {
  gallerySection()
  usbSection()
  ftpSection()
}
