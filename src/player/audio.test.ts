import { beforeEach, expect, test, vi } from 'vitest'

/** A fake player that plays nothing, so the tests call its event handlers themselves. */
class Player {
  static current: Player
  loop = false
  src = ''
  error = null
  onplay = () => {}
  onended = () => {}
  onerror = () => {}
  pause = vi.fn()
  play = vi.fn(() => Promise.resolve())
  constructor() {
    Player.current = this
  }
}
vi.stubGlobal('Audio', Player)
const { getPaused, loopPlay, oncePlay, stop } = await import('./audio')

const heard: string[] = []
const owner = (name: string) => ['play', 'ended', 'stop'].map((event) => () => heard.push(`${name} ${event}`))
const news = () => heard.splice(0).join(', ')

beforeEach(() => {
  stop()
  news()
})

test('a new sound stops the current one, and each caller gets only its own events', () => {
  oncePlay('a.mp3', ...owner('a'))
  Player.current.onplay()
  Player.current.onplay()
  expect(news()).toBe('a play')
  oncePlay('b.mp3', ...owner('b'))
  expect(news()).toBe('a stop')
  Player.current.onended()
  stop()
  expect(news()).toBe('b ended')
  expect(getPaused()).toBe(true)
})

test('playing the same sound again stops it', () => {
  oncePlay('a.mp3', ...owner('a'))
  oncePlay('a.mp3', ...owner('again'))
  expect(news()).toBe('a stop')
  expect(getPaused()).toBe(true)
})

test('a ringing call stops a voice message and repeats its sound', () => {
  oncePlay('a.mp3', ...owner('a'))
  loopPlay('bell.mp3')
  expect(news()).toBe('a stop')
  expect(Player.current.loop).toBe(true)
  oncePlay('a.mp3')
  expect(Player.current.loop).toBe(false)
})

test('a failed sound is reported as stopped', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  oncePlay('broken.mp3', ...owner('a'))
  Player.current.onerror()
  expect(news()).toBe('a stop')
  Player.current.play.mockRejectedValueOnce(new Error('Not allowed'))
  oncePlay('b.mp3', ...owner('b'))
  await Promise.resolve().then(() => {})
  expect(news()).toBe('b stop')
  expect(getPaused()).toBe(true)
})
