/** Returns what is wrong with a password, or an empty text if it is strong enough. */
export function passwordFault(password: string): string {
  if (password.length < 8) return '密码长度至少为8位'
  const kinds = [/[A-Z]/, /[a-z]/, /[0-9]/, /[^A-Za-z0-9]/].filter((kind) => kind.test(password))
  return kinds.length < 3 ? '密码需包含至少三种类型的字符' : ''
}
