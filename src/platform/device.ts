import { virtualPhone } from './virtualPhone'

/** The phone's system. */
export const os = () => virtualPhone.settings.os

/** The phone's maker. */
export const brand = () => virtualPhone.settings.brand
