import { cp } from 'node:fs/promises'
import { join } from 'node:path'
import sirv from 'sirv'
import type { Plugin } from 'vite'

/** Serves the built resources under /resource/ and puts them beside the page in a production build. */
export function resourcePlugin(): Plugin {
  let from = ''
  let to = ''
  return {
    name: 'game-resources',
    configResolved(config) {
      from = join(config.root, '.cache/resource')
      to = join(config.root, config.build.outDir, 'resource')
    },
    configureServer(server) {
      const serve = sirv(from, { dev: true, etag: true })
      server.middlewares.use('/resource', (req, res) =>
        serve(req, res, () => {
          res.statusCode = 404
          res.end()
        }),
      )
    },
    async writeBundle() {
      await cp(from, to, { recursive: true }).catch((error) => {
        if (error.code !== 'ENOENT') throw error
        this.warn('No resources in .cache/resource: run `npm run resources` first.')
      })
    },
  }
}
