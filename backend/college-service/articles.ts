/*
 * Holds the tables of the college's articles, their categories and banners, and the marks of who
 * liked what.
 */
import { marks } from '../marks'
import { table } from '../world'

export const articleCategories = table<{ id: number; name: string }>('articleCategories')

interface Article {
  id: number
  categoryId: number
  title: string
  coverImage: string
  /** HTML. */
  content: string
  createTime: number
  /** Readers see the virtual and the actual number as one. */
  virtualView: number
  actualView: number
  /**
   * Real likes have no field here; articleLikes counts them.
   */
  virtualLike: number
}

export const articles = table<Article>('articles', '该文章已下架')
export const articleLikes = marks('articleLikes')

export const articleBanners = table<{ id: number; title: string; cover: string; url: string }>('articleBanners')
