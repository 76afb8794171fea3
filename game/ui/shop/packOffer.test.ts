/*
 * Checks how packs are labelled, counted and handed out. Network, reward panel, statistics,
 * adverts and the purse are replaced by mocks that read from or write to the shared `seen`, which
 * is reset before each test. `counter` builds a `PackCounter` with a recording till and claim, and
 * its `take` taps twice, so every expected number of calls also proves that the second tap was
 * dropped.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { setSessionValue } from '../../core/session/sessionValues'
import { playAs, setTable } from '../../core/testing'
import type { GiftPack } from '../../models/rushTop/gifts'
import { PackCounter, packFace, packsLeft } from './packOffer'

vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))
vi.mock('../rewards/commonRewardPanel', () => ({ CommonRewardPanel: { show: () => {} } }))
/**
 * Hoisted because vitest moves `vi.mock` calls above the imports, and their factories refer to
 * this object.
 */
const seen = vi.hoisted(() => ({ spots: [] as number[], outcome: 'success', gold: 100 }))
vi.mock('../../core/report/statReport', () => ({ adSpotStat: (spot: number) => seen.spots.push(spot) }))
vi.mock('../../core/session/rewardedAd', () => ({
  playRewardedAd: async (_: unknown, done: (outcome: string) => void) => done(seen.outcome),
}))
vi.mock('../../core/items/propModel', () => ({
  PropModel: { hasEnoughGc: (price: number) => seen.gold >= price },
}))

/**
 * The limits depend on the player's `vipExp`: 6 allows one pack and 30 allows three.
 */
const pack = (type: string, price: number, more: Partial<GiftPack> = {}): GiftPack => ({
  id: 7,
  type,
  price,
  limit_content: [
    { vipExp: 6, totalLimit: 1 },
    { vipExp: 30, totalLimit: 3 },
  ],
  ...more,
})
const [free, dear, paid, watched] = [
  pack('2', 0),
  pack('2', 60),
  pack('1', 0, { recharge_id: 61 }),
  pack('3', 0),
] as const

setTable('recharge', { 61: { id: 61, vipExp: 6 } })
beforeEach(() => {
  Object.assign(seen, { spots: [], outcome: 'success', gold: 100 })
  playAs({ uId: 1, vipExp: 30 })
})

test('its button says how it is had', () => {
  const till = { getPriceText: (good: number) => `${good}元` }
  const faces = [free, dear, paid, watched].map((each) => packFace(each, 1, till))
  expect(faces.map(({ way, label, vipExp }) => [way, label, vipExp])).toEqual([
    ['free', 'main@btnFree', 0],
    ['ingots', 'x60', 0],
    ['money', '61元', 6],
    ['advert', '', 0],
  ])
  // With none left, the label and way change even for a pack that costs money.
  expect(packFace(paid, 0, till)).toMatchObject({ way: 'soldOut', label: 'main@soldout' })
})

test('patrons can have more of it', () => {
  // At 30 the limit is 3, so 0, 1 and 5 bought leave 3, 2 and 0; the last would be -2 without the
  // floor. At 5 the player is below the first step and gets none.
  const left = [0, 1, 5].map((bought) => packsLeft(free, bought))
  playAs({ uId: 1, vipExp: 5 })
  expect([left, packsLeft(free)]).toEqual([[3, 2, 0], 0])
})

function counter(isSpared = false) {
  const done: string[] = []
  const buy = vi.fn(async (_good: number, _pack: number) => true)
  const claim = vi.fn(async () => ({ awards: [] }) as any)
  const made = new PackCounter({
    till: { buy, getPriceText: () => '' },
    claim,
    spots: () => [1, 2, 3, 4],
    isSpared: () => isSpared,
    done: ({ type }, isLeftOut) => done.push(type + (isLeftOut ? ' spared' : '')),
  })
  const take = async (each: GiftPack) => {
    made.take(each)
    // The second tap of an impatient player.
    made.take(each)
    // Lets pending promise callbacks run, so that the chain of awaits inside `hand` has finished
    // before anything is expected.
    for (let hand = 0; hand < 20; hand++) await null
  }
  return { take, buy, claim, done, adverts: made.adverts }
}

test('each way of having one asks once for what it takes', async () => {
  const { take, buy, claim, done, adverts } = counter()
  await take(paid)
  // Money goes to the till with the recharge id and the pack's id, and `claim` is left out.
  expect([buy.mock.calls, claim.mock.calls.length]).toEqual([[[61, 7]], 0])
  // One short of the price of 60, so `hand` returns before the claim and `done` still lists the
  // paid pack alone.
  seen.gold = 59
  await take(dear)
  expect([claim.mock.calls.length, done]).toEqual([0, ['1']])
  adverts.tell()
  seen.outcome = 'fail'
  await take(watched)
  // The failed advert has been reported as begun but brings no claim.
  expect([claim.mock.calls.length, seen.spots]).toEqual([0, [1, 2]])
  seen.outcome = 'success'
  await take(watched)
  await take(free)
  // The finished advert adds spots 2 and 4 and one claim. The free pack adds the second claim and
  // no spot.
  expect([claim.mock.calls.length, seen.spots, done]).toEqual([2, [1, 2, 2, 4], ['1', '3', '2']])
})

test('who is spared sees no advert', async () => {
  setSessionValue('wait_ad', 0)
  const { take, claim, done } = counter(true)
  await take(watched)
  // One claim with no spot reported shows that the advert was skipped, and `done` learns of it
  // through its second argument.
  expect([claim.mock.calls.length, seen.spots, done]).toEqual([1, [], ['3 spared']])
})
