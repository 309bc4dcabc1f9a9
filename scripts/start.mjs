import { installPackages, runPackage } from './install.mjs'
import { startServer } from './server.mjs'

installPackages()
runPackage('vite/bin/vite.js', ['build', '--logLevel', 'warn'])

const server = await startServer(process.argv.slice(2)).catch(() => process.exit(1))
console.log(`\n  Lumeko  ${server.address}\n  短信验证码 ${server.smsCode}\n\n  Ctrl-C ends it.\n`)
for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, server.stop)
process.exitCode = await server.ended
