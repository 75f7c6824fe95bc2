import { ref } from 'vue'
import { accepted } from '@/api/accepted'
import { subscribeLiveNotice } from '@/api/live-service'
import type { NextLive } from '@/api/records/live'
import { useAction } from '@/composables/useAction'
import { storage } from '@/lib/storage'
import { parsed } from '@/lib/outside'
import { showTipsModel } from '@/lib/tips'
import { askToSignIn } from '../notice/askToSignIn'

declare module '@/lib/storage' {
  interface Stored {
    /** JSON text: the live notices that were booked in a room, and when. */
    NoticeVoArr: string
  }
}

interface Booking {
  id: number
  time: number
}

const lifetime = 48 * 3_600_000

/** The notices that this viewer has booked: the latest one, for two days. */
export function useBookings(booked: () => void) {
  const kept = parsed<Booking[]>(storage.get('NoticeVoArr')) ?? []
  const bookings = ref(kept.filter(({ time }) => Date.now() - time <= lifetime))
  const keep = () => storage.set('NoticeVoArr', JSON.stringify(bookings.value))
  if (kept.length) keep()

  const book = useAction(async ({ id }: NextLive) => {
    if (await askToSignIn()) return
    await accepted(subscribeLiveNotice({ id }))
    bookings.value = [{ id, time: Date.now() }]
    keep()
    booked()
    showTipsModel('预约成功！')
  })

  return { has: ({ id }: NextLive) => bookings.value.some((booking) => booking.id === id), book: book.run }
}
