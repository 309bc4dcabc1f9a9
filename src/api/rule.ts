import { get } from './mainAjax'

/** A text of the operator, such as the user agreement. */
export interface Rule {
  title: string
  /** HTML. */
  content: string
}

export const getById = (id: string) => get<Rule>('/ruleInfo/getById', { id })
