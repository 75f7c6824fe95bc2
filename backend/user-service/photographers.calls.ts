import { getCameramanUserList } from '@/api/user-service'
import { answerUser } from '../call'
import { page } from '../reply'
import { photographers } from './photographers'
import { users } from './users'

answerUser(getCameramanUserList, ({ province, key = '', toPage }) => {
  const found = photographers.rows.filter(
    (photographer) => (province === '全国' || photographer.province === province) && photographer.title.includes(key),
  )
  return page(found, toPage, ({ id, title, province, city, personalSignature }) => ({
    userId: id,
    face: users.existing(id).face,
    title,
    province,
    city,
    personalSignature,
  }))
})
