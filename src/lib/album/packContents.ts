import type { PackContent } from '@/api/records/album'

interface Kind extends Pick<PackContent, 'conditionType'> {
  label: string
  /** Not to be had by group. */
  isWhole?: boolean
}

/** What of an album can be packed for a download, as the owner chooses it. */
export const packContents: { name: string; kinds: Kind[] }[] = [
  {
    name: '直播图',
    kinds: [
      { conditionType: 3, label: '无水印直播图（已显示）' },
      { conditionType: 4, label: '无水印直播图（未显示）' },
    ],
  },
  {
    name: '其他图片类型',
    kinds: [
      { conditionType: 5, label: '修后图（已显示）' },
      { conditionType: 6, label: '修后图（未显示）' },
      { conditionType: 7, label: '原图（已显示）', isWhole: true },
      { conditionType: 8, label: '原图（未显示）', isWhole: true },
    ],
  },
]
