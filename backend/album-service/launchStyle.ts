/*
 * Checks the `startPageData` of an album by parsing its JSON and testing it field by field, then
 * writes the checked value as JSON again.
 */
import type { LaunchStyle } from '@/api/records/album'
import { is, type Check } from '../checks'

/**
 * `Boolean` refuses nothing but converts: a missing field becomes false.
 */
const styles = is.json(
  is.record<LaunchStyle>({
    url: is.optional(is.file),
    startPageStatus: Boolean,
    animated: Boolean,
    bottom: is.optional(is.text('底部距离', 10)),
    backgroundColor: is.optional(is.text('按钮颜色', 20)),
    enterMode: is.oneOf([0, 1, 2]),
    btnStyle: is.oneOf([0, 1, 2]),
    transparent: is.optional(is.text('按钮透明度', 10)),
  }),
)

/** An album's `startPageData`, as a call may send it. */
export const launchStyle: Check<string> = (value) => JSON.stringify(styles(value))
