/**
 * The whole game on one machine: login services over HTTP and the game itself over sockets, both on the
 * origin of the page.
 *
 * To answer a new request, write one small function in `routes/<feature>.ts`, named by its route:
 *
 *     'shop.buy': ({ player, params }) => {
 *       const num = params.int('num')
 *       if (num < 1) throw badParam('num')
 *       take(player, PropId.gc, num * 10)
 *       return { awds: give(player, [{ propId: 172, num }]) }
 *     },
 *
 * and list a new file's routes in `routes/index.ts`. Clients know by the route's name what it answers. `params`
 * refuses what has not the asked form. The function changes the world's plain data; what changed reaches the client
 * by itself, as a delta beside the reply, and other players by a push. A refusal takes back all that was changed and
 * pushed before it. What a feature keeps of a player it says by `playerHas`, beside its routes; what the client has of
 * that from the start stands in `game/shared/blocks.ts`, and what it asks for later is answered through
 * `view.follow`: the client reads both by `getBlock`. `world/tracked.ts` says how all this comes about, and what to
 * mind with it.
 *
 * HTTP services are the same kind of functions, in `http/`. Faults (`faults.ts`), the clock and the request
 * log are there for tests: see `testing/` and `control.ts`.
 */
import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Duplex } from 'node:stream'
import type { ServerClock } from './clock'
import { type ControlCommand, control } from './control'
import type { Faults } from './faults'
import { GameHost } from './gameHost'
import { handleHttp, readBody } from './http/httpServices'
import type { RequestLog } from './requestLog'
import { type GameServerOptions, settingsFrom } from './settings'
import { Gateway } from './socket/gateway'
import { CONTROL_PATH, TEST_GAME } from './testing/script'
import { followCalendar } from './world/calendar'
import { Persistence } from './world/persistence'
import type { World } from './world/world'

export type { GameServerOptions }

export interface GameServer {
  readonly world: World
  readonly faults: Faults
  readonly clock: ServerClock
  readonly log: RequestLog
  readonly host: GameHost
  /** Requests that are not the game's go on to `next`. */
  handleHttp(req: IncomingMessage, res: ServerResponse, next: () => void): void
  /** False when the socket is not the game's, such as the development server's own. */
  handleUpgrade(req: IncomingMessage, socket: Duplex, head: Buffer): boolean
  dropSockets(onlyCross?: boolean): void
  close(): Promise<void>
}

export function createGameServer(options: GameServerOptions = {}): GameServer {
  const host = new GameHost(settingsFrom(options))
  const gateway = new Gateway(host)
  const persistence = options.stateFile ? new Persistence(options.stateFile, host.world) : undefined
  if (persistence) host.keep = () => persistence.save()
  const testGames = options.testing ? new TestGames(options) : undefined
  // The announcement box covers the login dialog; tests ask for it when they want it.
  if (options.testing) host.world.notices = []
  else {
    followCalendar(host.world)
    host.world.isTalkative = true
  }

  const server: GameServer = {
    world: host.world,
    faults: host.faults,
    clock: host.clock,
    log: host.log,
    host,
    handleHttp(req, res, next) {
      const game = testGames?.find(req)
      if (game) return game.handleHttp(req, res, next)
      const controls = options.testing && req.url === CONTROL_PATH && req.method === 'POST'
      const answered = controls ? handleControl(server, req, res) : handleHttp(host, req, res, next)
      answered.catch((error) => {
        console.error(error)
        if (!res.headersSent) res.writeHead(500)
        res.end(options.testing ? String(error) : undefined)
      })
    },
    handleUpgrade: (req, socket, head) => (testGames?.find(req) ?? gateway).handleUpgrade(req, socket, head),
    dropSockets: (onlyCross) => gateway.dropAll(onlyCross),
    async close() {
      host.close()
      gateway.close()
      await Promise.all([persistence?.close(), testGames?.close()])
    },
  }
  return server
}

/** Games beside the first one, each with its own players, faults and clock, so that tests run side by side. */
class TestGames {
  private readonly games = new Map<string, GameServer>()

  constructor(private readonly options: GameServerOptions) {}

  /** The game that the request's path names; the path is then that within the game. */
  find(req: IncomingMessage): GameServer | undefined {
    const base = TEST_GAME.exec(req.url ?? '')?.[0]
    if (!base || this.options.base) return undefined
    let game = this.games.get(base)
    if (!game)
      this.games.set(base, (game = createGameServer({ ...this.options, stateFile: undefined, base })))
    req.url = req.url!.slice(base.length)
    return game
  }

  async close(): Promise<void> {
    await Promise.all([...this.games.values()].map((game) => game.close()))
  }
}

async function handleControl(server: GameServer, req: IncomingMessage, res: ServerResponse): Promise<void> {
  const answer = control(server, JSON.parse(await readBody(req)) as ControlCommand)
  res.writeHead(200, { 'Content-Type': 'application/json' }).end(JSON.stringify(answer))
}
