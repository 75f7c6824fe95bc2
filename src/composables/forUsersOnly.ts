import { onLoad } from '@dcloudio/uni-app'
import { toLogin } from '@/app/toLogin'
import { useMe } from '@/store/me'

/** Closes a page to guests, in its setup. One whose first call needs a login is closed without it. */
export const forUsersOnly = () => onLoad(() => useMe().isGuest && toLogin())
