/*
 * Runs real clients against a fresh test server and checks who hears which words, who is refused,
 * and what can be read afterwards. Clients enter by name and area, and their player ids are
 * remembered so that tests can also reach the player objects on the server and change friends,
 * blacklists or mutes directly. Pushes arrive on their own time, so they are awaited with
 * `vi.waitFor`, while answers to requests are checked at once. Accepted words start a cooldown,
 * which is why the server clock is moved between messages of the same writer.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { control } from '../control'
import { announce, sayToGuild } from '../features/chat'
import { guildOf } from '../features/guilds'
import { startTestServer, type TestServer } from '../testing'
import { BareClient } from '../testing/bareClient'

let game: TestServer
/**
 * Keyed by the client object, so entries left from earlier tests are not found by clients of later
 * ones.
 */
const ids = new Map<BareClient, number>()
beforeEach(async () => {
  game = await startTestServer()
})
afterEach(() => game.close())

/**
 * The id has to be asked for with `u.b` after entering; `playerOf` and the `fId` fields depend on
 * this entry.
 */
async function join(name: string, sId = 1): Promise<BareClient> {
  const client = await BareClient.enter(game.url, name, sId)
  const { i } = await client.request('u.b')
  ids.set(client, i.uId)
  return client
}
const playerOf = (client: BareClient) => game.server.world.players.get(ids.get(client)!)!
/**
 * Both directions are needed if both are to write, since the route looks at the friends of the
 * writer.
 */
function befriend(one: BareClient, other: BareClient): void {
  playerOf(one).friends.push(ids.get(other)!)
  playerOf(other).friends.push(ids.get(one)!)
}
/**
 * Messages in order of arrival, of one push type. Friends' words come as `push.friend`, so the
 * default leaves them out.
 */
const heard = (client: BareClient, type = 'push.chat') =>
  client.pushes.filter(({ t }) => t === type).map(({ d }) => d.msg)
/**
 * Moves the server's clock on by five seconds, enough to end the cooldown without really waiting.
 */
const wait = () => control(game.server, { clock: { advance: 5000 } })

test('what is said reaches everybody of the area, the writer too, and is there for whoever comes later', async () => {
  const [one, two, far] = [await join('one'), await join('two'), await join('far', 2)]
  // Markup, an at sign and Chinese characters have to come back exactly as written, though the
  // request carries them percent-encoded.
  const text = '<b>有人 main@lv 吗</b>?'
  expect((await one.request('c.c', { msg: encodeURIComponent(text), encode: 1 })).s).toBe(0)
  await vi.waitFor(() => expect([heard(one), heard(two)]).toEqual([[text], [text]]))
  expect(heard(far)).toEqual([])
  expect((await one.request('c.c', { msg: '又' })).msg).toBe('说话太快了，请稍后再试')
  wait()
  // Broken percent-encoding and 151 characters are both refused while the text is read, before the
  // cooldown is set, so no second wait is needed between them.
  expect((await one.request('c.c', { msg: '%E0%A4%A', encode: 1 })).s).toBe(100)
  expect((await one.request('c.c', { msg: '长'.repeat(151) })).s).toBe(1)
  expect((await one.request('c.k', { msg: '跨' })).msg).toBe('跨服频道尚未开启')
  expect((await two.request('c.a')).l.at(-1)).toMatchObject({ type: 1, msg: text, uId: ids.get(one) })
  // None of the refused messages was kept, so the first text is still what a newcomer gets to see.
  const late = await BareClient.enter(game.url, 'late')
  expect((await late.request('u.b')).i.firstChat.msg).toBe(text)
})

test('guilds and friends talk among themselves', async () => {
  const [one, two, three] = [await join('one'), await join('two'), await join('three')]
  expect((await one.request('c.h', { msg: '在' })).msg).toBe('你还没有帮会')
  // Giving both the same guild name puts them in one guild, while the third client stays outside
  // and must hear nothing.
  for (const client of [one, two]) control(game.server, { player: { uId: ids.get(client)!, guild: '青云' } })
  await one.request('c.h', { msg: '在' })
  await vi.waitFor(() => expect([heard(one), heard(two)]).toEqual([['在'], ['在']]))
  wait()
  // The friendship is checked before the cooldown starts, so this refusal costs nothing and the
  // next message can follow without a wait.
  expect((await one.request('c.d', { msg: '喂', fId: ids.get(two) })).msg).toBe('对方还不是您的好友')
  befriend(one, two)
  await one.request('c.d', { msg: '只说给你听', fId: ids.get(two) })
  await vi.waitFor(() => expect(heard(two, 'push.friend')).toEqual(['只说给你听']))
  // The writer's client may show another talk by now.
  await vi.waitFor(() =>
    expect(one.pushes.find(({ t }) => t === 'push.friend')!.d).toMatchObject({ fId: ids.get(two) }),
  )
  expect([heard(three), heard(three, 'push.friend')]).toEqual([[], []])
  // Deleting the talk empties the list of the one who asked, as `c.f` is built from that player's
  // own talks.
  await two.request('c.g', { fId: ids.get(one) })
  expect((await two.request('c.f')).l).toEqual([])
  playerOf(two).blacklist.push(ids.get(one)!)
  wait()
  expect((await one.request('c.d', { msg: '喂', fId: ids.get(two) })).msg).toBe('对方不愿与你交谈')
})

