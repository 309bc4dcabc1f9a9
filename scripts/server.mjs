import { spawn } from 'node:child_process'
import { createInterface } from 'node:readline'

/**
 * The longest time that the start of the backend may take, in milliseconds. Keep it below the timeout of the tests, so that a test can still
 * clean up.
 */
const patience = 50_000

/** Starts the local backend. Returns its address and settings when it is ready. `tell` receives each line of its error output. */
export async function startServer(args = [], tell = console.error) {
  const server = spawn(process.execPath, ['--import', 'tsx', 'server/main.ts', ...args], { stdio: ['ignore', 'pipe', 'pipe'] })
  createInterface(server.stderr).on('line', (line) => tell(line))
  const late = setTimeout(() => {
    tell('The backend takes too long to start')
    server.kill('SIGKILL')
  }, patience)
  // Waits for "close" instead of "exit", because some output of the process can still arrive after the event "exit".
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
