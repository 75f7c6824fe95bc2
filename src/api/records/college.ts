import type { Switch } from './user'

export interface CollegeBanner {
  title: string
  cover: string
  /** An article's page or a page outside the app. */
  url: string
}

export interface CollegeArticleListItem {
  id: number
  title: string
  coverImage: string
  /** Readers see the virtual and the actual number as one. */
  virtualView: number
  actualView: number
  virtualLike: number
  actualLike: number
}

export interface CollegeArticle extends CollegeArticleListItem {
  /** HTML. */
  content: string
  createTime: string
  isPraise: Switch
}
