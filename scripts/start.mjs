import { createServer } from 'node:net'
import { installPackages, runPackage } from './install.mjs'
import { startServer } from './server.mjs'

installPackages()
runPackage('vite/bin/vite.js', ['build', '--logLevel', 'warn'])

const isForNetwork = process.argv.includes('--host')
// With `--host`, the backend uses the Chinese time zone if this machine runs in UTC, as containers often do, and `TZ` isn't set. Otherwise
// phones in China would show wrong times, because the backend sends times in its own time zone.
const hasZone = process.env.TZ || !Intl.DateTimeFormat().resolvedOptions().timeZone.endsWith('UTC')
if (isForNetwork && !hasZone) process.env.TZ = 'Asia/Shanghai'
const server = await startServer(['--port', await freePort(8080), ...process.argv.slice(2)]).catch(() => process.exit(1))
console.log(`\n  Lumeko      ${server.addresses.join('\n              ')}\n  短信验证码  ${server.smsCode}  （重置密码 ${server.resetCode}）\n`)
if (isForNetwork) await invitePhones(server)
console.log('  Press Ctrl-C to stop.\n')
for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, server.stop)
process.exitCode = await server.ended

async function invitePhones({ address, authority }) {
  const { renderUnicodeCompact } = await import('uqr')
  // The QR code is always black on white, so that phones can scan it whatever the colours of the terminal are.
  console.log(renderUnicodeCompact(address, { border: 2 }).replace(/^.*$/gm, '  \x1b[97;40m$&\x1b[0m'))
  console.log('\n  Scan this code with a phone in the same network. Everyone in this network can log in to any account with the SMS code above.\n')
  if (!authority) return
  console.log('  The phone shows a warning about the certificate once. Offline use needs a trusted certificate,')
  console.log('  and so do chats and calls on an iPhone. To trust it:')
  console.log(`  open ${authority} on the phone, install the profile in Settings,\n  and switch it on under General, About, Certificate Trust Settings.\n`)
}

/** Resolves with the usual port, or with "0" (any free port) if another program uses it. */
function freePort(usual) {
  return new Promise((resolve) => {
    const probe = createServer()
    probe.once('error', () => resolve('0'))
    probe.listen(usual, isForNetwork ? '0.0.0.0' : '127.0.0.1', () => probe.close(() => resolve(String(usual))))
  })
}
