/*
 * Follows a new account from its first login through face, past, name and guides to its first
 * gifts. Requests go over a real socket, while `player` is the same person seen from inside the
 * server, so replies and stored state can be compared. Many requests are sent twice on purpose: a
 * client that heard no answer may repeat them, and the repetition must succeed without giving or
 * charging again.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { GuideBit } from '../../game/shared/guideBits'
import { Status } from '../refusal'
import { startTestServer, type TestServer } from '../testing'
import { BareClient, login, socketUrl } from '../testing/bareClient'
import { playersOf } from '../world/areas'
import type { Player } from '../world/player'

let game: TestServer
let client: BareClient
let player: Player

beforeEach(async () => {
  game = await startTestServer({ newRole: 'fresh' })
  client = await BareClient.enter(game.url, 'newborn')
  // The world also holds residents; the one with an account is the player who has just entered.
  player = [...game.server.world.players.values()].find(({ account }) => account)!
})
afterEach(() => game.close())

/**
 * The sex comes first, followed by the eight parts.
 */
const woman = [2, 3, 4, 1, 2, 1, 0, 0, 5]
/**
 * Maps the number of each question to the id of the chosen answer.
 */
const past = { choose: { 1: 12, 2: 21, 3: 33, 4: 41 } }
const status = async (route: string, params: object) => (await client.request(route, params)).s
const name = (text: string) => ({ name: encodeURIComponent(text) })
const talents = () => Object.values(player.i.cardTalents).reduce((sum, { val }) => sum + val, 0)

/**
 * Logs in anew to learn what a returning client is told about its progress, and leaves the new
 * connection in `client` for the requests that follow.
 */
async function initRole(): Promise<number> {
  const list = await login(game.url, 'newborn')
  const again = await BareClient.open(socketUrl(list, 1))
  const { initRole } = await again.request('g.enter', { sId: 1, hash: list.h, ver: '1.5.9' })
  client = again
  return initRole
}

test('a new account makes its face, answers for its past, and gets each gift once', async () => {
  expect(await initRole()).toBe(0)
  // Until the past is answered the newcomer is not listed among the area's players; the end of
  // this test checks that this changes.
  expect(playersOf(game.server.world, 1)).not.toContain(player)
  expect(await status('u.z', past)).toBe(Status.failed)
  // Whatever stands behind the face is cut off; whoever has heard no answer asks again.
  for (const skin of [[...woman, 1], woman]) expect(await status('u.f', { sex: 2, skin })).toBe(0)
  expect([player.i.sex, player.i.skin, await initRole()]).toEqual([2, woman, 1])
  const { sc } = player.i
  const before = talents()
  for (let times = 0; times < 2; times++) expect(await status('u.z', past)).toBe(0)
  // The answers bring 2000 sc and 3 talent points in total, although they were sent twice.
  expect([player.i.sc - sc, talents() - before, await initRole()]).toEqual([2000, 3, 2])
  expect(playersOf(game.server.world, 1)).toContain(player)
})

// Every row breaks a different rule of the face, and born must stay 0 so that the player can still
// choose one.
test.each([
  ['another sex in front', [1, ...woman.slice(1)]],
  ['no such hair', [2, 3, 12, 1, 2, 1, 0, 0, 5]],
  ['too few parts', [2, 3]],
  ['text', 'face'],
])('a face with %s is none', async (_what, skin) => {
  expect(await status('u.f', { sex: 2, skin })).toBe(Status.badParams)
  expect(player.born).toBe(0)
})

test('later another face costs a mask or ingots, and the sect has a say', async () => {
  player.born = 2
  const change = async (sex: number, skin: number[]) => [await status('u.f', { sex, skin }), player.i.gc]
  player.i.gc = 1000
  const man = [1, 2, 2, 2, 2, 2, 0, 0, 1]
  // The change costs 988 of 1000 ingots. Sending the same face again is free, as nothing differs.
  expect(await change(1, man)).toEqual([0, 12])
  expect(await change(1, man)).toEqual([0, 12])
  expect(await change(2, woman)).toEqual([Status.diamondsLack, 12])
  // With a mask in the bag payment is no longer the obstacle; now the sect forbids the change of
  // sex.
  player.props.push({ cId: 177, num: 1 })
  player.i.group = 1
  expect((await change(2, woman))[0]).toBe(Status.failed)
  // The same sex with another part is allowed and uses the mask, so the ingots stay at 12. Hair 2
  // was sent, but this sect's members get 11.
  expect(await change(1, [1, 3, 2, 2, 2, 2, 0, 0, 1])).toEqual([0, 12])
  expect(player.i.skin[2]).toBe(11)
})

