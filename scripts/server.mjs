import { spawn } from 'node:child_process'
import { createInterface } from 'node:readline'

/** Starts the local backend and resolves with what it says when it is ready: its address and settings. */
export async function startServer(args = []) {
  const server = spawn(process.execPath, ['--import', 'tsx', 'server/main.ts', ...args], { stdio: ['ignore', 'pipe', 'inherit'] })
  const ended = new Promise((resolve) => server.once('exit', resolve))
  const ready = new Promise((resolve) => createInterface(server.stdout).once('line', (line) => resolve(JSON.parse(line))))
  const world = await Promise.race([ready, ended.then((code) => Promise.reject(new Error(`The backend ended with ${code}`)))])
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
