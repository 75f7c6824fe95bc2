import { adverts, exposeToStrangers } from '../../advert-service/adverts'
import { circles, enter } from '../../circle-service/circles'
import { users } from '../../user-service/users'
import openShops from './home'

/** The first user has a shop and no points yet. The second one has a community, and an advert that some have seen. */
export default function () {
  openShops()
  const circle = circles.add({ title: '影友会', circleIntroduce: '每周六外拍', ownerId: 1002 })
  enter(circle, users.existing(1002), 0, 1)
  const advert = { userId: 1002, content: '周末外拍', image: 'bucket://demo/photos/lake.jpg', packageId: 1 }
  exposeToStrangers(adverts.add({ ...advert, exposureNum: 500, examineStatus: 1 }), 20)
}
