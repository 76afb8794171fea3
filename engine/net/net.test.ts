/*
 * Runs the request and socket classes against a real HTTP and WebSocket server on the same
 * machine. The server sends back what it received, so the expected texts show both what was sent
 * and which connection carried it. It must be listening before `host` can be filled in, and both
 * tests build their addresses from that.
 */
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { WebSocket, WebSocketServer } from 'ws'
import { Event, IOErrorEvent } from '../events/event'
import { EngineWebSocket, webSockets } from './engineWebSocket'
import { HttpRequest } from './httpRequest'

let server: Server
let host: string

beforeAll(async () => {
  server = createServer((request, response) => {
    // Left without an answer, so that only the request's own time limit ends it.
    if (request.url === '/silent') return
    response.statusCode = request.url === '/missing' ? 404 : 200
    // A posted a=1 comes back as its content type and the data, with the method added at the end.
    request.on('data', (data) => response.write(`${request.headers['content-type']} ${data}`))
    request.on('end', () => response.end(request.method))
  })
  new WebSocketServer({ server }).on('connection', (socket, { url }) => {
    socket.on('message', (data) => socket.send(Buffer.concat([Buffer.from(`${url} `), data as Buffer])))
  })
  // Port 0 lets the system choose a free port, which is read back below.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  host = `127.0.0.1:${(server.address() as AddressInfo).port}`
  webSockets.create = (url) => new WebSocket(url) as unknown as globalThis.WebSocket
})
afterAll(() => {
  server.closeAllConnections()
  server.close()
})

async function ask(path: string, method?: 'GET' | 'POST', data?: string, timeout = 5000): Promise<unknown[]> {
  const request = new HttpRequest()
  request.timeout = timeout
  request.open(`http://${host}${path}`, method)
  // The listeners are in place before sending, so neither outcome can be missed.
  const answered = new Promise<Event>((resolve) => {
    for (const type of [Event.COMPLETE, Event.IO_ERROR]) request.addEventListener(type, resolve)
  })
  request.send(data)
  const event = await answered
  return [event instanceof IOErrorEvent, request.status, request.response]
}

test('requests end with an answer or an error', async () => {
  expect(await ask('/')).toEqual([false, 200, 'GET'])
  expect(await ask('/', 'POST', 'a=1')).toEqual([false, 200, 'application/x-www-form-urlencoded a=1POST'])
  expect(await ask('/missing')).toEqual([true, 404, 'GET'])
  // Nothing came within 30 milliseconds, so status and response keep the values that `open` gave
  // them.
  expect(await ask('/silent', 'GET', undefined, 30)).toEqual([true, 0, null])
})

test('a socket carries bytes, and opened anew forgets its former connection', async () => {
  const socket = new EngineWebSocket()
  const events: string[] = []
  // A message is noted as its text, any other event by its type.
  for (const type of [Event.CONNECT, Event.CLOSE, Event.IO_ERROR, Event.DATA])
    socket.addEventListener(type, ({ data }) => events.push(data ? new TextDecoder().decode(data) : type))
  const next = (count: number) => expect.poll(() => events.length).toBe(count)

  socket.close()
  socket.write(new Uint8Array([65]))
  socket.open(`ws://${host}/first`)
  // Cuts off the first connection before it can report, so a single CONNECT is counted.
  socket.open(`ws://${host}/second`)
  await next(1)
  socket.write(new Uint8Array([65, 66]))
  await next(2)
  socket.close()
  await next(3)
  expect([events, socket.connected]).toEqual([[Event.CONNECT, '/second AB', Event.CLOSE], false])

  socket.open(`ws://${host}/third`)
  await next(4)
  expect(socket.connected).toBe(true)
  // The third connection goes without a CLOSE of its own; the refused one adds IO_ERROR and CLOSE,
  // which makes six.
  socket.open('ws://127.0.0.1:1/')
  await next(6)
  expect(events.slice(4)).toEqual([Event.IO_ERROR, Event.CLOSE])
})
