/** An address for e-mails, whichever way its letters are written. */
export const isEmail = (text: string) =>
  /^[a-z\d]+([-_.][a-z\d]+)*@([a-z\d]+[-.])+[a-z\d]{2,4}$/.test(text.trim().toLowerCase())
