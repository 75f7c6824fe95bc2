/** Which photos the management of an album lists. */
export interface PhotoFilter {
  /** 0: all groups. */
  groupId: number
  sort: 0 | 1 | 2 | 3
  type: -1 | 0 | 1 | 2 | 3 | 4
  /** The number of a single photo. */
  key: string
}

/** By their numbers. */
export const photoSorts = ['上传时间倒序', '上传时间正序', '拍摄时间倒序', '拍摄时间正序']

export const photoStates: { type: PhotoFilter['type']; text: string }[] = [
  { type: -1, text: '全部照片' },
  { type: 0, text: '公开' },
  { type: 1, text: '未公开' },
  { type: 2, text: '置顶' },
  { type: 3, text: '未修图' },
  { type: 4, text: '已修图' },
]
