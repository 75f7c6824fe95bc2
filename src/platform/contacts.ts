/*
 * Hands out a contact as a vCard download and notes it on the virtual phone, unless that is set to
 * refuse.
 */
import { download } from './download'
import type { Contact } from './types'
import { virtualPhone } from './virtualPhone'

/** A browser hands out a contact file, which phones and mail programs take in. */
export async function addContact(contact: Contact) {
  if (virtualPhone.settings.contacts === 'closed') throw new Error('The phone is set to keep its address book closed')
  const { name, phone, company = '' } = contact
  const lines = [
    ...['BEGIN:VCARD', 'VERSION:3.0', `N:;${escaped(name)};;;`, `FN:${escaped(name)}`],
    ...[`TEL;TYPE=CELL:${escaped(phone)}`, `ORG:${escaped(company)}`, 'END:VCARD', ''],
  ]
  download(new Blob([lines.join('\r\n')], { type: 'text/vcard' }), `${name}.vcf`)
  virtualPhone.did('contact', contact)
}

/**
 * Line breaks come last, or their new backslash would be doubled. `a,b` becomes `a\,b`.
 */
const escaped = (text: string) => text.replace(/[\\,;]/g, '\\$&').replace(/\r?\n/g, '\\n')
