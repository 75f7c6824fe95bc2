import { computed } from 'vue'

/** The region of a form as `RegionPicker` takes it: the names of its parts, as far as they are chosen. */
export const useRegion = (form: { province: string; city: string; area: string }) =>
  computed({
    get: () => [form.province, form.city, form.area].filter(Boolean),
    set: ([province = '', city = '', area = '']) => Object.assign(form, { province, city, area }),
  })
