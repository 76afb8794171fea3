/*
 * Drives three players on one running server through friendship, blocking, search and reports.
 * Before each test their lists are emptied on the server and read once by request; after that, the
 * news sent to each client is merged into its entry in `shown`. Expectations on `shown` may have
 * to wait for news to arrive, while others read the server's own player objects directly.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { Answer, MOST_FRIENDS } from '../../game/shared/friends'
import { type Fellow, GuildTest } from '../testing/guild'
import { merge } from '../testing/merge'
import { areaOf, residentsOf } from '../world/areas'

let game: GuildTest
let one: Fellow
let two: Fellow
let three: Fellow
const keys = { friends: 'Friend.getList', blocked: 'Friend.getBlackList', asked: 'Friend.getApply' }

/** What a player's client shows, by the server's news alone. */
const shown = new Map<Fellow, Record<string, any>>()

beforeAll(async () => {
  game = await GuildTest.start()
  one = await game.enter('one')
  two = await game.enter('two')
  three = await game.enter('three')
})
beforeEach(async () => {
  for (const fellow of [one, two, three]) {
    // The server and the players outlive a single test, so lists must be cleared here; names
    // changed by a test stay changed.
    Object.assign(fellow.player, { friends: [], blacklist: [], applications: [] })
    const blocks: Record<string, any> = {}
    shown.set(fellow, blocks)
    // News is merged into the very object that `shown` holds, so the helpers below see it without
    // another request.
    fellow.client.onChanges = (changes) => merge(blocks, changes)
    // Asking also makes the server follow these three keys for the client, which is what brings
    // later changes.
    for (const [route, key] of Object.entries({
      'f.a': keys.friends,
      'f.c': keys.blocked,
      'f.d': keys.asked,
    }))
      blocks[key] = { l: (await fellow.ask(route)).l }
    blocks['RedDot.getInfo'] = { friend: (await fellow.ask('u.q')).friend }
  }
})
afterAll(() => game.close())

const names = (fellow: Fellow, key: string) => shown.get(fellow)![key].l.map(({ name }: any) => name)
const lists = (fellow: Fellow) => [
  names(fellow, keys.friends),
  names(fellow, keys.blocked),
  names(fellow, keys.asked),
]
const waiting = (fellow: Fellow) => shown.get(fellow)!['RedDot.getInfo'].friend.state
const name = ({ player }: Fellow) => player.i.uNa
/**
 * An answer without a message becomes an empty string, so `''` in an expectation means that the
 * request was not refused with words.
 */
const message = async (fellow: Fellow, route: string, params: object) =>
  (await fellow.ask(route, params)).msg ?? ''
/**
 * Ids that merely fill a list: `strangers(2)` is 900000 and 900001.
 */
const strangers = (count: number) => Array.from({ length: count }, (_, at) => 900_000 + at)

test('whoever is asked and accepts stands on both lists, and both hear of it', async () => {
  expect(await message(one, 'f.e', { fId: two.uId })).toBe('')
  // The repeated application must not add a second row: one name and a badge of 1 are expected.
  await one.ask('f.e', { fId: two.uId })
  await vi.waitFor(() => expect([lists(two), waiting(two)]).toEqual([[[], [], [name(one)]], 1]))
  const { faId } = shown.get(two)![keys.asked].l[0]
  expect(await message(two, 'f.f', { ac: Answer.accept, faId })).toBe('')
  await vi.waitFor(() => expect(lists(one)).toEqual([[name(two)], [], []]))
  expect([lists(two), waiting(two)]).toEqual([[[name(one)], [], []], 0])
  expect(await message(one, 'f.e', { fId: two.uId })).toContain('已成为好友')
  // A late second tap finds nothing to answer.
  expect(await message(two, 'f.f', { ac: Answer.accept, faId })).toBe('该申请已失效')

  // 424242 belongs to nobody. It is passed over, and the friendship with the other id still ends.
  await one.ask('f.g', { fIds: [two.uId, 424242] })
  await vi.waitFor(() =>
    expect([lists(one), lists(two)]).toEqual([
      [[], [], []],
      [[], [], []],
    ]),
  )
})

