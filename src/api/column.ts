import { blankArticle, type ArticleInfo } from './article'
import { post, rows } from './mainAjax'
import type { Paging } from './records'

/** Returns the articles of a category. `type` is a value of the server's dictionary "cat_article_type". "-1" means recommended articles. */
export const fetchListByCategory = ({ type, pageNo = 1, pageSize = 10 }: Paging & { type: string }) =>
  rows<ArticleInfo>('/articleInfo/getCategoryList', { type, pageNo, pageSize }, blankArticle)
export const columnContent = ({ id, pageNo = 1 }: { id: string; pageNo?: number }) =>
  post('/homeHot/columnContent', { columnId: id, pageNo })
