import { virtualPhone } from './virtualPhone'

export const os = () => virtualPhone.settings.os

export const brand = () => virtualPhone.settings.brand
