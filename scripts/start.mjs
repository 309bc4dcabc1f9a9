import { createServer } from 'node:net'
import { installPackages, runPackage } from './install.mjs'
import { startServer } from './server.mjs'

installPackages()
runPackage('vite/bin/vite.js', ['build', '--logLevel', 'warn'])

const server = await startServer(['--port', await freePort(8080), ...process.argv.slice(2)]).catch(() => process.exit(1))
console.log(`\n  Lumeko      ${server.address}\n  短信验证码  ${server.smsCode}  （重置密码 ${server.resetCode}）\n\n  Ctrl-C ends it.\n`)
for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, server.stop)
process.exitCode = await server.ended

/** The usual port, or "0", which means any free one, while something else uses it. */
function freePort(usual) {
  return new Promise((resolve) => {
    const probe = createServer()
    probe.once('error', () => resolve('0'))
    probe.listen(usual, '127.0.0.1', () => probe.close(() => resolve(String(usual))))
  })
}
