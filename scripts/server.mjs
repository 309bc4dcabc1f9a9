import { spawn } from 'node:child_process'
import { createInterface } from 'node:readline'

/** In milliseconds. A little less than the timeout of the tests, so that a test can still clean up if the backend hangs. */
const patience = 50_000

/** Starts the local backend. Resolves with its address and settings when it is ready. `tell` gets each line of its error output. */
export async function startServer(args = [], tell = console.error) {
  const server = spawn(process.execPath, ['--import', 'tsx', 'server/main.ts', ...args], { stdio: ['ignore', 'pipe', 'pipe'] })
  createInterface(server.stderr).on('line', (line) => tell(line))
  const late = setTimeout(() => {
    tell('The backend takes too long to start')
    server.kill('SIGKILL')
  }, patience)
  // Not "exit", after which more output can follow.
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
