/*
 * Runs whole test servers, all but the first test with a state file in a temporary folder, and
 * checks how large a save may grow, how a damaged one is mended and which file a game writes to.
 * The mending tests take one path: `savedPlayers` leaves a file and the save before it, the file
 * is damaged, a new server loads it, and `comeBack` logs the same names in to see what they find.
 * Where loading is to warn, `console.warn` is spied on before the server starts, since the file is
 * read while `Persistence` is constructed.
 */
import { spawn } from 'node:child_process'
import { mkdtemp, readdir, readFile, rm, utimes, writeFile } from 'node:fs/promises'
import { hostname, tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { control, startTestServer, type TestServer } from '../testing'
import { BareClient, get, login, type Reply, socketUrl } from '../testing/bareClient'

let folder: string
let stateFile: string
// Each test has a folder of its own, because a game puts more names beside its file: `.lock`,
// `.before`, `.unreadable` and numbered files such as `state.2.json`.
beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'saved-'))
  stateFile = join(folder, 'state.json')
})
afterEach(async () => {
  vi.restoreAllMocks()
  await rm(folder, { recursive: true })
})

test('no account makes the saved game larger than its hero is worth, or impossible to write', async () => {
  const game = await startTestServer()
  const { world } = game.server
  const size = () => JSON.stringify(world.state()).length
  const client = await BareClient.enter(game.url, 'hostile')
  await client.request('u.b')
  const before = size()
  const nested = JSON.parse(`${'{"a":'.repeat(400)}1${'}'.repeat(400)}`) as object
  // The second has only 7000 characters, but at three bytes each in UTF-8 they make 21,000 bytes.
  // A limit that counted characters would let it through, as the 19,000 below are let through.
  for (const gameData of [{ a: 'x'.repeat(30_000) }, { a: '侠'.repeat(7000) }, nested])
    expect(await client.request('g.info', { gameData })).toMatchObject({ s: 100 })
  expect(await client.request('g.info', { gameData: { a: 'x'.repeat(19_000) } })).toMatchObject({ s: 0 })
  // Each request has a new number, so answers kept for repeated requests would pile up here if
  // their count had no bound.
  for (let once = 0; once < 64; once++) await client.request('u.b', { once })
  for (let n = 0; n < 50; n++) await login(game.url, 'hostile')
  const stranger = { loginType: 'peltra', userId: 'x'.repeat(4000) }
  for (let n = 0; n < 10; n++) await get(`${game.url}/center-base/center/login`, stranger)
  // The accepted 19,000 characters are part of this, which leaves about 11,000 for all the
  // answers, logins and long names together.
  expect(size() - before).toBeLessThan(30_000)
  const { accounts } = world
  for (let n = 0; n < 5000; n++) accounts.openSession(accounts.foreign('peltra', `${n}`))
  // A precision of -1 allows a difference below 5, and -2 one below 50: of 5000 strangers about
  // 2000 accounts and sessions may remain.
  expect([accounts.all.size, accounts.sessions.size]).toEqual([
    expect.closeTo(2000, -1),
    expect.closeTo(2000, -2),
  ])
  // This account is older than the 5000 that crowded in after it, yet it must not be dropped,
  // since a hero belongs to it.
  expect(accounts.all.has('vandok:hostile')).toBe(true)
  await game.close()
})

const names = ['lin', 'wu', 'yan']

/** Three of level 60 in a guild, as they were saved twice. */
async function savedPlayers(): Promise<number[]> {
  const game = await startTestServer({ stateFile, residents: 0 })
  const uIds: number[] = []
  for (const name of names) {
    const { i } = await (await BareClient.enter(game.url, name)).request('u.b')
    control(game.server, { player: { uId: i.uId, grow: 60, guild: '青城' } })
    uIds.push(i.uId)
  }
  await game.server.host.keep()
  // A save whose text equals the last one is not written at all. This change makes the save on
  // closing a real second one, which turns the first into `.before`.
  game.server.world.players.get(uIds[0]!)!.i.sc++
  await game.close()
  return uIds
}

