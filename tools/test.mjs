/*
 * Checks the whole project by running its tools as child Node processes and timing each. The type,
 * style, layer and resource steps run side by side and stay quiet; unit tests and then the smoke
 * run of the built game follow one after the other. All steps share the set of running children,
 * so the first failure can stop its neighbours and end the run with code 1.
 */
import { spawn, spawnSync } from 'node:child_process'
import { fileURLToPath } from 'node:url'
import { findChromium, NO_CHROMIUM } from './chromium.mjs'
import { resourceBuild } from './resources.mjs'

const root = fileURLToPath(new URL('..', import.meta.url))
const running = new Set()
const times = []

/** Runs one step. A quiet one speaks up only when it fails, so that steps side by side stay readable. */
function step(name, command, { quiet = false } = {}) {
  const begin = performance.now()
  // The caller's own FORCE_COLOR wins because process.env is spread last. The default keeps
  // colours in piped output, where a child sees no terminal.
  const child = spawn(process.execPath, command, {
    cwd: root,
    stdio: ['ignore', quiet ? 'pipe' : 'inherit', quiet ? 'pipe' : 'inherit'],
    env: process.stdout.isTTY ? { FORCE_COLOR: '1', ...process.env } : process.env,
  })
  running.add(child)
  const output = []
  child.stdout?.on('data', (part) => output.push(part))
  child.stderr?.on('data', (part) => output.push(part))
  return new Promise((resolve) => {
    // Waits for close rather than exit, as only then are the pipes drained and the output
    // complete. A child killed by a signal gives null, which counts as failure.
    child.on('close', (code) => {
      running.delete(child)
      times.push(`${name} ${((performance.now() - begin) / 1000).toFixed(1)} s`)
      if (code === 0) return resolve()
      process.stdout.write(Buffer.concat(output))
      end(`Failed: ${name}.`)
    })
  })
}

function end(why) {
  for (const child of running) child.kill()
  console.error(`\n${why}`)
  process.exit(1)
}

// Installing needs root; where getuid doesn't exist, as on Windows, the comparison is false and
// this is skipped.
if (!findChromium() && !process.env.CHROMIUM_PATH && process.getuid?.() === 0) {
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' }
  for (const command of ['update', 'install -y --no-install-recommends chromium']) {
    spawnSync('apt-get', ['-qq', ...command.split(' ')], { stdio: ['ignore', 'ignore', 'inherit'], env })
  }
}
if (!findChromium()) end(NO_CHROMIUM)

const quiet = { quiet: true }
await Promise.all([
  step('types', ['node_modules/typescript/bin/tsc', '--noEmit'], quiet),
  step('style', ['node_modules/@biomejs/biome/bin/biome', 'check', '.'], quiet),
  step('layers', ['--import', 'tsx', 'tools/lint/layers.ts'], quiet),
  step('resources', resourceBuild, quiet),
])
await step('tests', ['node_modules/vitest/vitest.mjs', 'run', '--reporter=minimal'])
await step('built game', ['--import', 'tsx', 'tools/smoke/smoke.ts'])
console.log(`\n${times.join(' · ')}\nAll is well.`)
