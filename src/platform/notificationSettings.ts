import { virtualPhone } from './virtualPhone'

export const notificationsAllowed = () => virtualPhone.settings.notificationsAllowed

/** The page beside the phone frame has the switch. */
export const openNotificationSettings = () => virtualPhone.did('notification settings', 'opened')
