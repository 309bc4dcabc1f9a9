// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { open } from './http'

let say: (text: string) => void
let transfer: AbortSignal

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', (_url: string, { signal }: { signal: AbortSignal }) => {
    transfer = signal
    const body = new ReadableStream<Uint8Array>({
      start(stream) {
        say = (text) => stream.enqueue(new TextEncoder().encode(text))
        signal.addEventListener('abort', () => stream.error(signal.reason))
      },
    })
    return Promise.resolve(new Response(body))
  })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

async function listen(signal?: AbortSignal) {
  const heard: string[] = []
  const { parts } = await open('http://somewhere', { signal })
  const end = (async () => {
    for await (const part of parts) {
      heard.push(new TextDecoder().decode(part))
      if (heard.at(-1) === 'enough') return 'enough'
    }
  })().catch((error: DOMException) => error.name)
  return { heard, end }
}

test('a slow response continues while data arrives, and ends after a minute without data', async () => {
  const { heard, end } = await listen()
  for (const word of ['one', 'two', 'three']) {
    await vi.advanceTimersByTimeAsync(59_000)
    say(word)
  }
  await vi.advanceTimersByTimeAsync(59_000)
  expect(heard).toEqual(['one', 'two', 'three'])
  expect(transfer.aborted).toBe(false)
  await vi.advanceTimersByTimeAsync(1000)
  expect(await end).toBe('AbortError')
})

test('a request ends when the caller aborts it or stops reading', async () => {
  const stopper = new AbortController()
  const left = await listen(stopper.signal)
  stopper.abort()
  expect(await left.end).toBe('AbortError')

  const read = await listen()
  say('enough')
  expect(await read.end).toBe('enough')
  expect(transfer.aborted).toBe(true)
})
