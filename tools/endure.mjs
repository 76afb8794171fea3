import { spawn } from 'node:child_process'
import { fileURLToPath } from 'node:url'

/** A session that loses connections, servers and answers: `npm run endure [seed] [troubles]`, each seed another way. */
const [seed = String(Date.now() % 1e6), troubles = '200'] = process.argv.slice(2)
const test = ['node_modules/vitest/vitest.mjs', 'run', '--project', 'node', 'game/boot/session/troubles']
const run = spawn(process.execPath, test, {
  cwd: fileURLToPath(new URL('..', import.meta.url)),
  stdio: 'inherit',
  env: { ...process.env, SEED: seed, TROUBLES: troubles },
})
run.on('close', (code) => process.exit(code ?? 1))
