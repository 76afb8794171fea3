/*
 * Plays the rewards for things done outside the game, with a fresh game for each test. Requests to
 * the game go through its routes, while the publisher and the community are reached by HTTP under
 * /hosts, so a test can act for both sides. The results are mostly status numbers: 0 is granted
 * and 1 is refused.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { get } from '../../testing/bareClient'
import { enterGame, type GrowthTest } from '../../testing/growth'

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
})
afterEach(() => game.close())

const status = async (route: string, p: object = {}) => (await game.ask(route, p)).s

test('a questionnaire is rewarded once, when its publisher has reported it', async () => {
  const { player, test } = game
  const report = async (survey: number) =>
    (await get(`${test.url}/hosts/publisher/survey`, { role: player.i.uId, survey })).s
  // The game's own accounts have none.
  expect([(await game.ask('cm.f')).l, await report(11)]).toEqual([[], 1])
  // Until the player has an account the list is empty and a report is refused; from here on survey
  // 11 is listed with state 0.
  player.account = 'peltra:7'
  const state = async () => (await game.ask('cm.f')).l
  expect([await state(), await status('cm.g', { id: 11 })]).toEqual([[{ id: 11, state: 0 }], 1])
  // Survey 12 is not in the list and is refused, while the report on 11 moves its state from 0 to
  // 1, which makes it claimable.
  expect([await report(12), await report(11), await state()]).toEqual([1, 0, [{ id: 11, state: 1 }]])
  const before = game.owned(175)
  // Both claims are sent before either is answered, and still only one of them may pay.
  expect(await Promise.all([1, 2].map(() => status('cm.g', { id: 11 })))).toEqual([0, 1])
  // A repeated report is accepted but must not turn state 2 back into 1, or the 150 could be
  // claimed again.
  expect([await report(11), await state(), game.owned(175) - before]).toEqual([
    0,
    [{ id: 11, state: 2 }],
    150,
  ])
})

test('a proven name, a bound account and each community’s code are rewarded once', async () => {
  expect([await status('awd.b'), await status('awd.d')]).toEqual([1, 1])
  await game.ask('u.ca')
  await game.ask('u.ab')
  expect((await game.ask('awd.b')).awards).toEqual([
    { propId: 102, num: 100 },
    { propId: 175, num: 250 },
  ])
  expect([await status('awd.b'), await status('awd.d'), await status('awd.d')]).toEqual([1, 0, 1])
  const { i } = await game.ask('cm.a')
  for (const [place, awards] of [
    ['group', i.awds],
    ['social', i.fbAwds],
  ] as const) {
    const { code } = await get(`${game.test.url}/hosts/community/code`, { place })
    expect((await game.ask('code.a', { code })).awds).toEqual(awards)
  }
})

test('a patron chooses once where somebody is there for him', async () => {
  const { i } = game.player
  // Level 3 is refused and level 4 is enough; the later choice of wechat is refused because line
  // is already taken.
  i.vip = 3
  expect(await status('u.ac', { type: 'wechat' })).toBe(1)
  i.vip = 4
  expect([await status('u.ac', { type: 'line' }), await status('u.ac', { type: 'wechat' })]).toEqual([0, 1])
  expect(i.vipExclusive).toMatchObject({ status: 1, line: expect.stringContaining('jianghu_vip_') })
  expect(i.vipExclusive.wechat).toBeUndefined()
})
