/*
 * Lets a user list, start and delete the packs of an album. Each call passes `albumFor` before it
 * reads or changes a pack; deleting has only the pack's id, so it finds the album through the
 * pack.
 */
import { createPackTask, delPackTack, getPackTaskList } from '@/api/album-service'
import { backstage } from '../backstage'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { Refusal } from '../reply'
import { dateTime } from '../time'
import { albumFor } from './albums'
import { failingPacks, packs, startPack } from './packs'

// One waiting row is enough: the next pack to finish uses it up, so pressing twice still fails a
// single pack.
backstage('packFails', '下一次照片打包失败', {}, () => void (failingPacks.rows.length || failingPacks.add({})))

answerUser(getPackTaskList, ({ albumId }, user) =>
  packs
    .where('albumId', albumFor(user, albumId).id)
    .reverse()
    .map(({ id, status, dataType, createTime, expireTime, key, code }) => ({
      id,
      status,
      dataType,
      createTime: dateTime(createTime),
      expireTime: dateTime(expireTime),
      extractedUrl: status === 1 ? `bucket://packs/${key}` : '',
      extractedCode: status === 1 ? code : '',
    })),
)

answerUser(createPackTask, (fields, user) => {
  const content = is.record({ conditionType: is.oneOf([3, 4, 5, 6, 7, 8]), groupId: is.id })
  const { taskList } = checked(fields, { taskList: is.json(is.list(content, 1000)) })
  startPack(albumFor(user, fields.albumId), taskList)
})

answerUser(delPackTack, ({ id }, user) => {
  const pack = packs.existing(id)
  albumFor(user, pack.albumId)
  // Status 0 lasts until the deadline set by `startPack` turns it into 1 or 2.
  if (pack.status === 0) throw new Refusal('链接正在生成中！')
  packs.remove(pack)
})
