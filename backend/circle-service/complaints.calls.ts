/*
 * Lists the reasons for complaining about a community and files complaints with that same list,
 * naming the community by title and id.
 */
import { complaintCircle, getCircleComplaintTypeList } from '@/api/circle-service'
import { answerUser } from '../call'
import { complain, reasons } from '../complaints'
import { circleFor } from './circles'

const known = reasons(
  ...['存在诈骗', '存在赌博', '传播谣言', '骚扰成员', '色情低俗', '虚假宣传', '收费与说明不符', '其他'],
)

answerUser(getCircleComplaintTypeList, () => known)

answerUser(complaintCircle, (fields, user) => {
  const { id, title } = circleFor(user, fields.circleId)
  complain(user, `社群 ${title} (${id})`, known, fields)
})