test('the story names the player until it is told', async () => {
  const [resident] = playersOf(game.server.world, 1)
  expect(await status('u.a', name(resident!.i.uNa))).toBe(Status.nameTaken)
  expect(await status('u.a', name('一二三四五六七'))).toBe(Status.badName)
  for (let times = 0; times < 2; times++) expect(await status('u.a', name('燕小乙'))).toBe(0)
  expect([player.i.uNa, player.i.guide]).toEqual(['燕小乙', GuideBit.name])
  // Reporting step 2 ends the time for choosing: another name now fails, while repeating the
  // present one still succeeds.
  expect(await status('u.l', { step: 2 })).toBe(0)
  expect([await status('u.a', name('燕大乙')), await status('u.a', name('燕小乙'))]).toEqual([
    Status.failed,
    0,
  ])
})

test('a name that the game gives is the same one in either script', async () => {
  expect(await status('u.a', name('葉長風'))).toBe(0)
  // The traditional characters are stored in simplified form, which is why the same traditional
  // name is already taken for the second account.
  expect(player.i.uNa).toBe('叶长风')
  client = await BareClient.enter(game.url, 'namesake')
  expect(await status('u.a', name('葉長風'))).toBe(Status.nameTaken)
  expect(await status('u.a', name('葉長樂'))).toBe(0)
})

test('guides tell what is done; a gift is shown again, but not given', async () => {
  expect(await status('u.l', { step: 5 })).toBe(Status.badParams)
  const cards = () => Object.values(player.i.cards).map(({ num }) => num)
  expect(await client.request('u.l', { step: 3 })).toMatchObject({ awards: [] })
  const { awards } = await client.request('u.l', { step: 4 })
  expect(awards[0]).toEqual({ propId: 69101, num: 2 })
  // The repeated report returns the same awards, but the cards below show that they were added
  // once: the first card stands at 2, not 4.
  expect(await client.request('u.l', { step: 4 })).toMatchObject({ awards })
  expect(cards()).toEqual([2, 1, 1, 1, 1, 1])
  const { collect, wuxueGet, wuxueQianghua, wuxueQianghua1 } = GuideBit
  expect(player.i.guide).toBe(collect + wuxueGet)
  // Strengthening is over when it was done, with or without the guide.
  expect(await status('cdn.a', { pos: 1 })).toBe(0)
  expect(player.i.guide).toBe(collect + wuxueGet + wuxueQianghua)
  expect(await status('cdn.a', { pos: 'all' })).toBe(0)
  expect(player.i.guide).toBe(collect + wuxueGet + wuxueQianghua + wuxueQianghua1)
})

test('who finds the road without the guides has what they give, and is not led there again', async () => {
  // The main task is moved on directly, without any guide having been reported; the next request
  // has to make up for what was skipped.
  player.i.mainTask.id = 2
  await client.request('u.c')
  expect(player.i.guide).toBe(255)
  expect(player.i.cards[1]!.num).toBe(2)
  player.i.mainTask.id = 13
  await client.request('u.c')
  // 2047 has the lowest eleven bits set, so at this point every one of them counts as done except
  // chouka.
  expect(player.i.guide).toBe(2047 - GuideBit.chouka)
})

test('codes and foretold functions pay once', async () => {
  player.born = 2
  const { gc } = player.i
  expect(await client.request('code.a', { code: 'jianghu888' })).toMatchObject({ s: 0, awds: [{}, {}] })
  // The same code in capitals counts as already used.
  expect([await status('code.a', { code: 'JIANGHU888' }), await status('code.a', { code: '' })]).toEqual([
    1, 1,
  ])
  expect(await status('awd.c', { id: 1 })).toBe(Status.failed)
  player.i.mainTask.id = 14
  // Passing the task opens the reward once. Together with the code it makes up the 60 ingots, and
  // moAwds remembers its id.
  expect([await status('awd.c', { id: 1 }), await status('awd.c', { id: 1 })]).toEqual([0, Status.failed])
  expect([player.i.gc - gc, player.i.moAwds]).toEqual([60, [1]])
})
