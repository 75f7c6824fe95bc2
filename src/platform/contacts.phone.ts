/*
 * Adds a contact to the phone's address book, with the framework's callbacks turned into a
 * promise.
 */
import type { Contact } from './types'

export const addContact = ({ name, phone, company }: Contact) =>
  new Promise<void>((resolve, reject) =>
    uni.addPhoneContact({
      firstName: name,
      mobilePhoneNumber: phone,
      organization: company,
      success: () => resolve(),
      fail: reject,
    }),
  )
