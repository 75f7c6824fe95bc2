import { service } from './service'
import type { CollegeArticle, CollegeArticleListItem, CollegeBanner, CollegeCategory } from './records/college'
import type { Paged, TakeBack, Viewer } from './records/common'
import type { Id } from './records/user'

interface ArticleFilter {
  /** 0: all. */
  articleClassifyId: Id
  key?: string
}

const college = service('college-service/college')
/** They are added up, also where they come as text. */
const counts = { virtualView: 0, actualView: 0, virtualLike: 0, actualLike: 0 }

export const getCollegeBannerList = college.signed<void, CollegeBanner[]>('getCollegeBannerList')
export const getCollegeArticleClassify = college.signed<void, CollegeCategory[]>('getCollegeArticleClassify')
export const getCollegeArticleList = college.signed<ArticleFilter & Viewer & Paged, CollegeArticleListItem[]>(
  'getCollegeArticleList',
  { usual: [counts] },
)
export const getCollegeArticleInfo = college.signed<{ articleId: Id } & Viewer, CollegeArticle>(
  'getCollegeArticleInfo',
  { usual: counts },
)
export const editPraiseColleageArticle = college.signed<{ articleId: Id; type: TakeBack }>('editPraiseColleageArticle')
