/*
 * Serves the college's banners, categories and articles to anyone, and lets users like an article.
 * List and detail share listItem, so both show the same figures; real likes are counted from the
 * marks, while real views are a number in the article itself.
 */
import {
  editPraiseColleageArticle,
  getCollegeArticleClassify,
  getCollegeArticleInfo,
  getCollegeArticleList,
  getCollegeBannerList,
} from '@/api/college-service'
import type { CollegeArticleListItem } from '@/api/records/college'
import { answer, answerUser } from '../call'
import { page } from '../reply'
import { dateTime } from '../time'
import { articleBanners, articleCategories, articleLikes, articles } from './articles'

answer(getCollegeBannerList, () => [...articleBanners.rows])

answer(getCollegeArticleClassify, () =>
  articleCategories.rows.map(({ id, name }) => ({ id, name, sort: id, createTime: '' })),
)

// Category 0 means all of them, and an empty key fits any title. The filter makes a new array, so
// reverse() leaves the table's order alone.
answer(getCollegeArticleList, ({ articleClassifyId, toPage, key = '' }) => {
  const found = articles.rows.filter(
    ({ categoryId, title }) => [0, categoryId].includes(Number(articleClassifyId)) && title.includes(key),
  )
  return page(found.reverse(), toPage, listItem)
})

type Article = (typeof articles.rows)[number]

function listItem(article: Article): CollegeArticleListItem {
  const { id, title, coverImage, virtualView, actualView, virtualLike } = article
  return { id, title, coverImage, virtualView, actualView, virtualLike, actualLike: articleLikes.count(article) }
}

answer(getCollegeArticleInfo, ({ articleId }, viewer) => {
  const article = articles.existing(articleId)
  // Before listItem reads it, so that the answer includes this very view.
  article.actualView++
  const { content, createTime } = article
  return {
    ...listItem(article),
    content,
    createTime: dateTime(createTime),
    isPraise: articleLikes.has(article, viewer),
  }
})

answerUser(editPraiseColleageArticle, (fields, user) =>
  articleLikes.edit(articles.existing(fields.articleId), user, fields),
)
