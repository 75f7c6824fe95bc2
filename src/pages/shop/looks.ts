import { type Layout, pairs, tile } from '@/components/goods/layouts'

const trios: Layout = { box: 'grid grid-cols-3 gap-2', item: tile, cover: 'aspect-square w-full', isSmall: true }
const rows: Layout = { box: 'flex flex-col gap-2', item: `flex ${tile}`, cover: 'h-[200rpx] w-[200rpx]' }
const panel: Layout = {
  box: 'rounded bg-white px-3',
  item: 'flex border-t py-3 first:border-0',
  cover: 'h-[186rpx] w-[186rpx] rounded',
}
/** Filled column by column, two cards high. */
const band: Layout = {
  box: 'grid grid-flow-col grid-rows-2 auto-cols-[590rpx] gap-[12rpx] overflow-x-auto [scrollbar-width:none]',
  item: `flex h-[240rpx] ${tile}`,
  cover: 'h-[240rpx] w-[240rpx]',
}

interface Look {
  name: string
  /** The shop's head, all of it or a part behind it. */
  head: { class: string; background: string; picture?: string }
  logo: string
  title: string
  recommended: Layout
  all: Layout
  /** Of the whole page. */
  ground: string
  /** Under the list. */
  footer?: string
}

const round = 'rounded-full'
const darkRed = 'text-[#8a1f33]'

/** What a shop's pages can look like, by `shopTempletId`. */
export const looks: Look[] = [
  {
    name: '模板一',
    logo: 'rounded',
    title: '',
    recommended: pairs,
    all: pairs,
    ground: 'bg-[#f5f5f5]',
    head: { class: 'm-3 mb-0 rounded', background: 'linear-gradient(to right, #4c6d86, #6589a3)' },
  },
  {
    name: '模板二',
    logo: round,
    title: darkRed,
    recommended: rows,
    all: pairs,
    ground: 'bg-[#f5f5f5]',
    head: { class: '', background: 'linear-gradient(to left, #d15677, #a52b42)' },
  },
  {
    name: '模板三',
    logo: round,
    title: '',
    recommended: trios,
    all: panel,
    ground: 'bg-white',
    head: { class: 'min-h-[240rpx]', background: 'linear-gradient(to right, #b93d63, #cf4f76)' },
  },
  {
    name: '模板四',
    logo: round,
    title: darkRed,
    recommended: trios,
    all: pairs,
    ground: 'bg-[#f5f5f5]',
    head: { class: 'min-h-[300rpx]', background: '#8a1f2d', picture: 'shop/moudle3/bg.png' },
  },
  {
    name: '模板五',
    logo: round,
    title: 'text-white',
    recommended: band,
    all: panel,
    ground: 'bg-[#3b5278]',
    footer: '[&_*]:text-white!',
    head: { class: 'min-h-[300rpx]', background: '#3b5278', picture: 'shop/moudle4/bg.png' },
  },
]

/** A look that this app doesn't know yet is the first one. */
export const lookOf = (shopTempletId?: number) => looks[shopTempletId ?? 0] ?? looks[0]
