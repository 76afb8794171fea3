import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { type WebSocket, WebSocketServer } from 'ws'
import type { GameHost } from '../gameHost'
import { parseAddress } from '../params'
import { SCRIPT_PATH } from '../testing/script'
import { Connection } from './connection'
import { playScript } from './scripted'

/** Twice the longest list that is taken. Reading more would keep everybody waiting. */
const MAX_MESSAGE = 1 << 18

/** Opens the sockets of the game: "/<port>" is what the server list names, "/" what local launches use. */
export class Gateway {
  private readonly server = new WebSocketServer({
    noServer: true,
    maxPayload: MAX_MESSAGE,
    perMessageDeflate: false,
  })
  /** Openings that are never answered, by a fault. */
  private readonly held = new Set<Duplex>()

  private readonly connections = new WeakMap<WebSocket, Connection>()

  constructor(private readonly host: GameHost) {}

  /** False when the socket is not the game's, such as the development server's own. */
  handleUpgrade(req: IncomingMessage, socket: Duplex, head: Buffer): boolean {
    const url = parseAddress(req.url)
    if (!url) return false
    if (this.host.settings.testing && url.pathname === SCRIPT_PATH) {
      this.server.handleUpgrade(req, socket, head, (ws) => playScript(ws, url.searchParams, this.host.log))
      return true
    }
    if (!/^\/\d*$/.test(url.pathname) || req.headers['sec-websocket-protocol']) return false
    const fault = this.host.faults.take('socket')
    this.host.log.add({ kind: 'event', name: 'socket', params: fault && { fault: fault.kind } })
    socket.on('error', () => socket.destroy())
    const accept = (then?: (connection: Connection) => void): void =>
      this.server.handleUpgrade(req, socket, head, (ws) => {
        const connection = new Connection(this.host, ws, req.headers.host ?? '')
        this.connections.set(ws, connection)
        then?.(connection)
      })
    if (fault?.kind === 'refuse') socket.destroy()
    else if (fault?.kind === 'httpStatus') socket.end(`HTTP/1.1 ${fault.status ?? 503} Unavailable\r\n\r\n`)
    else if (fault?.kind === 'close') accept((connection) => connection.close())
    else if (fault?.kind === 'drop') accept((connection) => connection.drop())
    else if (fault?.kind === 'blackHole') accept((connection) => connection.ignoreAll())
    else if (fault?.kind === 'delay') setTimeout(accept, fault.ms ?? 1000)
    else if (fault?.kind === 'hang') this.held.add(socket)
    else accept()
    return true
  }

  /** Breaks every connection, or all to cross servers, as a failing network does. */
  dropAll(onlyCross = false): void {
    for (const socket of this.server.clients)
      if (!onlyCross || this.connections.get(socket)?.isCross) socket.terminate()
    if (onlyCross) return
    for (const socket of this.held) socket.destroy()
    this.held.clear()
  }

  close(): void {
    this.dropAll()
    this.server.close()
  }
}
