import { existsSync } from 'node:fs'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { build, createServer, preview } from 'vite'
import { buildResources, openResources } from './resources.mjs'

const root = fileURLToPath(new URL('..', import.meta.url))
const quiet = { root, logLevel: 'warn' }

/** Views keep their names where tools tell them apart by these. */
export async function buildGame(outDir, keepNames = false) {
  await buildResources('--production')
  await buildPage(outDir, keepNames)
}

async function buildPage(outDir, keepNames) {
  // The resources are served from where they were built, so there is no need to copy them.
  const output = { outDir, emptyOutDir: true, copyPublicDir: false }
  await build({ ...quiet, build: { ...output, rolldownOptions: { output: { keepNames } } } })
}

/**
 * The finished game as players get it, together with its game server: it opens as soon as all resources have their names, and
 * what it asks for waits until it is painted.
 */
export async function servePlayers(server) {
  const resources = openResources()
  const ready = Promise.all([resources.ready, buildPage('dist')])
  const plugins = [paintedOnDemand(resources), opensWhen(ready)]
  const site = await preview({ ...quiet, preview: server, plugins })
  const close = async () => {
    resources.close()
    await site.close()
  }
  return { url: address(site), close }
}

const paintedOnDemand = ({ wish }) => ({
  name: 'painted-on-demand',
  enforce: 'pre',
  configurePreviewServer({ middlewares }) {
    middlewares.use('/resource', async ({ url }, _response, next) => {
      const path = url.slice(1).replace(/[?#].*/, '')
      if (!existsSync(join(root, '.cache/release', path))) await wish(path)
      next()
    })
  },
})

/** The game server, whose plugin stands before this one, begins meanwhile. */
const opensWhen = (ready) => ({
  name: 'opens-when-ready',
  configurePreviewServer: () => ready.then(() => {}),
})

/** The same, complete, in a folder and on a port of its own, so that tests disturb neither a running game nor each other. */
export async function serveTestBuild() {
  const outDir = await mkdtemp(join(tmpdir(), 'game-'))
  await buildGame(outDir)
  const server = { host: '127.0.0.1', port: 0 }
  const site = await preview({ ...quiet, mode: 'test', build: { outDir }, preview: server })
  const close = async () => {
    await site.close()
    await rm(outDir, { recursive: true, force: true })
  }
  return { url: address(site), outDir, close }
}

let resources

/** The game straight from its sources, a few bundles of them unless each is wanted as it stands. */
export async function serveSources({ bundled = true } = {}) {
  // Else skins and texts that have just changed would show as they were.
  await (resources ??= buildResources())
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
