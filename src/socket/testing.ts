import { vi } from 'vitest'
import type { Frame } from './commands'

/** A fake WebSocket. The test plays the part of the chat server. */
export class FakeSocket {
  static readonly OPEN = 1
  static all: FakeSocket[] = []
  static get last(): FakeSocket {
    const last = FakeSocket.all.at(-1)
    if (!last) throw new Error('The app has not opened a socket')
    return last
  }

  readyState = 0
  readonly sent: Record<string, unknown>[] = []
  onmessage?: ((event: { data: string }) => void) | null
  onclose?: (() => void) | null

  constructor(readonly address: string) {
    FakeSocket.all.push(this)
  }

  send(text: string) {
    this.sent.push(JSON.parse(text) as Record<string, unknown>)
  }

  close() {
    this.readyState = 3
  }

  say(command: number, frame: Partial<Frame> = {}) {
    this.onmessage?.({ data: JSON.stringify({ command, code: 10000, msg: '', ...frame }) })
  }

  letIn() {
    this.readyState = 1
    this.say(6, { code: 10007 })
  }

  /** Breaks the connection. The app gets the close event. */
  cut() {
    this.readyState = 3
    this.onclose?.()
  }
}

export function fakeSockets(): void {
  FakeSocket.all = []
  vi.stubGlobal('WebSocket', FakeSocket)
}
