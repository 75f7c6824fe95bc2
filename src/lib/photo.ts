/**
 * A picture for a view of class `photo`. A long list's rows need it in place of an `image`: a `lazy-row` that is out of
 * sight doesn't fetch it, and where the picture is missing the grey ground stays.
 */
export const photo = (url: string) => (url ? { backgroundImage: `url(${JSON.stringify(url)})` } : undefined)
