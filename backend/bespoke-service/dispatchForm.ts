/*
 * Checks the form of a demand field by field, then how its budgets and times relate to each other
 * and to the clock, and returns the checked values for adding or editing.
 */
import type { DispatchDemandType, DispatchForm } from '@/api/records/dispatch'
import { demandTypes } from '@/lib/dispatch/demandTypes'
import { checked, is } from '../checks'
import { Refusal } from '../reply'
import { now } from '../world'

export const demandType = is.oneOf(demandTypes.map(({ value }) => value))

export const typeName = (of: { demandType: DispatchDemandType }) =>
  demandTypes.find(({ value }) => value === of.demandType)!.label

/** A demand as its publisher has filled it in. `known`: as it was; one that has begun needn't begin anew. */
export function demandIn(fields: DispatchForm, known?: { startTime: number }) {
  const demand = checked(fields, {
    demandType,
    title: is.text('需求标题', 100),
    describeContent: is.text('需求描述', 5000),
    budgetStart: is.amount('最低需求预算', 0, 100_000_000),
    budgetEnd: is.amount('最高需求预算', 0, 100_000_000),
    provinceName: is.text('省份', 50),
    cityName: is.text('城市', 50),
    address: is.text('地址详情', 200),
    seatNum: is.whole('工位数', 1, 5),
    startTime: is.time('开始时间'),
    endTime: is.time('结束时间'),
  })
  const { budgetStart, budgetEnd, startTime, endTime } = demand
  if (budgetStart > budgetEnd) throw new Refusal('最高需求预算必须大于最低需求预算')
  // A demand that began an hour ago may be sent again with exactly that start, so its other fields
  // can still be corrected. Any other start in the past is refused, and without `known` every one
  // is.
  if (startTime < now() && startTime !== known?.startTime) throw new Refusal('开始时间必须大于当前时间')
  if (startTime > endTime) throw new Refusal('结束时间必须大于开始时间')
  if (endTime <= now()) throw new Refusal('结束时间必须大于当前时间')
  return demand
}
