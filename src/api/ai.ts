import { AI_API_KEY, AI_BASE_URL, BASE_URL } from '@/config'
import { request, upload } from '@/platform/http'
import { openFile } from '@/platform/localFiles'
import { currentToken } from '@/utils/ajax'
import { delay } from '@/utils/delay'
import { readReply, type AiReply, type ChatId, type Listener, type StreamPiece } from './aiReply'
import { post } from './mainAjax'

/**
 * Requests to the AI service. These functions wait for the complete reply, and then pass on its pieces with short pauses.
 * The functions in `stream-fetch.ts` pass on each part of the reply as soon as it arrives.
 */

/** The paths of the requests to the AI service. */
export const paths = {
  chat: '/aiChat/qna/start_conversation',
  nextChat: '/aiChat/qna/continue_conversation',
  picture: '/aiImage/pipeline/image/start_conversation',
  sound: '/aiVoice/start_conversation',
  nextSound: '/aiVoice/continue_conversation',
}
export const streamHeaders = { Accept: 'text/event-stream', 'Cache-Control': 'no-cache' }
export const headers = { 'X-API-Key': AI_API_KEY, ...streamHeaders }

export interface Asking {
  onStreamData?: (piece: StreamPiece) => void
  onChatId?: (id: ChatId) => void
  /** The caller can abort this signal to stop the reply. */
  signal?: AbortSignal
}
export interface Question extends Asking {
  user_message: string
}
export interface NextQuestion extends Question {
  chat_id: ChatId
}
interface Finding extends Asking {
  /** A local file path or a data URL. */
  file: string
}

export const startConversation = (question: Question) => ask(paths.chat, question)
export const continueConversation = (question: NextQuestion) => ask(paths.nextChat, question)
export const aiVoiceContinueConversation = (question: NextQuestion) => ask(paths.nextSound, question)

/** Analyses a picture of a pet. */
export const aiImagePipeline = (finding: Finding) => analyse(paths.picture, finding, { onStreamData: pieceByPiece(finding), takesText: true })
/** Analyses a recording of a pet's voice. */
export const aiVoiceStartConversation = (finding: Finding) => analyse(paths.sound, finding, { onStreamData: letterByLetter(finding) })

async function ask(path: string, { onStreamData, onChatId, signal, ...fields }: Question): Promise<AiReply> {
  const reply = await request({ url: AI_BASE_URL + path, header: { ...headers, 'Content-Type': 'application/json' }, body: JSON.stringify(fields) })
  if (reply.statusCode < 200 || reply.statusCode > 299) throw refused(reply.statusCode)
  if (!reply.data) throw new Error('Invalid response data')
  // If the reply is plain JSON, without "data:", `request` returns an object. `readReply` needs a text, so the object is converted back.
  const text = typeof reply.data === 'string' ? reply.data : JSON.stringify(reply.data)
  return readReply([text], { onStreamData: letterByLetter({ onStreamData, signal }), onChatId })
}

async function analyse(path: string, { file, signal }: Finding, wishes: Parameters<typeof readReply>[1]): Promise<AiReply> {
  const { text, statusCode } = await send(AI_BASE_URL + path, headers, file, signal)
  if (statusCode !== 200) throw refused(statusCode)
  const reply = await readReply([text], wishes)
  if (!reply.content) throw new Error('The AI service returned no text')
  return reply
}

export const refused = (statusCode: number) => new Error(`HTTP error! status: ${statusCode}`)

async function send(url: string, header: Record<string, string>, path: string, signal?: AbortSignal) {
  const { content, extension } = await openFile(path)
  return upload({ url, header, file: content, fileName: `file.${extension}`, signal })
}

/** Returns a listener that passes on the model's text three characters at a time. */
function letterByLetter({ onStreamData, signal }: Asking): Listener {
  // Contains the model's text, but not the result of an earlier analysis, because the text replaces this result on the screen.
  let fullContent = ''
  return async (piece) => {
    if (piece.type !== 'content') return onStreamData?.(piece)
    for (const content of piece.content.match(/.{1,3}/gsu) ?? []) {
      signal?.throwIfAborted()
      onStreamData?.({ type: 'content', content, fullContent: (fullContent += content) })
      await delay(5)
    }
  }
}

function pieceByPiece({ onStreamData, signal }: Asking): Listener {
  return async (piece) => {
    signal?.throwIfAborted()
    onStreamData?.(piece)
    await delay(100)
  }
}

// ——— Requests to the app's own server, which also has AI functions ———

export const aiQuestion = (question: { userId: string; content: string; type: string; reqType: string; fileUrl: string }) => post('/ai/chat/text', question)
export const getHistory = (about: { userId: string; type: string; reqType: string }) => post('/ai/chat/history', about)

const askAboutPicture = ({ file, signal }: Finding, header = {}) => send(BASE_URL + '/ai/image/analyzePetEmotion', { token: currentToken(), ...header }, file, signal)

export const sendImage = async (finding: Finding): Promise<unknown> => JSON.parse((await askAboutPicture(finding)).text)

export async function sendImageStream(finding: Finding): Promise<AiReply> {
  const { text } = await askAboutPicture(finding, streamHeaders)
  return readReply([text], { onStreamData: pieceByPiece(finding), takesText: true })
}
