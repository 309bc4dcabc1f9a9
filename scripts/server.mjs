import { spawn } from 'node:child_process'
import { createInterface } from 'node:readline'

/** In milliseconds. Tests wait a little longer, so that whoever starts a backend that hangs can still tidy up. */
const patience = 50_000

/** Starts the local backend and resolves with what it says when it is ready: its address and settings. `tell` hears each line of its complaints. */
export async function startServer(args = [], tell = console.error) {
  const server = spawn(process.execPath, ['--import', 'tsx', 'server/main.ts', ...args], { stdio: ['ignore', 'pipe', 'pipe'] })
  createInterface(server.stderr).on('line', (line) => tell(line))
  const late = setTimeout(() => {
    tell('The backend takes too long to start')
    server.kill('SIGKILL')
  }, patience)
  // Not "exit", after which its last words may still be on their way.
  const ended = new Promise((resolve) => server.once('close', resolve))
  const ready = new Promise((resolve) => createInterface(server.stdout).once('line', (line) => resolve(JSON.parse(line))))
  const failed = ended.then((code) => Promise.reject(new Error(`The backend ended with ${code ?? server.signalCode}`)))
  const world = await Promise.race([ready, failed]).finally(() => clearTimeout(late))
  return {
    ...world,
    pid: server.pid,
    ended,
    stop: () => {
      server.kill('SIGTERM')
      return ended
    },
  }
}
