/**
 * What the AI service answers: lines, each with one event as JSON behind "data:". One reader takes a reply while it comes, in
 * pieces that are cut anywhere, and one that is there whole.
 */
export type ChatId = string | number

export interface AiReply {
  /** Continues the conversation; a reply needn't have one. */
  chatId?: ChatId
  content: string
}

/** What a page hears while an answer comes in. */
export interface StreamPiece {
  /** "content" is text of the model, "analysis_complete" what the service itself found before, "status" how far it is. */
  type: 'content' | 'analysis_complete' | 'status' | 'error'
  content: string
  /** All of the text so far. */
  fullContent?: string
}

export type Listener = (piece: StreamPiece) => unknown
export type Body = Iterable<string> | AsyncIterable<Uint8Array>

interface AiEvent {
  /** Without one it is text. */
  type?: string
  content?: string | number | null
  /** Of a step of the service's work. */
  name?: string
  status?: string
  result?: unknown
  /** Why the work has stopped. */
  reason?: string
}

interface Wishes {
  /** The reader waits for what it returns. */
  onStreamData?: Listener
  /** Hears at once how the conversation goes on, also where the rest of the reply gets lost. */
  onChatId?: (id: ChatId) => void
  /** A line that is no event is text too. */
  takesText?: boolean
}

/** Rejects when the service reports a failure, after handing on what came before. */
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

/** What the lines carry that aren't blank. What else such a stream has, a sign of life above all, says nothing. */
export async function* linesOf(body: Body): AsyncGenerator<string> {
  const decoder = new TextDecoder()
  let rest = ''
  for await (const part of body) {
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
    // Text, or an event that was broken off.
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