test('what a friend writes waits until it was looked at, also for who was away', async () => {
  const [one, two] = [await join('one'), await join('two')]
  befriend(one, two)
  const write = async () => {
    wait()
    expect((await one.request('c.d', { msg: '在吗', fId: ids.get(two) })).s).toBe(0)
  }
  // Two views of the same thing: the badge as 0 or 1, and the mark on the first row of the talk
  // list. The second needs at least one talk to exist.
  const waiting = async (client: BareClient) => [
    (await client.request('u.q')).friendChat.state,
    (await client.request('c.f')).l[0].unread,
  ]
  await write()
  expect(await waiting(two)).toEqual([1, true])
  const look = async () => (await two.request('c.e', { fId: ids.get(one) })).l.length
  // The entries are awaited from left to right, so the talk is opened first and the state read
  // after it has been marked as seen.
  expect([await look(), await waiting(two)]).toEqual([1, [0, false]])
  // Whether his client has the talk already, or has just closed it, says nothing of later words.
  await write()
  expect(await waiting(two)).toEqual([1, true])
  await two.request('c.g', { fId: ids.get(one) })
  await write()
  two.socket.terminate()
  // The new connection enters under the same name and finds the talk unread, so the mark belongs
  // to the player and not to the socket.
  const again = await join('two')
  expect(await waiting(again)).toEqual([1, true])
  // Without the friendship the badge goes out, yet the row in the talk list keeps its unread mark.
  playerOf(again).friends = []
  expect(await waiting(again)).toEqual([0, true])
})

test('the game itself tells an area and a guild, and whoever comes later reads it', async () => {
  const [one, mate, far] = [await join('one'), await join('mate'), await join('far', 2)]
  const { host, world } = game.server
  for (const client of [one, mate]) control(game.server, { player: { uId: ids.get(client)!, guild: '青云' } })
  const guild = guildOf(world, world.players.get(ids.get(one)!)!)!
  const found = { name: '<b>one' }
  const reward = { awd: [{ propId: 172, num: 1 }] }
  // The reward is handed over with the other fields but comes apart: `msg` holds just the name,
  // and the reward is found under `params2`.
  host.act(() => announce(host, 1, 5, { ...found, reward }, ids.get(one)))
  host.act(() => sayToGuild(host, guild, 21, { name: 'mate' }, ids.get(mate)))
  await vi.waitFor(() => expect(heard(one)).toEqual([found, { name: 'mate' }]))
  expect(heard(far)).toEqual([])
  expect((await mate.request('c.j', { type: 1 })).l).toMatchObject([
    { type: 2, mtype: 5, msg: found, params2: { reward } },
  ])
  expect((await mate.request('c.i')).l).toMatchObject([{ type: 4, mtype: 21, uId: ids.get(mate) }])
  expect((await far.request('c.j', { type: 1 })).l).toEqual([])
})

test('whoever is muted is heard no more, and what he said is gone everywhere', async () => {
  const [one, two] = [await join('one'), await join('two')]
  befriend(one, two)
  for (const client of [one, two]) control(game.server, { player: { uId: ids.get(client)!, guild: '青云' } })
  // The first two entries have no fields, and spreading undefined adds nothing. The wait after
  // each message is needed because the three channels share one cooldown.
  for (const [route, fields] of [['c.c'], ['c.h'], ['c.d', { fId: ids.get(two) }]] as const) {
    expect((await one.request(route, { msg: '骂', ...fields })).s).toBe(0)
    wait()
  }
  const muted = (muted: boolean) => control(game.server, { player: { uId: ids.get(one)!, muted } })
  muted(true)
  await vi.waitFor(() => expect(two.pushes.some(({ d }) => d.forbidChat === ids.get(one))).toBe(true))
  // The reading routes that match the three writing ones: area, guild and friend. Other lines may
  // remain, so just the muted player's words are looked for.
  for (const [route, fields] of [['c.a'], ['c.i'], ['c.e', { fId: ids.get(one) }]] as const)
    expect((await two.request(route, fields)).l.filter(({ msg }: { msg: string }) => msg === '骂')).toEqual(
      [],
    )
  // A mute is checked before the cooldown is set, so the same words pass right after it is lifted,
  // without a wait.
  expect((await one.request('c.c', { msg: '又' })).msg).toBe('你已被禁言')
  muted(false)
  expect((await one.request('c.c', { msg: '又' })).s).toBe(0)
})
