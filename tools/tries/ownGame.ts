/*
 * Serves a built game and its game server from one port within the caller's own process, so the
 * caller can both open the page and reach the server object.
 */
import type { Duplex } from 'node:stream'
import { type Plugin, preview } from 'vite'
import { createGameServer, type GameServer } from '../../server/gameServer'
import type { TestServer } from '../../server/testing'
import { resourcePlugin } from '../vite/resourcePlugin'

const mount = (server: GameServer): Plugin => ({
  name: 'own-game',
  configurePreviewServer(vite) {
    vite.middlewares.use((req, res, next) => server.handleHttp(req, res, next))
    // Node announces an upgrade as an event of its own and does not pass it through the
    // middlewares, so sockets need this listener besides the line above.
    vite.httpServer.on('upgrade', (req, socket: Duplex, head) => server.handleUpgrade(req, socket, head))
  },
})

/** The built game with a server of its own, which whoever started it can reach into. */
export async function serveOwnGame(outDir: string): Promise<TestServer> {
  const server = createGameServer({ testing: true })
  const site = await preview({
    configFile: false,
    logLevel: 'warn',
    appType: 'mpa',
    build: { outDir },
    preview: { host: '127.0.0.1', port: 0 },
    plugins: [mount(server), resourcePlugin()],
  })
  // Port 0 lets the system choose a free port, so the real one can be read only once the site
  // listens.
  const { port } = site.httpServer.address() as { port: number }
  const close = async () => {
    await server.close()
    await site.close()
  }
  return { url: `http://localhost:${port}`, port, server, close }
}
