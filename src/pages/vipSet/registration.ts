/*
 * Holds the blank form for a merchant, checks it and converts its dates for the payment service.
 * The checks pass a condition and the message for people to `need`.
 */
import { isMobile } from '@/lib/phoneNumber'
import { need } from '@/composables/useAction'

/** The person and the account behind a merchant, whichever kind it is. */
export const holder = {
  certificateName: '',
  lawyerCertNo: '',
  certificateFrom: '',
  certificateTo: '',
  lawyerCertPhotoFront: '',
  lawyerCertPhotoBack: '',
  settleAccountNo: '',
  contactPhone: '',
}

export function needContact({ contactPhone, lawyerCertNo }: typeof holder) {
  need(isMobile(contactPhone), '请输入正确的手机号码')
  // Looks at the length alone: 15 or 18 characters.
  need([15, 18].includes(lawyerCertNo.length), '请输入正确的身份证号码')
}

export const needValidity = ({ certificateFrom, certificateTo }: typeof holder) =>
  need(certificateFrom && certificateTo, '请选择身份证有效时间范围')

/** As the payment service wants a day: 20240501. */
export const packed = (day: string) => day.replace(/-/g, '')

/**
 * Returns a copy, so the form on screen keeps its dashes: 2024-05-01 goes out as 20240501, and an
 * empty date stays empty.
 */
export const packedHolder = (form: typeof holder) => ({
  ...form,
  certificateFrom: packed(form.certificateFrom),
  certificateTo: packed(form.certificateTo),
})

export const phoneNote = '联系手机是输入对应开通银行卡时，预留的银行手机预留号码，切勿输错，否则会造成提现失败'
