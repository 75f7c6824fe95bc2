import type { PosterLayout } from '@/lib/poster/poster'

/** Something that leaves the app as a card, a link or a poster. */
export interface Shareable {
  title: string
  /** For links; the card where it is left out. */
  coverImage?: string
  path: string
  h5Path: string
  /** The small picture that a card travels with. */
  card: PosterLayout
  poster?: {
    /** What its code says, unless the app draws the code itself. */
    code?: string
    layout: (qrCode: string) => PosterLayout
  }
}
