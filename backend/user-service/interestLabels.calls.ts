/*
 * Offers twelve interests and keeps each user's choice. Saving replaces an earlier choice as a
 * whole.
 */
import { getInterestLabelList, getUserInterestLabelStatus, saveUserInterestLabel } from '@/api/user-service'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { Refusal } from '../reply'
import { table } from '../world'

/**
 * The ids count from 1 in the order written here, and the check in saveUserInterestLabel relies on
 * that. Moving an entry would change what the saved ids mean.
 */
const labels = Object.entries({
  茶: 'cups',
  咖啡: 'coffee',
  花艺: 'dahlia',
  摄影: 'lake',
  旅行: 'dune',
  美食: 'fig',
  书画: 'brushes',
  音乐: 'drum',
  户外: 'mountain-trail',
  宠物: 'dogs',
  建筑: 'architecture',
  城市: 'city-night',
}).map(([title, photo], index) => ({ id: index + 1, title, url: `bucket://demo/photos/${photo}.jpg` }))

/** What interests somebody, by user id. */
const interests = table<{ id: number; labelIds: number[] }>('interests')

answerUser(getInterestLabelList, () => labels)
answerUser(getUserInterestLabelStatus, (_, user) => (interests.get(user.id) ? 1 : 0))
answerUser(saveUserInterestLabel, (fields, user) => {
  // Repeats go before the count, so 1, 1, 2, 3 is three interests and is refused.
  const labelIds = [...new Set(checked(fields, { ids: is.joined(is.id) }).ids)]
  if (labelIds.length < 4) throw new Refusal('至少关注4个')
  if (labelIds.some((id) => !labels[id - 1])) throw new Refusal('没有这个兴趣')
  const known = interests.get(user.id)
  if (known) known.labelIds = labelIds
  else interests.add({ id: user.id, labelIds })
})
