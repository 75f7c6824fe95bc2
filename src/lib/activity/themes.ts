import { getActivityStyleJson } from '@/api/activity-service'
import type { ActivityThemeStyle } from '@/api/records/activity'
import type { Id } from '@/api/records/user'
import { picture } from '@/app/config'

let known: Promise<ActivityThemeStyle[]> | undefined

/** The looks of all activities' themes, with the addresses of their pictures. Asked for once; a failure isn't kept. */
export const themeStyles = () =>
  (known ??= getActivityStyleJson().then(
    (styles) => styles.map((style) => ({ ...style, smallStyleUrl: picture(style.smallStyleUrl) })),
    (failure) => {
      known = undefined
      throw failure
    },
  ))

/** The theme that an activity names; none where it can't be had. */
export const themeWith = async (id: Id) =>
  (await themeStyles().catch(() => [])).find((style) => String(style.id) === String(id))