/** What each of them finds when he comes back: his level, and how many stand in his guild. */
async function comeBack({ url }: TestServer): Promise<unknown[]> {
  const found: unknown[] = []
  for (const name of names) {
    const list = await login(url, name)
    const client = await BareClient.open(socketUrl(list, 1))
    const enter = () => client.request('g.enter', { sId: 1, hash: list.h, ver: '1.5.9' })
    const first = await enter()
    // A refusal is noted and entering is tried once more, so whoever lost his hero adds two
    // entries to the list, the status and then what he finds.
    if (first.s) found.push(first.s)
    if (first.s) await enter()
    const { i, guildInfo } = (await client.request('u.b')) as Reply
    found.push([i.uId, i.lv, guildInfo?.mNum])
  }
  return found
}

type Damage = (text: string) => string
/**
 * Each record is one line of the file, and `.` stops at a line's end, so the match takes out just
 * that player's record with its line break.
 */
const recordOf = (uId: number) => new RegExp(`\\["players",.*"uId":${uId},.*\\n`)
/**
 * The order counts: the first damage takes everything, and the test of a single lost hero leaves
 * it out by `slice(1)`. The others are to cost only the last player, yan. For that the greedy
 * `(.*)` with the `s` flag runs across lines to the last place that matches, and `lastIndexOf`
 * does the same for the cuts.
 */
