/*
 * Runs in a page and checks that a named test game answers over HTTP and that a scripted socket
 * plays its steps.
 */
import { expect, test } from 'vitest'
import { pageGame } from './page'

test('a page reaches a game of its own: services, control and scripted sockets', async () => {
  const game = pageGame('page-test')
  // The fault holds for one request: the first call below gets status 5, the second the real
  // answer.
  await game.control({ faults: [{ on: 'loginList', kind: 'status', status: 5, times: 1 }] })
  const list = () => fetch(`${game.url}/vrk-dask/center/loginList`).then((reply) => reply.json())
  expect((await list()).s).toBe(5)
  expect((await list()).loginUrl).toBe(`${game.url}/center-base/`)
  expect((await game.control({ log: {} })).log).toMatchObject([
    { name: 'loginList', status: 5 },
    { name: 'loginList', status: 0 },
  ])

  const socket = new WebSocket(
    game.scripted({ open: [{ push: { t: 'push.msg', d: { n: 1 } } }, { close: true }] }),
  )
  socket.binaryType = 'arraybuffer'
  const message = await new Promise<MessageEvent<ArrayBuffer>>((done) => (socket.onmessage = done))
  // The text begins after the first four bytes.
  expect(new TextDecoder().decode(message.data.slice(4))).toContain('"t":"push.msg"')
  await new Promise((done) => (socket.onclose = done))
})
