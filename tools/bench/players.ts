/*
 * Finds out how long players wait for answers when 200 of them play on one server. The server runs
 * in a child process and reports its address in its first message. The clients then enter one
 * after another and get their belongings before any request is timed, and afterwards all play at
 * once. A message at the end makes the child clean up, and its exit is awaited.
 */
import { fork } from 'node:child_process'
import { once } from 'node:events'
import { setTimeout } from 'node:timers/promises'
import { fileURLToPath } from 'node:url'
import { BareClient } from '../../server/testing/bareClient'

const PLAYERS = 200
const SECONDS = 15
const asked: [route: string, params?: object][] = [['u.c', { v: 1 }], ['f.b'], ['dy.a'], ['f.a']]

/** Milliseconds within which 99 of 100 requests are answered while so many play, one request a second each. */
export async function longestWait(): Promise<number> {
  const server = fork(fileURLToPath(new URL('./playServer.ts', import.meta.url)), {
    execArgv: ['--import', 'tsx'],
  })
  const [url] = (await once(server, 'message')) as [string]
  try {
    const clients: BareClient[] = []
    for (let n = 0; n < PLAYERS; n++) {
      const client = await BareClient.enter(url, `player${n}`)
      await client.request('u.b')
      await client.request('bench.begin')
      clients.push(client)
    }
    const waits = (await Promise.all(clients.map(play))).flat().sort((a, b) => a - b)
    for (const client of clients) client.socket.close()
    // 200 players with 15 requests each make 3,000 waits; index 2,970 leaves 29 behind it.
    return waits[Math.floor(waits.length * 0.99)]!
  } finally {
    server.send('end')
    await once(server, 'exit')
  }
}

/** Half of the requests change something. */
async function play(client: BareClient, n: number): Promise<number[]> {
  const waits: number[] = []
  // Spreads the players over the second: number 50 of 200 starts after 250 ms.
  await setTimeout((n / PLAYERS) * 1000)
  for (let second = 0; second < SECONDS; second++) {
    const begin = performance.now()
    // Odd seconds change something, even ones only ask. Player 1 in second 4 takes entry (2 + 1) %
    // 4 = 3.
    if (second % 2) await client.request('bench.play', { n: (n + second) % 300 })
    else await client.request(...asked[(second / 2 + n) % asked.length]!)
    waits.push(performance.now() - begin)
    // Sleeps for what is left of the second. After a longer wait nothing is left and the next
    // request follows almost at once, so a client never has two under way.
    await setTimeout(1000 - (performance.now() - begin))
  }
  return waits
}
