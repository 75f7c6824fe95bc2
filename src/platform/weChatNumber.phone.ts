/**
 * False here, where `weChatNumber.ts` exports true under the same name.
 */
export const weChatTellsNumber = false
