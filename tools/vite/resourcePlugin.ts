import { existsSync, unwatchFile, watchFile } from 'node:fs'
import { cp } from 'node:fs/promises'
import type { ServerResponse } from 'node:http'
import { basename, join, resolve } from 'node:path'
import sirv from 'sirv'
import type { Plugin } from 'vite'

/** A name with a hash stands for the same content for ever. */
function keepReleased(res: ServerResponse, path: string): void {
  if (/\.[\da-f]{8}\.\w+$/.test(path)) res.setHeader('Cache-Control', 'public, max-age=31536000, immutable')
}

/** Serves the built resources under /resource/ and puts them beside the page in a build that is to be moved. */
export function resourcePlugin(): Plugin {
  let from = ''
  let release = ''
  let packed = ''
  let moves = false
  const filesIn = (folder: string) => sirv(folder, { dev: true, etag: true, setHeaders: keepReleased })
  return {
    name: 'game-resources',
    configResolved(config) {
      from = join(config.root, '.cache/resource')
      release = join(config.root, '.cache/release')
      packed = resolve(config.root, config.build.outDir, 'resource')
      moves = Boolean(config.build.copyPublicDir)
    },
    configureServer(vite) {
      vite.middlewares.use('/resource', filesIn(from))
      if (vite.config.server.hmr === false) return
      const record = join(from, '.keys.json')
      watchFile(record, { interval: 500, persistent: false }, () => vite.ws.send({ type: 'full-reload' }))
      vite.httpServer?.once('close', () => unwatchFile(record))
    },
    configurePreviewServer(vite) {
      // A build with its own resources is looked at as players will get it; it may still be on its way.
      const [own, shared] = [packed, release].map(filesIn)
      vite.middlewares.use('/resource', (req, res, next) =>
        (existsSync(packed) ? own : shared)!(req, res, next),
      )
    },
    async writeBundle() {
      if (moves)
        await cp(release, packed, { recursive: true, filter: (path) => !basename(path).startsWith('.') })
    },
  }
}
