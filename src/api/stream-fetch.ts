import { AI_BASE_URL } from '@/config'
import { open } from '@/platform/http'
import { headers, paths, refused, streamHeaders, type Asking, type NextQuestion, type Question } from './ai'
import { linesOf, readReply, type AiReply } from './aiReply'

interface Finding extends Asking {
  file: File
}

/** The next five functions send requests to the AI service. They pass on each part of the reply as soon as it arrives. */
export const startConversationWithFetch = (question: Question) => ask(paths.chat, question)
export const continueConversationWithFetch = (question: NextQuestion) => ask(paths.nextChat, question)
export const aiImagePipelineWithFetch = (finding: Finding) => ask(paths.picture, finding)
export const aiVoiceStartConversationWithFetch = (finding: Finding) => ask(paths.sound, finding)
export const aiVoiceContinueConversationWithFetch = (question: NextQuestion) => ask(paths.nextSound, question)

async function ask(path: string, { onStreamData, onChatId, signal, ...fields }: Question | Finding): Promise<AiReply> {
  const { response, parts } = await open(AI_BASE_URL + path, { method: 'POST', signal, ...bodyOf(fields) })
  if (!response.ok) throw refused(response.status)
  return readReply(parts, { onStreamData, onChatId })
}

function bodyOf(fields: { file: File } | object): RequestInit {
  if (!('file' in fields)) return { headers: { ...headers, 'Content-Type': 'application/json' }, body: JSON.stringify(fields) }
  const form = new FormData()
  form.append('file', fields.file)
  return { headers, body: form }
}

/**
 * Reads an event stream from any server. Each event must be a single line. Calls `onMessage` with the parsed JSON of each event. If an event
 * isn't valid JSON, `onMessage` gets `{ raw: text }` instead. The event "[DONE]" ends the stream. Returns a function that stops the stream.
 */
export function createSSEStream(url: string, options: RequestInit, onMessage: (message: unknown) => void, onError: (error: unknown) => void): () => void {
  const stopper = new AbortController()
  void follow().catch(onError)
  return () => stopper.abort()

  async function follow() {
    const { response, parts } = await open(url, { method: 'POST', ...options, headers: { ...streamHeaders, ...options.headers }, signal: stopper.signal })
    if (!response.ok) throw refused(response.status)
    for await (const line of linesOf(parts)) {
      if (line === '[DONE]') break
      onMessage(readJson(line))
    }
  }
}

function readJson(raw: string): unknown {
  try {
    return JSON.parse(raw)
  } catch {
    return { raw }
  }
}
