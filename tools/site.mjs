import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { build, createServer, preview } from 'vite'
import { buildResources } from './resources.mjs'

const root = fileURLToPath(new URL('..', import.meta.url))
const quiet = { root, logLevel: 'warn' }

/** Views keep their names where tools tell them apart by these. */
export async function buildGame(outDir, keepNames = false) {
  await buildResources('--production')
  // The resources are served from where they were built, so there is no need to copy them.
  const output = { outDir, emptyOutDir: true, copyPublicDir: false }
  await build({ ...quiet, build: { ...output, rolldownOptions: { output: { keepNames } } } })
}

/** The finished game as players get it: built, then served together with its game server. */
export async function serveBuild({ outDir = 'dist', ...server }, mode = 'production') {
  await buildGame(outDir)
  const site = await preview({ ...quiet, mode, build: { outDir }, preview: { host: '127.0.0.1', ...server } })
  return { url: address(site), close: () => site.close() }
}

/** The same in a folder and on a port of its own, so that tests disturb neither a running game nor each other. */
export async function serveTestBuild() {
  const outDir = await mkdtemp(join(tmpdir(), 'game-'))
  const site = await serveBuild({ outDir, port: 0 }, 'test')
  const close = async () => {
    await site.close()
    await rm(outDir, { recursive: true, force: true })
  }
  return { url: site.url, outDir, close }
}

/** The game straight from its sources, a few bundles of them unless each is wanted as it stands. */
export async function serveSources({ bundled = true } = {}) {
  const { bundledSources } = await import('./vite/bundledSources.ts')
  const server = { host: '127.0.0.1', port: 0, hmr: false }
  const site = await createServer({
    ...quiet,
    mode: 'test',
    server,
    plugins: bundled ? [bundledSources()] : [],
  })
  await site.listen()
  return { url: address(site), close: () => site.close() }
}

function address(site) {
  const { port } = site.httpServer.address()
  return `http://localhost:${port}/`
}
