export type ChatId = string | number

export interface AiReply {
  /** The id that is needed to continue the conversation. Some replies have none. */
  chatId?: ChatId
  content: string
}

/** One piece of a reply, as passed to the page. */
export interface StreamPiece {
  /** "content" is text from the language model, "analysis_complete" is the result of an analysis, and "status" is a progress message. */
  type: 'content' | 'analysis_complete' | 'status' | 'error'
  content: string
  /** The text to show so far, including this piece. Missing for status messages and errors. */
  fullContent?: string
}

export type Listener = (piece: StreamPiece) => unknown
export type Body = Iterable<string> | AsyncIterable<Uint8Array>

interface AiEvent {
  /** If the type is missing, the event contains text from the language model. */
  type?: string
  content?: string | number | null
  /** The name of a processing step. `status` and `result` belong to this step. */
  name?: string
  status?: string
  result?: unknown
  /** Why the service has stopped. */
  reason?: string
}

interface Wishes {
  /** Called with each piece of the reply. If this function returns a promise, the next piece has to wait until the promise resolves. */
  onStreamData?: Listener
  /** Called with the id of the conversation as soon as the id arrives. So the caller knows the id even if the rest of the reply is lost. */
  onChatId?: (id: ChatId) => void
  /** If true, lines of plain text in the reply are used, too. Otherwise they are ignored. */
  takesText?: boolean
}

/**
 * Reads a reply of the AI service and passes on its pieces. An event is one line of the reply: "data:" and JSON. Rejects if the service
 * reports an error.
 */
export async function readReply(body: Body, { onStreamData, onChatId, takesText = false }: Wishes = {}): Promise<AiReply> {
  const reply: AiReply = { content: '' }
  for await (const line of linesOf(body)) {
    if (line === '[DONE]') break
    const event = readEvent(line, takesText)
    if (event.type === 'chat_id' && event.content) {
      reply.chatId = event.content
      onChatId?.(event.content)
    }
    const piece = pieceOf(event)
    if (piece?.type === 'content' || piece?.type === 'analysis_complete') piece.fullContent = reply.content += piece.content
    if (piece?.content) await onStreamData?.(piece)
    if (piece?.type === 'error') throw new Error(piece.content)
  }
  return reply
}

/** Yields the data of each line. Skips empty lines and lines without data, such as the ": ping" that keeps the connection open. */
export async function* linesOf(body: Body): AsyncGenerator<string> {
  const decoder = new TextDecoder()
  let rest = ''
  for await (const part of body) {
    // A part can end anywhere, even inside a character.
    const lines = (rest + (typeof part === 'string' ? part : decoder.decode(part, { stream: true }))).split('\n')
    rest = lines.pop() ?? ''
    yield* payloadsOf(lines)
  }
  yield* payloadsOf([rest])
}

const payloadsOf = (lines: string[]) =>
  lines
    .filter((line) => !/^(event|id|retry)?:/.test(line))
    .map((line) => line.replace(/^data:/, '').trim())
    .filter(Boolean)

function readEvent(line: string, takesText: boolean): AiEvent {
  try {
    const event: unknown = JSON.parse(line)
    if (typeof event === 'object' && event) return event
  } catch {
    // The line is plain text or an incomplete event.
  }
  return takesText && !line.startsWith('{') ? { content: `${line}\n` } : {}
}

function pieceOf(event: AiEvent): StreamPiece | undefined {
  const { type = 'llm_chunk', name, status, result, reason } = event
  const content = textOf(event)
  if (type === 'llm_chunk') return { type: 'content', content }
  if (type === 'analysis_complete' || type === 'error') return { type, content }
  if (type === 'pipeline_halted') return { type: 'error', content: `处理中止: ${reason}` }
  if (type === 'status' && content === 'processing_started') return { type, content: '正在开始处理语音...' }
  if (type === 'pipeline_step' && status === 'running') return { type: 'status', content: `正在执行: ${name}...` }
  if (type === 'pipeline_step' && status === 'complete' && result) return { type: 'status', content: `${name} 完成` }
}

const textOf = ({ content }: AiEvent) => String(content ?? '')
