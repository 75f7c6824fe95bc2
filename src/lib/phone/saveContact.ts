/*
 * Writes a contact once the user has confirmed and both permissions are granted, then tells how it
 * went; a no on the way ends it before anything is written.
 */
import { askPermission } from '@/lib/phone/permission'
import { permissions } from '@/lib/phone/permissionTexts'
import { isConfirmed, showTipsModel } from '@/lib/tips'
import { addContact } from '@/platform/contacts'
import type { Contact } from '@/platform/types'

/** Puts somebody into the phone's address book, if the user agrees. */
export async function saveContact(contact: Contact) {
  if (!(await isConfirmed('是否保存到手机通讯录'))) return
  // The name after the spread replaces WRITE_CONTACTS, so both requests show the same texts.
  for (const permission of ['READ_CONTACTS', 'WRITE_CONTACTS'])
    if (!(await askPermission({ ...permissions.saveContact, permission }))) return
  const isSaved = await addContact(contact).then(
    () => true,
    () => false,
  )
  showTipsModel(isSaved ? '保存成功' : '保存失败', 'none', 1500)
}
