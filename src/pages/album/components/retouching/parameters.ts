import type { AiRetouchingParams } from '@/api/records/album'

type Field = keyof AiRetouchingParams

interface Parameter {
  field: Field
  label: string
  /** From 0 on, to both sides of 0, or on and off. */
  control: 'strength' | 'balance' | 'switch'
}

export interface Section {
  title: string
  parameters: Parameter[]
  /** Each kind of person has values of its own. */
  isPersonal?: boolean
  /** One hue is shown at a time. */
  isByHue?: boolean
}

export const people = ['成年男', '成年女', '儿童', '老年男', '老年女']

export const hues = [
  { hue: 'orange', name: '橙色', color: '#f2884b' },
  { hue: 'red', name: '红色', color: '#e5484d' },
  { hue: 'yellow', name: '黄色', color: '#f5c542' },
  { hue: 'blue', name: '蓝色', color: '#3b74e8' },
  { hue: 'green', name: '绿色', color: '#41a85f' },
  { hue: 'magenta', name: '品红', color: '#d6409f' },
  { hue: 'aqua', name: '浅绿', color: '#4fc9c0' },
  { hue: 'violet', name: '紫罗兰', color: '#8a63d2' },
] as const
type Hue = (typeof hues)[number]['hue']

const all =
  (control: Parameter['control']) =>
  (fields: Partial<Record<Field, string>>): Parameter[] =>
    Object.entries(fields).map(([field, label]) => ({ field: field as Field, label, control }))
const strengths = all('strength')
const balances = all('balance')
const switches = all('switch')

const ofHues = (kind: 'sat' | 'luma' | 'hue', label: string, order: readonly Hue[] = hues.map(({ hue }) => hue)) =>
  order.map((hue): Parameter => ({ field: `hsl_${kind}_${hue}`, label, control: 'balance' }))

const whole: Section = {
  title: '全局美化',
  parameters: [
    ...switches({ bright_low_dark_image_flag: '暗图矫正' }),
    ...strengths({
      highpass_background_coef: '背景锐化',
      highpass_body_coef: '人像锐化',
      background_detain_alpha: '纯色背景祛瑕疵',
      awb_norm_coef: '智能白平衡_常规背景',
      awb_pure_coef: '智能白平衡_纯色背景',
      exposure_norm_coef: '智能曝光_常规背景',
      exposure_pure_coef: '智能曝光_纯色背景',
      dehaze_coef: '智能去雾',
      radio: '背景增强',
    }),
  ],
}

const colours: Section = {
  title: 'HSL调色',
  isByHue: true,
  parameters: [
    ...ofHues('sat', '饱和度'),
    ...ofHues('luma', '明亮度'),
    ...ofHues('hue', '色相', ['orange', 'red', 'yellow', 'magenta', 'violet', 'blue', 'green', 'aqua']),
  ],
}

const basics: Section = {
  title: '基础调整',
  parameters: balances({
    saturability: '饱和度',
    constrast: '对比度',
    highlight: '高光',
    whiteness: '白色',
    blackness: '黑色',
    temperature: '色温',
    vibrance: '自然饱和度',
    exposure: '曝光',
    sharpness: '清晰度',
    hue: '色调',
    shadow: '阴影',
  }),
}

const face: Section = {
  title: '脸部优化',
  isPersonal: true,
  parameters: [
    ...strengths({ face_beauty_alpha: 'AI美颜', face_restore_alpha: 'AI修复' }),
    ...switches({ fleck_clean_flag: '祛斑祛痘_脸部', black_head_clean_flag: '祛黑头/脂肪粒' }),
    ...strengths({ remove_pouch: '祛黑眼圈' }),
    ...switches({ double_chin: '祛双下巴', nevus_removal_flag: '祛痣_脸部' }),
  ],
}

const skin: Section = {
  title: '肤色调整',
  isPersonal: true,
  parameters: strengths({
    body_dullness_remove_alpha: '肤色统一',
    skin_red_alpha: '皮肤红润',
    skin_white_alpha: '皮肤美白',
    skin_hdr_alpha: '皮肤透亮',
  }),
}

const smoothing: Section = {
  title: '皮肤磨皮',
  isPersonal: true,
  parameters: strengths({
    smooth_face_skin_alpha: '高低频_脸部',
    smooth_not_face_skin_alpha: '高低频_身体',
    face_balance_alpha: '中性灰_脸部',
    skin_balance_alpha: '中性灰_身体',
  }),
}

const body: Section = {
  title: '全身美型',
  parameters: strengths({ slim: '瘦身', slim_hand: '瘦手臂', slim_leg: '瘦腿', slim_waist: '瘦腰', lengthen: '长腿' }),
}

const teeth: Section = {
  title: '牙齿美化',
  isPersonal: true,
  parameters: [...strengths({ white_teeth: '牙齿美白' }), ...switches({ teeth_beauty: '牙齿修复' })],
}

const makeup: Section = {
  title: '妆容调整',
  isPersonal: true,
  parameters: strengths({
    lipstick_deepen: '唇妆增强',
    highlight_alpha: '高光立体',
    bright_eye: '亮眼',
    eyebrow_deepen: '眉毛增强',
    eyeshadow_deepen: '眼妆增强',
    shadow_light: '阴影立体',
  }),
}

/** As the page shows them. */
export const sections = [whole, colours, basics, body, face, skin, smoothing, teeth, makeup]

/** A typed number is a text. */
export type Value = number | string
/** Personal ones have a value for each of the `people`. */
export type Values = Record<Field, Value | Value[]>

/** Nothing is changed yet. In the order in which the backend gets them. */
export const noChanges = () =>
  Object.fromEntries(
    [whole, colours, basics, face, skin, smoothing, body, teeth, makeup].flatMap(({ parameters, isPersonal }) =>
      parameters.map(({ field }) => [field, isPersonal ? people.map(() => 0) : 0]),
    ),
  ) as Values

/** As the backend takes them. */
export const sentValues = (values: Values) =>
  Object.fromEntries(
    Object.entries(values).map(([field, value]) => [field, Array.isArray(value) ? value.join(',') : value]),
  ) as AiRetouchingParams
