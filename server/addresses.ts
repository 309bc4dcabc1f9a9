/** Adds the host to the paths of the backend's own files. Stored records contain only paths, but the app sends and gets full addresses. */
export function withHost(text: string, host: string): string {
  return text.replaceAll(/(?<=")\/(bucket|world)\//g, `${host}$&`)
}

export function withoutHost(text: string, host: string): string {
  return text.replaceAll(`${host}/bucket/`, '/bucket/').replaceAll(`${host}/world/`, '/world/')
}
