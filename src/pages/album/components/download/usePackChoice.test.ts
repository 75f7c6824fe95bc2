import { expect, test } from 'vitest'
import { usePackChoice } from './usePackChoice'

const groups = [
  { id: 7, name: '签到' },
  { id: 8, name: '晚宴' },
]

test('one group stands for its kind, and takes it along when it goes', () => {
  const choice = usePackChoice(() => groups)
  const [live] = choice.sections
  choice.checkboxGroup(live.kinds[0], groups[1])
  expect(choice.sections[0].dataType).toBe('无水印直播图（已显示）')
  expect(choice.contents).toEqual([{ conditionType: 3, groupId: 8 }])
  choice.checkboxGroup(live.kinds[0], groups[1])
  expect([choice.sections[0].dataType, choice.contents]).toEqual(['', []])
})

test('originals are chosen for the whole album, all else needs groups', () => {
  const choice = usePackChoice(() => [])
  const [live, other] = choice.sections
  choice.changeCheckAll(live.kinds[0])
  expect([choice.sections[0].dataType, choice.contents]).toEqual(['无水印直播图（已显示）', []])
  for (const kind of other.kinds.slice(2)) choice.changeCheckAll(kind)
  expect(choice.sections[1].dataType).toBe('原图（已显示）原图（未显示）')
  expect(choice.contents).toEqual([
    { conditionType: 7, groupId: 0 },
    { conditionType: 8, groupId: 0 },
  ])
})
