/** Adds the host to the paths of the backend's own files. Records contain paths, but the app sends and gets whole addresses. */
export function withHost(text: string, host: string): string {
  return text.replaceAll(/(?<=")\/(bucket|world)\//g, `${host}$&`)
}

export function withoutHost(text: string, host: string): string {
  return text.replaceAll(`${host}/bucket/`, '/bucket/').replaceAll(`${host}/world/`, '/world/')
}
