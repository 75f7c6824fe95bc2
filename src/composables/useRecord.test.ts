import { expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import type { ApiResponse } from '@/api/service'
import { useRecord } from './useRecord'

const toasts: string[] = []
vi.stubGlobal('uni', {
  showToast: ({ title }: { title: string }) => toasts.push(title),
  showLoading: () => {},
  hideLoading: () => {},
})

const answers: ((answer: ApiResponse<string>) => void)[] = []
const load = () => new Promise<ApiResponse<string>>((resolve) => answers.push(resolve))
const settled = () => new Promise((done) => setTimeout(done))

test('answers that cross change one record, but not one that was loaded since', async () => {
  const load = async () => ({ code: 0, message: '', data: { isPraise: 0, isCollection: 0 } })
  const card = useRecord(load)
  await card.refresh()
  const seen = card.data!
  card.change(seen, { isPraise: 1 })
  card.change(seen, { isCollection: 1 })
  expect(card.data).toEqual({ isPraise: 1, isCollection: 1 })
  await card.refresh()
  card.change(seen, { isPraise: 1 })
  expect(card.data).toEqual({ isPraise: 0, isCollection: 0 })
})

test('the latest load counts, and a failed one leaves the old record standing and says so', async () => {
  const seen: string[] = []
  const record = useRecord(load, (data) => seen.push(data))
  record.refresh()
  answers[0]({ code: 1, message: '该社群已解散', data: '' })
  await settled()
  expect([record.state, record.failure, toasts]).toEqual(['failed', '该社群已解散', []])

  const overtaken = record.retry().then(() => record.data)
  record.refresh()
  answers[1]({ code: 0, message: '', data: '旧' })
  await settled()
  answers[2]({ code: 0, message: '', data: '新' })
  expect(await overtaken).toBe('新')
  record.refresh()
  answers[3]({ code: 1, message: '系统维护中', data: '' })
  await settled()
  expect([record.data, record.state, seen, toasts]).toEqual(['新', 'idle', ['新'], ['系统维护中']])
})

test('a form whose record is closed to its visitor by now is sent as it stands', async () => {
  let answer = { code: 0, message: '', data: { title: '茶会', place: '二楼' } }
  const record = useRecord(async () => answer)
  await record.refresh()
  const form = { title: '茶会加场', place: '二楼' }
  const sent = () => record.renewed(form, (latest) => ({ ...latest }))
  answer = { ...answer, data: { title: '茶会', place: '三楼' } }
  expect(await sent()).toEqual({ title: '茶会加场', place: '三楼' })
  answer = { ...answer, code: 1, message: '该相册已被隐藏' }
  expect(await sent()).toEqual(form)
  answer = { ...answer, code: 1002 }
  await expect(sent()).rejects.toThrow()
})

test('what is taken back after a try without an answer is sent as it was', async () => {
  const stored = { title: '茶会', chargeMoney: 0 }
  const record = useRecord(async () => ({ code: 0, message: '', data: { ...stored } }))
  await record.refresh()
  const form = reactive({ title: '茶会', chargeMoney: 99 })
  const send = async () => Object.assign(stored, await record.renewed(form, (latest) => ({ ...latest })))
  await send()
  stored.title = '茶会加场'
  form.chargeMoney = 0
  expect(await send()).toEqual({ title: '茶会加场', chargeMoney: 0 })
})
