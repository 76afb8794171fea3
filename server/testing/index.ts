import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { createGameServer, type GameServer, type GameServerOptions } from '../gameServer'

export { control } from '../control'
/** Kinds of places; a test may add its own. */
export { places } from '../fight/place'

export interface TestServer {
  /** "http://127.0.0.1:<port>" */
  url: string
  port: number
  server: GameServer
  close(): Promise<void>
}

/** Their games begin on a Monday morning, before every date that a test names: else days and weeks would end under them. */
const ahead = Date.UTC(2026, 11, 28, 2) - Date.now()

/** A game server on a port of its own, or again on that of one that has ended. */
export async function startTestServer(options: GameServerOptions = {}, formerPort = 0): Promise<TestServer> {
  const server = createGameServer({ testing: true, ...options })
  server.clock.set({ now: Date.now() + ahead })
  const http = createServer((req, res) => server.handleHttp(req, res, () => res.writeHead(404).end()))
  http.on('upgrade', (req, socket, head) => {
    if (!server.handleUpgrade(req, socket, head)) socket.destroy()
  })
  const port = await listen(http, formerPort)
  const close = async (): Promise<void> => {
    await server.close()
    http.closeAllConnections()
    await new Promise((done) => http.close(done))
  }
  return { url: `http://127.0.0.1:${port}`, port, server, close }
}

/** With everything that happens meanwhile: what comes again and again would be skipped by one long step. */
export function passTime({ server: { clock, host } }: TestServer, seconds: number, step = 0.25): void {
  for (let left = seconds; left > 0; left -= step) {
    clock.advance(1000 * Math.min(step, left))
    host.goOn()
  }
}

function listen(http: Server, port: number): Promise<number> {
  return new Promise((done, fail) => {
    http.once('error', fail)
    http.listen(port, '127.0.0.1', () => done((http.address() as AddressInfo).port))
  })
}
