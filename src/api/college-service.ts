/*
 * Declares the signed calls for banners, article categories, articles and likes, all through one
 * `college` client. A category's `id` can narrow the article list, while both article calls also
 * send the `Viewer` fields.
 */
import { service } from './service'
import type { CollegeArticle, CollegeArticleListItem, CollegeBanner } from './records/college'
import type { Paged, TakeBack, Viewer } from './records/common'
import type { Id } from './records/user'

const college = service('college-service/college')
/** They are added up, also where they come as text. */
const counts = { virtualView: 0, actualView: 0, virtualLike: 0, actualLike: 0 }

export const getCollegeBannerList = college.signed<void, CollegeBanner[]>('getCollegeBannerList')
export const getCollegeArticleClassify = college.signed<
  void,
  { id: number; name: string; sort: number; createTime: string }[]
>('getCollegeArticleClassify')
/** `articleClassifyId`: 0 for all. */
export const getCollegeArticleList = college.signed<
  { articleClassifyId: Id; key?: string } & Viewer & Paged,
  CollegeArticleListItem[]
>('getCollegeArticleList', { usual: [counts] })
/**
 * The answer is one article, so `usual` is the bare `counts`; the list above wraps the same object
 * in an array to match its rows.
 */
export const getCollegeArticleInfo = college.signed<{ articleId: Id } & Viewer, CollegeArticle>(
  'getCollegeArticleInfo',
  { usual: counts },
)
export const editPraiseColleageArticle = college.signed<{ articleId: Id; type: TakeBack }>('editPraiseColleageArticle')
