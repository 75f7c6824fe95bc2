/*
 * Answers three sortable tables about the people whose figures the caller may see, with one row
 * for each person. A shared routine takes them from `staffSeenBy`, narrows them by manager and
 * name, works out the figures, sorts and cuts out the page. Each registration at the end supplies
 * only how the figures are made and which figure a sort field stands for.
 */
import {
  getShopStaffHappeningList,
  getShopStaffRewardList,
  getShopStaffTodayInviteList,
  type StaffTable,
} from '@/api/shop-service'
import type { StaffRow } from '@/api/records/shop'
import type { Call } from '@/api/service'
import { answerUser } from '../call'
import { page } from '../reply'
import { users, type User } from '../user-service/users'
import { staffSeenBy } from './staff'
import { customersOf, customersTodayOf, rewardsOf, salesOf } from './staffFigures'

/** Answers one table with its figures. `columns` names the figure that each sort field is about. */
function answerTable<Column extends string, Figures extends object>(
  call: Call<StaffTable<Column>, (StaffRow & Figures)[]>,
  figuresOf: (member: User) => Figures,
  columns: Record<Column, keyof Figures>,
  highestFirst = 0,
) {
  answerUser(call, (fields, user) => {
    const { toPage, key = '', ...sorts }: { toPage: number; key?: string } = fields
    const found = narrowed(staffSeenBy(user), fields.objUserId).filter(({ name }) => name.includes(String(key).trim()))
    // Worked out once per person before sorting, since the comparisons below read the figures
    // repeatedly.
    const rows = found.map((member) => ({ member, figures: figuresOf(member) }))
    // The first column counts most, so that it sorts last.
    for (const column of (Object.keys(columns) as Column[]).reverse()) {
      // A field that is left out becomes -1 and doesn't sort. With `highestFirst` 0, a 0 puts 5
      // before 2 and a 1 puts 2 before 5. Sorting is stable, so rows that tie keep the order of
      // the previous pass.
      const sort = Number((sorts as Partial<Record<Column, number>>)[column] ?? -1)
      const direction = sort === highestFirst ? -1 : 1
      const value = ({ figures }: (typeof rows)[number]) => Number(figures[columns[column]])
      if (sort >= 0) rows.sort((one, other) => direction * (value(one) - value(other)))
    }
    return page(rows, toPage, ({ member: { id, name, staffLevel }, figures }) => ({
      userId: id,
      userName: name,
      level: staffLevel === 2 ? 1 : 0,
      ...figures,
    }))
  })
}

/** Only the team of that manager, if one is named. */
function narrowed(staff: User[], managerId: StaffTable<string>['objUserId']) {
  if (!managerId) return staff
  // An unknown manager, or one without a team, yields an empty table: without the check on `team`,
  // a 0 would match all clerks who have no team.
  const team = users.get(managerId)?.shopTeamId
  return staff.filter(({ shopTeamId }) => team && shopTeamId === team)
}

answerTable(
  getShopStaffHappeningList,
  (member) => ({ totalInviteUserNum: customersOf(member).length, totalSalesAmount: salesOf(member) }),
  { inviteSort: 'totalInviteUserNum', salesAmountSort: 'totalSalesAmount' },
)
answerTable(getShopStaffRewardList, rewardsOf, {
  pendingSettlementSort: 'waitingIncomeAmount',
  settledSort: 'settledIncomeAmount',
})
// On its page the arrows mean the opposite.
answerTable(
  getShopStaffTodayInviteList,
  (member) => ({ todayInviteUserNum: customersTodayOf(member) }),
  { todayInviteSort: 'todayInviteUserNum' },
  1,
)
