/** What can be wanted in the dispatch marketplace, in the order of every list of them. */
export const demandTypes = [
  { value: 1, label: '招商策划' },
  { value: 2, label: '活动策划' },
  { value: 3, label: '照片直播' },
  { value: 4, label: '照片修图' },
  { value: 5, label: '私域运营' },
  { value: 6, label: '摄影器材' },
] as const
