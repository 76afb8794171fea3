import { existsSync, unwatchFile, watchFile } from 'node:fs'
import { cp } from 'node:fs/promises'
import { basename, join } from 'node:path'
import sirv from 'sirv'
import type { Plugin, PreviewServer, ViteDevServer } from 'vite'

/** Serves the built resources under /resource/ and puts them beside the page in a build that is to be moved. */
export function resourcePlugin(): Plugin {
  let from = ''
  let release = ''
  let packed = ''
  let moves = false
  const serve = (vite: ViteDevServer | PreviewServer) => {
    vite.middlewares.use('/resource', sirv(from, { dev: true, etag: true }))
  }
  return {
    name: 'game-resources',
    configResolved(config) {
      from = join(config.root, '.cache/resource')
      release = join(config.root, '.cache/release')
      packed = join(config.root, config.build.outDir, 'resource')
      moves = Boolean(config.build.copyPublicDir)
    },
    configureServer(vite) {
      serve(vite)
      if (vite.config.server.watch === null) return
      const record = join(from, '.keys.json')
      watchFile(record, { interval: 500, persistent: false }, () => vite.ws.send({ type: 'full-reload' }))
      vite.httpServer?.once('close', () => unwatchFile(record))
    },
    configurePreviewServer(vite) {
      // A build with its own resources is looked at as players will get it.
      if (!existsSync(packed)) serve(vite)
    },
    async writeBundle() {
      if (moves)
        await cp(release, packed, { recursive: true, filter: (path) => !basename(path).startsWith('.') })
    },
  }
}
