import type { IncomingMessage } from 'node:http'
import { join } from 'node:path'
import type { Duplex } from 'node:stream'
import { setTimeout } from 'node:timers/promises'
import { type Plugin, type PreviewServer, runnerImport, type ViteDevServer } from 'vite'
import type { GameServer, GameServerOptions } from '../../server/gameServer'

/** So long connections may take to end, in milliseconds. */
const PATIENCE = 3000

type ServerModule = typeof import('../../server/gameServer')

/** The built page and its scripts. */
const pageFile = /^\/(index\.html|code\/[^?]*)?(\?|$)/

/** Puts the local game server on the page's own address, in development, preview and tests alike. */
export function gameServerPlugin(options: GameServerOptions = {}): Plugin {
  return {
    name: 'game-server',
    configureServer: (server) => mount(server, options),
    configurePreviewServer: (server) => mount(server, options),
  }
}

function mount(vite: ViteDevServer | PreviewServer, options: GameServerOptions): void {
  const entry = join(vite.config.root, 'server/gameServer.ts')
  const sources = new Set<string>([entry])
  let game: Promise<GameServer | undefined> | undefined
  /** Settles when the former game is saved: the next one begins with it. */
  let saved: Promise<unknown> = Promise.resolve()

  const start = async () => {
    await saved
    try {
      const { module, dependencies } = await runnerImport<ServerModule>(entry)
      for (const file of dependencies) sources.add(file)
      return module.createGameServer(options)
    } catch (error) {
      vite.config.logger.error(`The game server does not start: ${(error as Error).stack ?? error}`)
      return undefined
    }
  }
  // Where sources are served, loaded on first use: a server nobody plays on (a test run in Node) never starts one.
  const running = () => {
    game ??= start()
    return game
  }
  const stop = () => {
    const last = game
    game = undefined
    saved = Promise.all([saved, last?.then((server) => server?.close())])
    return saved
  }

  // Vite's own handlers throw at what is no address, where nobody catches it: the whole game would end.
  const mend = (req: IncomingMessage) => {
    const path = req.url ?? ''
    if (!path.startsWith('/') || !URL.canParse(`http://localhost${path}`)) req.url = '/no-address'
  }
  vite.httpServer?.prependListener('request', mend)
  vite.httpServer?.prependListener('upgrade', mend)

  if (!('watcher' in vite)) running()

  vite.middlewares.use(async (req, res, next) => {
    // The page itself can begin meanwhile.
    const server = pageFile.test(req.url ?? '') ? undefined : await running()
    if (server) server.handleHttp(req, res, next)
    else next()
  })

  vite.httpServer?.on('upgrade', async (req, socket: Duplex, head) => {
    // Vite and Vitest speak to their own pages over sockets of their own.
    if (req.headers['sec-websocket-protocol']?.startsWith('vite-') || req.url?.startsWith('/__vitest')) return
    socket.on('error', () => socket.destroy())
    const server = await running()
    if (!server?.handleUpgrade(req, socket, head)) socket.destroy()
  })

  if ('watcher' in vite) {
    vite.watcher.on('change', async (file) => {
      if (!game || !sources.has(file)) return
      await stop()
      vite.config.logger.info('The game server starts anew with your changes.', { timestamp: true })
    })
  }

  const close = vite.close.bind(vite)
  vite.close = async () => {
    await stop()
    // Open pages may keep it waiting, but nothing is lost any more.
    await Promise.race([close(), setTimeout(PATIENCE, undefined, { ref: false })])
  }
}
