import { cp } from 'node:fs/promises'
import { join } from 'node:path'
import sirv from 'sirv'
import type { Plugin, PreviewServer, ViteDevServer } from 'vite'

/** Serves the built resources under /resource/ and puts them beside the page in a build that is to be moved. */
export function resourcePlugin(): Plugin {
  let from = ''
  let to: string | undefined
  const serve = (vite: ViteDevServer | PreviewServer) => {
    vite.middlewares.use('/resource', sirv(from, { dev: true, etag: true }))
  }
  return {
    name: 'game-resources',
    configResolved(config) {
      from = join(config.root, '.cache/resource')
      to = config.build.copyPublicDir ? join(config.root, config.build.outDir, 'resource') : undefined
    },
    configureServer: serve,
    configurePreviewServer: serve,
    async writeBundle() {
      if (to) await cp(from, to, { recursive: true })
    },
  }
}
