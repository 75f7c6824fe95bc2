import { awaitEnd, dispatches } from '../../bespoke-service/dispatches'
import { merchants, type Merchant } from '../../pay-service/merchants'
import { hour, now } from '../../world'

/** Somebody's registration as a person (3) or as a company (2); whoever has passed is certified. */
export function register(userId: number, merchantType: 2 | 3, status: Merchant['status'] = 2) {
  const account = { openBank: '', settleAccountNo: '', contactPhone: '', holder: '', certNo: '', company: '' }
  merchants.add({ ...account, userId, merchantType, status, papers: {}, openTime: now() })
}

/** The first two are certified, and the first one wants live photos of a party and a plan for it. */
export default function () {
  register(1001, 3)
  register(1002, 3)
  for (const [demandType, title] of [
    [3, '年会照片直播'],
    [2, '年会活动策划'],
  ] as const)
    awaitEnd(
      dispatches.add({
        userId: 1001,
        demandType,
        title,
        describeContent: '两百位客人，从下午到晚上。',
        budgetStart: 50000,
        budgetEnd: 100000,
        provinceName: '浙江省',
        cityName: '杭州市',
        address: '龙井路 88 号',
        seatNum: 2,
        startTime: now() + hour,
        endTime: now() + 9 * hour,
        createTime: now(),
      }),
    )
}
