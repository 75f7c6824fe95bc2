import { openPage } from '@/app/navigation'

/** Opens a video on a page of its own. */
export const playVideo = (url: string) => openPage('/pages/resources/video', { url: JSON.stringify(url) })
