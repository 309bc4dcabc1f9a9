import { get } from './mainAjax'

/** A text from the operator of the app, such as the user agreement. */
export interface Rule {
  title: string
  /** HTML. */
  content: string
}

export const getById = (id: string) => get<Rule>('/ruleInfo/getById', { id })
