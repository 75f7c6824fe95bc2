/*
 * Lists the fixed reasons for reporting a live, and files a report under the live's title and id.
 */
import { getLiveReportTypeList, reportLive } from '@/api/live-service'
import { answer, answerUser } from '../call'
import { complain, reasons } from '../complaints'
import { lives } from './lives'

const known = reasons(
  ...['违法违规', '色情低俗', '虚假宣传', '诱导私下交易', '侵犯未成年人', '辱骂攻击', '盗播侵权', '其他'],
)

answer(getLiveReportTypeList, () => known)

answerUser(reportLive, ({ reportTypeId: complaintTypeId, ...fields }, user) => {
  // Ended lives can be reported, too.
  const { id, title } = lives.existing(fields.liveId)
  complain(user, `直播 ${title} (${id})`, known, { ...fields, complaintTypeId }, 9)
})