const damages: [string, Damage][] = [
  ['emptied', () => ''],
  ['cut off in the last record', (text) => text.slice(0, text.lastIndexOf('["players"') + 500)],
  ['cut off before the last record', (text) => text.slice(0, text.lastIndexOf('["players"'))],
  ['with a record of nonsense', (text) => text.replace(recordOf(100003), '\u001b[2J{{{\n')],
  ['with nothing for a list', (text) => text.replace(/(.*)"props":\[.*?\]/s, '$1"props":null')],
  ['with a hero who is nobody’s', (text) => text.replace(/(.*)"account":"vandok:yan"/s, '$1"account":null')],
  ['with nothing in a list', (text) => text.replace(/(.*)"props":\[/s, '$1"props":[null,')],
]

test.each(damages)('a file %s is mended from the save before it', async (_, damage) => {
  const uIds = await savedPlayers()
  const broken = damage(await readFile(stateFile, 'utf8'))
  await writeFile(stateFile, broken)
  const said = vi.spyOn(console, 'warn').mockReturnValue()
  const game = await startTestServer({ stateFile, residents: 0 })
  // Exactly one warning: a second would mean that some hero could not be mended and begins anew.
  expect(said.mock.calls).toEqual([[expect.stringContaining(`${stateFile}.unreadable:`)]])
  expect(await comeBack(game)).toEqual(uIds.map((uId) => [uId, 60, 3]))
  await game.close()
  expect(await readFile(`${stateFile}.unreadable`, 'utf8')).toBe(broken)
})

test.each(damages.slice(1))(
  'without that, a file %s costs one player his hero, and he hears of it',
  async (_, damage) => {
    const [lin, wu, yan] = await savedPlayers()
    // With no save before it, what the damage took cannot be filled in from anywhere.
    await rm(`${stateFile}.before`)
    await writeFile(stateFile, damage(await readFile(stateFile, 'utf8')))
    // An earlier damaged file already has this name. It must stay as it is, so the new one goes to
    // `.unreadable.2`.
    await writeFile(`${stateFile}.unreadable`, 'from before')
    const said = vi.spyOn(console, 'warn').mockReturnValue()
    const game = await startTestServer({ stateFile, residents: 0 })
    const all = said.mock.calls.join('\n')
    expect(all).toContain(`(${yan}, area 1, vandok:yan)`)
    expect(all).toContain(`${stateFile}.unreadable.2`)
    // The nonsense record holds an escape character, which would act on the terminal if the
    // warning repeated it unchanged.
    expect(all).not.toContain('\u001b')
    // He is told once, begins anew, and his friends still know him.
    expect(await comeBack(game)).toEqual([[lin, 60, 3], [wu, 60, 3], 1023, [yan, 1, 3]])
    await game.close()
    expect(await readFile(`${stateFile}.unreadable`, 'utf8')).toBe('from before')
  },
)

test('when nothing is left of two saves, whoever comes hears of it once', async () => {
  await savedPlayers()
  await writeFile(stateFile, '')
  await writeFile(`${stateFile}.before`, Buffer.alloc(5000))
  vi.spyOn(console, 'warn').mockReturnValue()
  // Nobody comes during this first run. Its save on closing has to carry the loss along, or the
  // players would not hear of it in the next run.
  await (await startTestServer({ stateFile, residents: 0 })).close()
  const game = await startTestServer({ stateFile, residents: 0 })
  const found = await comeBack(game)
  // Each name gives two entries: 1023 first, then a hero of level 1 without a guild, under 100001
  // to 100003 in the order of coming.
  expect(found).toEqual([1, 2, 3].flatMap((n) => [1023, [100000 + n, 1, undefined]]))
  await BareClient.enter(game.url, 'lin', 2)
  await game.close()
})

test('of an older game that is damaged and cut off the others are brought up to date', async () => {
  const former = await readFile(join(import.meta.dirname, '../testing/savedWorld.json'), 'utf8')
  // Without the `g` flag only the first list is replaced, so this damage falls on one player, and
  // the cut below on the end of the file.
  const damaged = former.replace(/"props": \[.*?\]/s, '"props": null')
  await writeFile(stateFile, damaged.slice(0, damaged.lastIndexOf('"account"')))
  const said = vi.spyOn(console, 'warn').mockReturnValue()
  const game = await startTestServer({ stateFile })
  expect(said.mock.calls.join()).toContain('(100001, area 3, vandok:lin)')
  const { players } = game.server.world
  const levels = Array.from({ length: 9 }, (_, n) => players.get(100001 + n)?.i.lv)
  // The first begins anew at level 1, the next seven keep their levels, and 100009 finds nobody.
  expect(levels).toEqual([1, 3, 5, 8, 10, 13, 15, 18, undefined])
  await game.close()
})

test('in a container, where each game has the same number, one that crashed gives its file free', async () => {
  const lock = `${stateFile}.lock`
  // Process number and host are those of this very process, so only the last word shows that the
  // lock is somebody else's.
  await writeFile(lock, `${process.pid} ${hostname()} another`)
  // The child keeps renewing the lock's time, as a living game would. With `-e` there is no script
  // path, so `argv[1]` is the lock itself.
  const goesOn = `setInterval(() => require('fs').utimesSync(process.argv[1], new Date(), new Date()), 500)`
  const other = spawn(process.execPath, ['-e', goesOn, lock])
  const said = vi.spyOn(console, 'warn').mockReturnValue()
  const second = await startTestServer({ stateFile })
  expect(said.mock.calls).toEqual([[expect.stringContaining('state.2.json')]])
  other.kill()
  // Once nobody renews it, a lock that is five seconds old counts as given up, and the next game
  // gets `state.json` without another warning.
  await utimes(lock, new Date(), new Date(Date.now() - 5000))
  await (await startTestServer({ stateFile })).close()
  expect(said).toHaveBeenCalledOnce()
  await second.close()
  expect((await readdir(folder)).sort()).toEqual(['state.2.json', 'state.json'])
})

test('a game that was taken for given up writes over nobody else’s', async () => {
  const game = await startTestServer({ stateFile })
  await login(game.url, 'lin')
  await game.server.host.keep()
  // The lock is gone, but the file still has the writing time that the game remembers, so it
  // claims the same file again and saves wu there.
  await rm(`${stateFile}.lock`)
  await login(game.url, 'wu')
  await game.server.host.keep()
  expect(await readFile(stateFile, 'utf8')).toContain('vandok:wu')

  await writeFile(stateFile, 'another')
  await writeFile(join(folder, 'state.2.json'), 'an old one')
  // Now `state.json` was written by another hand and `state.2.json` already exists. A game that
  // claims anew takes only a free name or its own unchanged file, so it passes over both and goes
  // on in `state.3.json`.
  await writeFile(`${stateFile}.lock`, `999999999 ${hostname()} another`)
  const said = vi.spyOn(console, 'warn').mockReturnValue()
  await game.close()
  expect(said.mock.calls).toEqual([[expect.stringContaining('state.3.json')]])
  const read = (no: string) => readFile(join(folder, `state${no}.json`), 'utf8')
  expect([await read(''), await read('.2')]).toEqual(['another', 'an old one'])
  expect(await read('.3')).toContain('vandok:wu')
})
