import { courses } from '../../circle-service/courses'
import { users } from '../../user-service/users'
import { toCents } from '@/lib/money'
import communities from './communities'

const lesson = (number: number) => ({
  title: `第${number}课`,
  cover: `bucket://demo/covers/${number}.jpg`,
  video: 'bucket://demo/videos/tea.mp4',
  time: '00:00:05',
  videoFileId: '',
})

/** The owner of both communities may publish, and sells a course whose fifth video isn't free. */
export default function () {
  communities()
  users.existing(1001).vipLevel = 1
  courses.add({
    circleId: 3001,
    title: '炒茶',
    describe: '从茶山讲到茶席',
    cover: 'bucket://demo/covers/1.jpg',
    chargeType: 1,
    chargeMoney: toCents(99),
    isExtension: false,
    courseNodes: [1, 2, 3, 4, 5].map(lesson),
  })
}
