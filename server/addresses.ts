/** Records name the backend's own files by path; the app sends and gets whole addresses, as of any server. */
export function withHost(text: string, host: string): string {
  return text.replaceAll(/(?<=")\/(bucket|world)\//g, `${host}$&`)
}

export function withoutHost(text: string, host: string): string {
  return text.replaceAll(`${host}/bucket/`, '/bucket/').replaceAll(`${host}/world/`, '/world/')
}
