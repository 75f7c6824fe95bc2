/** WeChat tells phone numbers to its mini programs alone, which the virtual phone plays. */
export const weChatTellsNumber = true