test('two who ask each other are friends at once; refusing leaves nothing', async () => {
  await one.ask('f.e', { fId: two.uId })
  await three.ask('f.e', { fId: two.uId })
  // The first player's application is already waiting, so asking back settles it without an
  // answer. The third player's stays for `refuseAll`, which does not read `faId`.
  await two.ask('f.e', { fId: one.uId })
  expect([one.player.friends, two.player.friends]).toEqual([[two.uId], [one.uId]])
  await two.ask('f.f', { ac: Answer.refuseAll, faId: 0 })
  expect([two.player.applications, three.player.friends]).toEqual([[], []])
  for (const fId of [one.uId, 424242]) expect(await message(one, 'f.e', { fId })).toBe('查无此人')
})

test('blocking ends friendship and applications, and keeps new ones away until it is taken back', async () => {
  await one.ask('f.e', { fId: two.uId })
  await two.ask('f.f', { ac: Answer.acceptAll, faId: 0 })
  await three.ask('f.e', { fId: two.uId })
  // Covers both cases at once: the first is a friend by now, the third only an applicant.
  for (const fId of [one.uId, three.uId]) await two.ask('f.h', { fId })
  await vi.waitFor(() =>
    expect([lists(one), lists(three)]).toEqual([
      [[], [], []],
      [[], [], []],
    ]),
  )
  expect(lists(two)).toEqual([[], [name(one), name(three)], []])
  expect(await message(one, 'f.e', { fId: two.uId })).toBe('对方拒绝了你的好友申请')
  expect(await message(two, 'f.e', { fId: one.uId })).toBe('对方在你黑名单里')
  await two.ask('f.i', { fIds: [one.uId] })
  expect(lists(two)[1]).toEqual([name(three)])
  expect(await message(one, 'f.e', { fId: two.uId })).toBe('')
})

test('nobody has more friends than lists hold, whoever accepts', async () => {
  await one.ask('f.e', { fId: two.uId })
  await three.ask('f.e', { fId: two.uId })
  two.player.friends = strangers(MOST_FRIENDS)
  expect(await message(two, 'f.f', { ac: Answer.accept, faId: one.uId })).toBe('好友已达上限')
  // One place is left and two are waiting. The first applicant takes it, and the third player goes
  // on waiting instead of the whole answer being refused.
  two.player.friends = strangers(MOST_FRIENDS - 1)
  await two.ask('f.f', { ac: Answer.acceptAll, faId: 0 })
  expect([two.player.friends.at(-1), two.player.applications]).toEqual([one.uId, [three.uId]])
  two.player.friends = []
  three.player.friends = strangers(MOST_FRIENDS)
  expect(await message(two, 'f.f', { ac: Answer.accept, faId: three.uId })).toBe('对方好友已达上限')
  // A refusal for lack of room on the applicant's side must not use up the application.
  expect(two.player.applications).toEqual([three.uId])
})

test('players of the area are found by a part of their name, residents too', async () => {
  const find = async (word: string) => {
    const { l, s } = await one.ask('f.k', { name: encodeURIComponent(word), encode: 1 })
    return l?.map((row: any) => [row.name, row.req]) ?? s
  }
  await one.ask('f.e', { fId: two.uId })
  two.player.i.uNa = '沈青衣'
  three.player.i.uNa = '青衣'
  one.player.i.uNa = '青衣客'
  // The shorter name comes first, though its owner entered later. The searcher's own name also
  // holds the word but is left out, and the spaces around the word do not matter.
  expect(await find(' 青衣 ')).toEqual([
    ['青衣', 0],
    ['沈青衣', 1],
  ])
  const [resident] = residentsOf(game.server.world, 1)
  if (resident) expect(await find(resident.i.uNa)).toEqual([[resident.i.uNa, 0]])
  // `find` yields the status when there is no list: a blank word and one of nine characters are
  // refused, while a word that matches nobody gives an empty list.
  expect([await find(' '), await find('长'.repeat(9)), await find('无此人')]).toEqual([1, 1, []])
})

test('what somebody reports is kept for whoever runs the server', async () => {
  const report = { tId: two.uId, msg: '<b>@坏话', type: 1, ts: 12 }
  expect(await message(one, 'cm.c', report)).toBe('')
  expect(await message(one, 'cm.c', { ...report, msg: '长'.repeat(151) })).toBe('内容过长')
  // The text is kept as sent, markup included, and the refused long report has left no entry.
  expect(areaOf(game.server.world, 1).reports).toEqual([{ ...report, from: one.uId }])
})
