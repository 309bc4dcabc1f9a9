interface Row {
  key: 'name' | 'truename' | 'link' | 'mobile' | 'address' | 'email'
  label: string
  /** Replaces the label in the error message for an empty field ("…不能为空"). */
  name?: string
  attrs?: Record<string, string>
}

const phone = { type: 'tel', autocomplete: 'tel' }
const email: Row = { key: 'email', label: '邮箱', attrs: { type: 'text', inputmode: 'email', autocomplete: 'email' } }

const ofPerson: Row[] = [
  { key: 'truename', label: '真实姓名', attrs: { autocomplete: 'name' } },
  { key: 'mobile', label: '手机号', attrs: phone },
  email,
]
const ofOrganisation: Row[] = [
  { key: 'name', label: '机构名称', attrs: { autocomplete: 'organization' } },
  { key: 'truename', label: '公司负责人' },
  { key: 'link', label: '公司官网', attrs: { inputmode: 'url' } },
  { key: 'mobile', label: '联系方式', attrs: phone },
  { key: 'address', label: '机构地址', name: '公司地址' },
  email,
]

/** Returns the fields for a person or an organisation, in the order in which they are shown and checked. */
export const rowsOf = (isOrganisation: boolean) => (isOrganisation ? ofOrganisation : ofPerson)
