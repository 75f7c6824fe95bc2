/** The style that lays a picture behind a view's content; components/media/Photo.vue shows one of its own. */
export const backdrop = (url?: string) => (url ? { backgroundImage: `url(${JSON.stringify(url)})` } : undefined)
