/** The time limit for requests, in milliseconds. The transfer of a file can take longer, as long as it makes progress. */
const timeLimit = 60_000

interface HttpRequest {
  url: string
  method?: string
  header?: Record<string, string>
  body?: string
}

export interface HttpResponse {
  /** The parsed JSON, or the text if the body isn't JSON. */
  data: unknown
  statusCode: number
  header: Record<string, string>
}

/**
 * True while the app is being closed. Requests then need the option `keepalive`, because browsers cancel all others. At other times, requests
 * don't use this option, because it only allows 64 KB in total.
 */
let isClosing = false
for (const moment of ['pagehide', 'pageshow']) globalThis.addEventListener?.(moment, () => (isClosing = moment === 'pagehide'), true)

/**
 * Sends `body` unchanged and returns the server's response, even if its status is an error. Rejects only if the transfer fails or takes
 * longer than `timeLimit`.
 */
export async function request({ url, method = 'POST', header, body }: HttpRequest): Promise<HttpResponse> {
  const response = await fetch(url, { method, headers: header, body, keepalive: isClosing, signal: AbortSignal.timeout(timeLimit) })
  const text = await response.text()
  return { data: readBody(text), statusCode: response.status, header: Object.fromEntries(response.headers) }
}

function readBody(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

export interface TransferProgress {
  /** Whole percent, or 0 if the total size is unknown. */
  progress: number
  bytesDone: number
  bytesExpected: number
}

export interface Upload {
  url: string
  file: Blob
  fileName: string
  /** Form fields that are sent before the file, in this order. */
  fields?: Record<string, string>
  header?: Record<string, string>
  onProgress?: (progress: TransferProgress) => void
  /** Aborts the upload, which then rejects. */
  signal?: AbortSignal
}

/** Sends a form whose last field, `file`, is the file. */
export function upload({ url, file, fileName, fields = {}, header = {}, onProgress, signal }: Upload): Promise<{ text: string; statusCode: number }> {
  const form = new FormData()
  for (const [name, value] of Object.entries(fields)) form.append(name, value)
  form.append('file', file, fileName)
  return new Promise((resolve, reject) => {
    signal?.throwIfAborted()
    const transfer = new XMLHttpRequest()
    transfer.open('POST', url)
    transfer.timeout = timeLimit
    for (const [name, value] of Object.entries(header)) transfer.setRequestHeader(name, value)
    const start = performance.now()
    transfer.upload.onprogress = (event) => {
      transfer.timeout = performance.now() - start + timeLimit
      onProgress?.(progressOf(event.loaded, event.total))
    }
    transfer.onload = () => resolve({ text: transfer.responseText, statusCode: transfer.status })
    transfer.onerror = transfer.ontimeout = transfer.onabort = () => reject(new Error('The upload failed'))
    signal?.addEventListener('abort', () => transfer.abort())
    transfer.send(form)
  })
}

/** True if a response can be read while it arrives. Some native apps can only return complete responses. */
export const canStream = 'body' in Response.prototype

/**
 * Returns a response as soon as it begins. `parts` contains the pieces of the body. A piece can end in the middle of a character. Reading
 * rejects after a minute without data, or if `signal` aborts the request.
 */
export async function open(url: string, { signal, ...wishes }: RequestInit = {}): Promise<{ response: Response; parts: AsyncIterable<Uint8Array<ArrayBuffer>> }> {
  signal?.throwIfAborted()
  const stopper = new AbortController()
  const stop = () => stopper.abort()
  signal?.addEventListener('abort', stop, { signal: stopper.signal })
  let silence = setTimeout(stop, timeLimit)
  const response = await fetch(url, { ...wishes, signal: stopper.signal })

  async function* read() {
    const reader = response.body?.getReader()
    try {
      for (let part = await reader?.read(); part && !part.done; part = await reader?.read()) {
        clearTimeout(silence)
        silence = setTimeout(stop, timeLimit)
        yield part.value
      }
    } finally {
      clearTimeout(silence)
      stop()
    }
  }
  return { response, parts: read() }
}

/** Downloads a file. `onProgress` receives a function `abort`, which makes the download reject. */
export async function download(url: string, onProgress?: (progress: TransferProgress, abort: () => void) => void): Promise<{ file: Blob; statusCode: number }> {
  const stopper = new AbortController()
  const { response, parts } = await open(url, { signal: stopper.signal })
  const expected = Number(response.headers.get('content-length') ?? 0)
  const kept: Uint8Array<ArrayBuffer>[] = []
  let done = 0
  for await (const part of parts) {
    kept.push(part)
    done += part.length
    onProgress?.(progressOf(done, expected), () => stopper.abort())
  }
  return { file: new Blob(kept, { type: response.headers.get('content-type') ?? '' }), statusCode: response.status }
}

function progressOf(bytesDone: number, bytesExpected: number): TransferProgress {
  return { progress: bytesExpected ? Math.round((100 * bytesDone) / bytesExpected) : 0, bytesDone, bytesExpected }
}
