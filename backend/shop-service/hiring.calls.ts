/*
 * Lets people find shops that take on clerks and apply to one or to a team in it, and lets whoever
 * leads there decide. An application waits with status 0 until it is accepted (1) or turned down
 * (2); a shopTeamId of 0 means that it went to the shop itself. The list and the decision both
 * draw on applicationsFor, so nobody decides on an application that they couldn't see.
 */
import {
  applyStaff,
  examineStaffApply,
  getShopStaffList,
  getShopStaffSupplierInfo,
  getStaffApplyList,
} from '@/api/shop-service'
import { answer, answerUser } from '../call'
import { checked, is } from '../checks'
import { page, Refusal } from '../reply'
import { users } from '../user-service/users'
import { shops, type StoredShop } from './shops'
import { hire, isFull, ledShop, teams, tellStaff } from './staff'
import { applicationsFor, hasApplied, staffApplications } from './staffApplications'
import { shownEmployer } from './shownEmployer'

/** Shops recruit while their owner is a diamond member. */
const isRecruiting = ({ userId }: StoredShop) => users.existing(userId).vipLevel === 3

answerUser(getShopStaffList, ({ toPage, key = '' }, user) => {
  const found = shops.rows.filter((shop) => shop.shopName.includes(String(key).trim()) && isRecruiting(shop))
  return page(found, toPage, (shop) => shownEmployer(shop, user))
})

answer(getShopStaffSupplierInfo, ({ shopId }, viewer) => shownEmployer(shops.existing(shopId), viewer))

answerUser(applyStaff, (fields, user) => {
  const shop = shops.existing(fields.shopId)
  // A page's query may say "0".
  const team = Number(fields.shopTeamId) ? teams.existing(fields.shopTeamId!) : undefined
  // A team's id alone doesn't prove that it belongs to the shop that was named.
  if (team && team.shopId !== shop.id) throw new Refusal('该团队已解散')
  if (user.vipLevel) throw new Refusal('会员不能申请成为店员')
  if (user.shopId) throw new Refusal('您已有自己的店铺，不能申请成为店员')
  if (user.staffLevel) throw new Refusal('您已是店铺员工，退出后才能申请其他店铺')
  if (!isRecruiting(shop)) throw new Refusal('该店铺暂不招募店员')
  if (hasApplied(user, shop.id, team?.id)) throw new Refusal('您已申请，请等待审核')
  if (team && isFull(team)) throw new Refusal('该团队已满')
  staffApplications.add({ userId: user.id, shopId: shop.id, shopTeamId: team?.id ?? 0, status: 0 })
})

answerUser(getStaffApplyList, (fields, user) => {
  // Called only for its refusal: whoever leads nothing gets no list.
  ledShop(user)
  const { status } = checked(fields, { status: is.oneOf([0, 1]) })
  const found = applicationsFor(user, status ? 'handled' : 'waiting').reverse()
  return page(found, fields.toPage, ({ id, userId, status }) => {
    const { face, name, job } = users.existing(userId)
    return { id, userId, face, name, job, status }
  })
})

answerUser(examineStaffApply, (fields, user) => {
  const shop = ledShop(user)
  const { type, applyIds } = checked(fields, { type: is.oneOf([0, 1]), applyIds: is.joined(is.id, 1000) })
  if (type === 0 && !isRecruiting(shop)) throw new Refusal('店主不是钻石会员，暂不能招募店员')
  // Ids that aren't waiting for this user drop out silently; only when none is left is the call
  // refused.
  const chosen = applicationsFor(user, 'waiting').filter(({ id }) => applyIds.includes(id))
  if (!chosen.length) throw new Refusal('该申请已处理或已撤回')
  for (const application of chosen) {
    // Read anew in each round, since an earlier round may have hired the same person: their second
    // application is then skipped with its status untouched.
    const applicant = users.existing(application.userId)
    // Somebody who has asked the shop and a team is taken on once.
    if (type === 0 && applicant.staffLevel) continue
    application.status = type === 0 ? 1 : 2
    if (type === 1) {
      tellStaff(applicant, `您申请成为“${shop.shopName}”的店员，未通过审核`)
      continue
    }
    // A refusal from here, as when the team fills up midway, fails the whole call and not just
    // this applicant.
    hire(applicant, shop, teams.get(application.shopTeamId))
    const welcome = `恭喜您成为“${shop.shopName}”的店员，把店里的商品分享给好友，订单完成后就有提成`
    tellStaff(applicant, welcome, '/pages/staff/index')
  }
})
