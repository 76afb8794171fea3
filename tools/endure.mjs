import { spawn } from 'node:child_process'
import { fileURLToPath } from 'node:url'

/**
 * A session that loses connections, servers and answers, and a server that is killed and begins again from its file:
 * `npm run endure [seed] [troubles]`, each seed another way.
 */
const [seed = String(Date.now() % 1e6), troubles = '200'] = process.argv.slice(2)
const tests = ['game/boot/session/troubles', 'server/world/kills']
const vitest = ['node_modules/vitest/vitest.mjs', 'run', '--project', 'node', ...tests]
const run = spawn(process.execPath, vitest, {
  cwd: fileURLToPath(new URL('..', import.meta.url)),
  stdio: 'inherit',
  env: { ...process.env, SEED: seed, TROUBLES: troubles },
})
run.on('close', (code) => process.exit(code ?? 1))
