/*
 * Kills a server in the midst of work, starts it again on the same state file, and compares what
 * it still knows with what its clients were told. Two players keep counting in the background
 * while orders are paid. `paid`, `counted` and `open` carry the expectations from one round into
 * the next, where they are checked before new work begins.
 */
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { BareClient, get } from '../testing/bareClient'
import { seeded } from '../testing/life'
import { type OwnProcess, startOwnProcess } from '../testing/ownProcess'

/** `npm run endure` tries other ways, through more of them. */
const { SEED = '1', TROUBLES = '20' } = process.env
/**
 * A quarter, rounded up: 20 gives 5, 21 gives 6.
 */
const kills = Math.ceil(Number(TROUBLES) / 4)

/** What the good costs, in cents, and brings. */
const [GOOD, PRICE, EXP] = [4, 1999, 128]

let folder: string
let server: OwnProcess
beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'killed-'))
  server = await startOwnProcess(join(folder, 'state.json'))
})
// The process ends first, since it could still write into the folder while that is being removed.
afterEach(async () => {
  await server.kill()
  await rm(folder, { recursive: true })
})

/** Two friends count on, one after the other, until the server answers no more. */
async function count(friends: BareClient[], from: number): Promise<number> {
  let isOver = false
  const closed = Promise.race(friends.map((friend) => friend.closed())).then(() => {
    isOver = true
  })
  for (let n = from; ; n++)
    for (const friend of friends) {
      // A killed server leaves requests unanswered, so the closed connection must be able to end
      // the wait.
      await Promise.race([friend.request('g.info', { gameData: { n } }), closed])
      if (isOver) return n
    }
}

test(`killed ${kills} times, the server has what the till heard a yes for, once, and all of one moment (${SEED})`, async () => {
  const dice = seeded(Number(SEED))
  // Later servers take the same port, which keeps this `url` good for all rounds.
  const { url, port } = server
  const pay = (extension: string) =>
    get(`${url}/hosts/publisher/till`, { extension, money: PRICE, currency: 'USD' }).catch(() => undefined)
  const order = async (buyer: BareClient): Promise<string> =>
    (await buyer.request('pay.c', { id: GOOD, channel: 'peltra', currency: 'USD' })).payData.extra

  let [paid, counted] = [0, 0]
  let open: string[] = []
  for (let n = 0; n <= kills; n++) {
    const friends = [await BareClient.enter(url, 'lin'), await BareClient.enter(url, 'wu')]
    const [lin, wu] = await Promise.all(friends.map((friend) => friend.request('u.b')))
    // A till that has heard no yes asks again, and one whose buyer took his time asks for the first time.
    for (const late of open) expect(await pay(late)).toEqual({ s: 0 })
    paid += open.length
    open = []
    // Every round makes three orders, so the second round expects 3 * 128 = 384, whether or not
    // the payment cut off by the kill had been booked before it was asked again.
    expect((await friends[0]!.request('u.b')).i.vipExp).toBe(paid * EXP)
    const [first, second] = [lin, wu].map((start) => start!.i.gameData.n ?? 0)
    // The first friend sends each number first: 8 and 7 may be saved together, 7 and 8 may not.
    expect([first - second, first >= counted]).toEqual([
      expect.toSatisfy((ahead) => ahead === 0 || ahead === 1),
      true,
    ])

    const counting = count(friends, first + 1)
    const orders = [await order(friends[0]!), await order(friends[0]!)]
    expect(await pay(orders[0]!)).toEqual({ s: 0 })
    paid++
    // The payment just confirmed came after this number was read, so no later start may show less.
    counted = first
    // Not awaited, so that the kill may fall before, during or after the booking.
    const answer = pay(orders[1]!)
    open = [await order(friends[0]!)]
    await setTimeout(dice(60))
    await server.kill()
    // Without a yes the order stays open and is paid again next round; it must not count twice.
    if ((await answer)?.s === 0) paid++
    else open.push(orders[1]!)
    await counting
    expect(server.said()).toBe('')
    server = await startOwnProcess(join(folder, 'state.json'), port)
  }
}, 600_000)
