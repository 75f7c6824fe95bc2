/*
 * Turns a ticket into a poster layout with fixed coordinates; nothing is drawn here. Centred lines
 * stand around the code, and a framed table below them tells who, when, how much and whether the
 * ticket was inspected. Positions are absolute, so moving one block means shifting its neighbours
 * by hand.
 */
import type { ActivityTicket } from '@/api/records/activity'
import type { PosterLayout, TextLayer } from '@/lib/poster/poster'

/** A ticket as a picture; `qrCode` leads the organiser to the page that inspects it. */
export function ticketPoster(ticket: ActivityTicket, qrCode: string): PosterLayout {
  // The box of 642 leaves 24 on either side of the 690 wide poster, so centred text stands in its
  // middle.
  const line = (text: string, top: number, size: number, color: string): TextLayer => ({
    text,
    left: 24,
    top,
    width: 642,
    size,
    color,
    align: 'center',
    lines: 1,
    smallest: 20,
  })
  const facts = [
    ['人 员', ticket.userName],
    ['活动时间', ticket.startTime],
    ['活动费用', `${ticket.orderAmount}元`],
    ['参与状态', ticket.isInspectTicket ? '主办方已经扫码核销' : '待参与（由主办方扫码核销）'],
  ]
  return {
    width: 690,
    height: 1278,
    background: '#ffffff',
    fileType: 'jpg',
    layers: [
      line(ticket.title, 72, 36, '#2b5ce6'),
      line('NAME OF ACTIVTY', 130, 20, '#666666'),
      line(ticket.organizer, 640, 28, '#333333'),
      { qrCode, left: 185, top: 200, size: 329 },
      line(ticket.address, 696, 24, '#666666'),
      { left: 24, top: 770, width: 642, height: 2, fill: '#e5e5e5' },
      line('详细信息', 819, 36, '#333333'),
      line('DETALED INFORMATION', 877, 20, '#333333'),
      { left: 24, top: 945, width: 642, height: 292, radius: 12, border: { width: 2, color: '#e5e5e5' } },
      ...facts.flatMap(([label, value], place): TextLayer[] => {
        // The four rows start at 975, 1039, 1103 and 1167, inside the frame from 945 to 1237. A
        // fifth at 1231 would run over its edge.
        const row = { top: 975 + place * 64, size: 28, lines: 1, smallest: 20 }
        return [
          { ...row, text: label, left: 48, width: 168, color: '#666666' },
          { ...row, text: value, left: 192, width: 450, color: '#333333' },
        ]
      }),
      ...(ticket.seatNumber ? [line(`座位编号：${ticket.seatNumber}`, 560, 28, '#333333')] : []),
    ],
  }
}
