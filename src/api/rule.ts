import { get } from './mainAjax'

/** An agreement or a rule of the operator. */
export interface Rule {
  title: string
  /** HTML. */
  content: string
}

export const getById = (id: string) => get<Rule>('/ruleInfo/getById', { id })
