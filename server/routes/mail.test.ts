/*
 * Follows mails and letters through requests: claiming, deleting, expiry, and the exchange with
 * people who write by themselves. All tests share one game and its clock, so each starts from the
 * mails and the time the one before has left. Time passes just where a test advances the clock.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { LetterThread, Mail } from '../../game/shared/letters'
import { PropId } from '../../game/shared/propIds'
import { sendMail } from '../features/mail'
import { enterGame, type GrowthTest } from '../testing/growth'

let game: GrowthTest
beforeAll(async () => {
  game = await enterGame()
})
afterAll(() => game.close())

const medicine = 485
const list = async (): Promise<{ l: Mail[]; sl: LetterThread[] }> => (await game.ask('ml.a')) as any
/** Whether mails wait, and letters. */
const waiting = async () => {
  const { mail, npcMsg } = await game.ask('u.q')
  return [mail.state, npcMsg.state]
}

test('what a mail holds is given once, however often it is asked for and whatever becomes of the answer', async () => {
  const { l } = await list()
  expect(l).toMatchObject([{ mtype: 701, isRe: 0, isAw: 0, award: [{ propId: medicine, num: 3 }] }])
  const [{ mId: id } = { mId: 0 }] = l
  const before = game.owned(medicine)
  // The first answer is lost, yet the repeat with the same once gets the award told again. A new
  // claim without it is refused, and the bag has grown by three in all.
  await game.loseAnswer('ml.c', { id, once: 7 })
  expect((await game.ask('ml.c', { id, once: 7 })).awds).toMatchObject([{ propId: medicine, num: 3 }])
  expect((await game.ask('ml.c', { id })).s).toBe(1)
  expect(await game.ask('ml.d')).toMatchObject({ s: 0, awds: [] })
  expect(game.owned(medicine) - before).toBe(3)
  // Emptied, it need not be opened to be deleted.
  expect((await list()).l).toMatchObject([{ isAw: 1, isRe: 1 }])
})

test('read mails are deleted, but none that still holds something; what is too old goes by itself', async () => {
  const { player } = game
  const { clock } = game.test.server
  const now = clock.seconds
  const award = [{ propId: medicine, num: 1 }]
  // Three cases: a mail that can be claimed, one that merely shows its award, and one that lasts a
  // day.
  sendMail(player, now, { mtype: 702, award })
  sendMail(player, now, { mtype: 702, award, showOnly: true })
  sendMail(player, now, { mtype: 702, days: 1 })
  const ids = player.mails.slice(-3).map(({ mId }) => mId)
  for (const id of ids) expect((await game.ask('ml.b', { id })).s).toBe(0)
  expect((await game.ask('ml.c', { id: ids[1] })).s).toBe(1)
  // All three are read, but the first still holds something and keeps the badge lit.
  expect(await waiting()).toEqual([1, 0])
  await game.ask('ml.e', { ids: ids.slice(0, 2) })
  const left = async () => (await list()).l.map(({ mId }) => mId).filter((id) => ids.includes(id))
  // The first was asked to go but is kept for its award, the second is gone, and the third was not
  // in the request.
  expect(await left()).toEqual([ids[0], ids[2]])
  // Two days are past the single day of the third mail, while the first outlives them.
  clock.advance(2 * 86_400_000)
  expect(await left()).toEqual([ids[0]])
  expect((await game.ask('ml.d')).awds).toMatchObject(award)
  expect(await waiting()).toEqual([0, 0])
})

test('people write from a level on, and answer what the player writes back', async () => {
  game.grow(9)
  const innkeeper = 2
  const thread = async () => (await list()).sl.find(({ cId }) => cId === innkeeper)!
  expect(await thread()).toMatchObject({ status: 0, info: [{ sId: innkeeper, mId: 1 }] })
  expect(await waiting()).toEqual([0, 1])
  await game.ask('nfa.i', { cId: innkeeper })
  expect(await waiting()).toEqual([0, 0])
  const answer = (mId: number) => game.ask('nfa.h', { cId: innkeeper, mId })
  // Letter 1 doesn't offer 4 as an answer; it is the innkeeper's own next letter.
  expect((await answer(4)).s).toBe(1)
  expect((await answer(3)).awds).toMatchObject([{ propId: PropId.fateCoin, num: 2 }])
  // He has not written again yet.
  expect((await answer(2)).s).toBe(1)
  const { clock, host } = game.test.server
  clock.advance(600_000)
  // Lets the host carry out what has fallen due, here the innkeeper's reply after 600 seconds.
  host.goOn()
  // True marks his letters, false the player's: 3 was the answer to 1 and brought 4.
  const letters = (await thread()).info.map(({ sId, mId }) => [sId === innkeeper, mId])
  expect(letters).toEqual([
    [true, 1],
    [false, 3],
    [true, 4],
  ])
  await answer(5)
  clock.advance(600_000)
  host.goOn()
  // The last letter asks for nothing.
  expect([(await thread()).info.at(-1)!.mId, (await answer(0)).s]).toEqual([7, 1])
})
