/** Which texts stand in white on a card background; the others are dark. */
export function cardInk(cardBackgroundId = 0) {
  const isDark = (cardBackgroundId >= 4 && cardBackgroundId <= 18) || [2, 21, 23, 25].includes(cardBackgroundId)
  return {
    /** The name, the position and the company. */
    isNameWhite: isDark || cardBackgroundId === 22,
    /** The phone, the e-mail address and the signature. */
    isContactWhite: isDark || cardBackgroundId === 20,
  }
}
