import { installPackages, runPackage } from './install.mjs'

installPackages()
runPackage('vite/bin/vite.js', ['build', '--logLevel', 'warn'])
runPackage('tsx/dist/cli.mjs', ['tests/bench.ts', ...process.argv.slice(2)])
