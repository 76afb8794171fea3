/*
 * Drives a running game server over HTTP and WebSocket and checks replies, pushes and the world
 * behind them. Most tests share the server started in beforeAll, so each uses account names that
 * no other test there uses. Tests that move the clock, need other settings or restart the game
 * start servers of their own and close them. State is often written straight into the world, and
 * the client is then expected to hear of it as a difference in `c`.
 */
import { createHash } from 'node:crypto'
import { once } from 'node:events'
import { mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises'
import { connect } from 'node:net'
import { hostname, tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { guildOf } from './features/guilds'
import { Refusal, Status } from './refusal'
import { routes } from './routes'
import { startTestServer, type TestServer } from './testing'
import { BareClient, frame, get, login, type Reply, socketUrl } from './testing/bareClient'
import { addItem } from './world/player'

let game: TestServer
beforeAll(async () => {
  game = await startTestServer()
})
// Faults belong to the shared server. One that a failed test left unspent would otherwise strike a
// request of a later test.
afterEach(() => game.server.faults.clear())
afterAll(() => game.close())

/**
 * A function, because `game` is not set until beforeAll has run and because the time must be read
 * at the moment of the check.
 */
const seconds = () => game.server.clock.seconds

test('the road from the first call to the player at home', async () => {
  // The test knows only this first address. The later ones are taken from the reply, as `loginUrl`
  // and `statInfo.jsUrl`, so a wrong address in the list fails the calls that follow.
  const list = await get(`${game.url}/vrk-dask/center/loginList`, {
    time: '0.0.1',
    pf: 'zorbit',
    os: 'Other',
  })
  expect(list).toMatchObject({ s: 0, shen: 0, opsType: 0, ncEpt: 0, statInfo: { open: 1 } })
  expect(await get(`${list.loginUrl}center/gongGaoList`, { locate: 'zh_cn' })).toEqual({
    s: 0,
    gonggao: { l: [], ver: 1 },
  })
  const query = '?appId=jianghu&eventType=0&eventId=100'
  expect(await get(list.statInfo.jsUrl + query)).toEqual({ s: 0 })

  // The account does not exist yet, hence `isNew: 1` and an empty `ul`. The second login further
  // down must show both changed by the entry in between.
  const first = await login(game.url, 'road')
  expect(first).toMatchObject({ s: 0, isNew: 1, ul: [] })
  expect(first.al).toHaveLength(26)
  expect(await get(`${list.loginUrl}center/locate`)).toEqual({ s: 0, locate: 0 })

  const client = await BareClient.open(socketUrl(first, 3))
  // The entry carries the hash from the login reply in place of a name and password, and the same
  // server number as the socket's address.
  const entered = await client.request('g.enter', {
    sId: 3,
    hash: first.h,
    ver: '1.5.9',
    gVer: '',
    locate: 'zh_cn',
  })
  expect(entered).toMatchObject({ s: 0, initRole: 2 })
  const start = await client.request('u.b')
  expect(start.i).toMatchObject({ uId: entered.uId, sId: 3, lv: 1, guide: 2047 })
  expect(start.i.nextDayTime).toBeGreaterThan(seconds())
  expect(start.props.length).toBeGreaterThan(0)
  expect(await client.request('ac.a')).toMatchObject({ s: 0, l: [] })
  expect(await client.request('gw.b')).toMatchObject({ s: 0, i: {} })
  // What is stored here is read back at the end of the test over another connection, which shows
  // that it stays with the player and not with the socket.
  expect(await client.request('g.info', { gameData: { music: 0 } })).toMatchObject({ s: 0 })
  expect(await client.request('u.c', { settle: 1 })).toMatchObject({ s: 0 })
  client.socket.close()

  // The same name is now known, and `ul` lists the role made on server 3 with the name and level
  // that `u.b` gave.
  const again = await login(game.url, 'road')
  expect(again).toMatchObject({ isNew: 0, ul: [{ sId: 3, uId: entered.uId, uName: start.i.uNa, uLv: 1 }] })
  const second = await BareClient.enter(game.url, 'road', 3)
  expect((await second.request('u.b')).i.gameData).toEqual({ music: 0 })
})

test('passwords are proven, kept as hashes and never logged', async () => {
  // The first login with an unknown name creates the account with this password. The space and the
  // characters `&`, `#` and `+` mean something in a query, and the last one takes several bytes,
  // so a slip in the encoding would make the second login fail.
  await login(game.url, 'keeper', 'a&b #1+中')
  expect(await login(game.url, 'keeper', 'a&b #1+中')).toMatchObject({ s: 0 })
  expect(await login(game.url, 'keeper', 'other1')).toMatchObject({ s: 1001 })
  const form = { method: 'POST', body: new URLSearchParams({ email: 'keeper', password: 'a&b #1+中' }) }
  const posted = (await (await fetch(`${game.url}/user-center/login.php`, form)).json()) as Reply
  expect(posted.data.token).toBeTruthy()
  // Everything that the server remembers of the calls, as one text. That the account name is found
  // in it proves that the search looks in the right place; without that, the checks for the
  // secrets would also pass on an empty log.
  const kept = JSON.stringify([game.server.log.entries(), game.server.world.state()])
  expect(kept).toContain('keeper')
  for (const secret of ['a&b #1+中', 'other1', posted.data.token]) expect(kept).not.toContain(secret)
})

// The rows run in order on the shared server and depend on it: the first registers `newcomer`, so
// the same call in the second row is answered with 1002. `__proto__` must count as an unknown name
// and not find what every object inherits.
test.each([
  ['reg.php', { email: 'newcomer', password: 'abc123' }, { s: 0, data: { user: { email: 'newcomer' } } }],
  ['reg.php', { email: 'newcomer', password: 'abc123' }, { s: 1002 }],
  ['reg.php', { email: 'careless', password: 'abc' }, { s: 1, msg: '密码为至少6位数字或者英文字母' }],
  ['login.php', { email: ['__proto__'], password: '' }, { s: 1001 }],
  ['nothing.php', {}, { s: 404, mp: { name: 'nothing.php' } }],
])('user centre: %s %j', async (path, query, reply) => {
  // The cast is for the row whose email is an array, which the type of the helper does not allow.
  expect(await get(`${game.url}/user-center/${path}`, query as Record<string, string>)).toMatchObject(reply)
})

// The path before the file name differs and one ends in `.php`, yet all four lead to the same
// login address on this game.
test.each([
  '/vrk-traxo/center/loginList',
  '/center/loginList',
  '/web/center/loginList',
  '/fallunweb/loginList.php',
])('every edition finds its login list: %s', async (path) =>
  expect(await get(game.url + path)).toMatchObject({ loginUrl: `${game.url}/center-base/` }),
)

// The same token `dev` is tried with two login types. One accepts it and creates an account, the
// other answers 1022, because the server has not given out such a token itself.
test('other editions bring their own token, and a made-up one of ours is no login', async () => {
  const centre = `${game.url}/center-base`
  expect(await get(`${centre}/centerLogin.php`, { loginType: 'tulvern', token: 'dev' })).toMatchObject({
    s: 0,
    isNew: 1,
  })
  expect(await get(`${centre}/center/login`, { loginType: 'vandok', token: 'dev' })).toMatchObject({
    s: 1022,
  })
  expect(await get(`${centre}/center/gmLogin`, { loginUser: '', loginSecret: '' })).toMatchObject({ s: 1001 })
})

test('route calls over HTTP need the signature', async () => {
  const url = `${game.url}/center-base/api.php`
  // Signs the very text that is sent: the MD5 covers the JSON followed by the signing key. `more`
  // is spread after `s`, so that a test can replace the signature, and before `data`, so that it
  // cannot replace the text.
  const call = (data: object, more = {}) => {
    const text = JSON.stringify(data)
    const s = createHash('md5').update(`${text}dev-sign1`).digest('hex')
    return get(url, { s, ...more, data: text })
  }
  const list = { mod: 'Server', do: 'getList' }
  expect((await call(list)).l).toHaveLength(26)
  expect(await call({ mod: 'No', do: 'such' })).toMatchObject({ s: 404, mp: { route: 'No.such' } })
  expect(await call(list, { s: 'wrong' })).toMatchObject({ s: 100 })
  // With `m: 1` the data is a list of calls, and the replies are nested by `mod` and then `do`.
  // The 404 of the second call leaves the reply to the first intact.
  const batch = await call([list, { mod: 'No', do: 'such' }], { m: 1 })
  expect(batch).toMatchObject({ Server: { getList: { s: 0 } }, No: { such: { s: 404 } } })
})

test('changes reach the client as deltas, by reply and by push', async () => {
  const client = await BareClient.enter(game.url, 'grower')
  const { i } = await client.request('u.b')
  const player = game.server.world.players.get(i.uId)!
  await client.request('ac.a')
  // Written past all routes, so the next reply has to find the change by comparison. A plain
  // number in `c` is a difference: 50 here, not the new total.
  player.i.sc += 50
  expect((await client.request('u.c', { settle: 1 })).c).toEqual({ 'User.getInfo': { i: { sc: 50 } } })
  // The same request again has nothing to add, since a change that was told once is not told
  // twice.
  expect((await client.request('u.c', { settle: 1 })).c).toBeUndefined()

  // Gives experience, takes 20 of item 172 and adds 2 of item 485. It comes in by HTTP while the
  // client asks for nothing, so the client can hear of it only by a push.
  const command = {
    player: {
      uId: i.uId,
      exp: 2000,
      items: [
        [172, -20],
        [485, 2],
      ],
    },
  }
  await fetch(`${game.url}/test/faults`, { method: 'POST', body: JSON.stringify(command) })
  await vi.waitFor(() => expect(client.pushes).toHaveLength(1))
  const { c } = client.pushes[0]!.d
  expect(c['User.getInfo'].i['@s.lv']).toBeGreaterThan(5)
  expect(c['Bag.getList'].l).toEqual({ '@d_cId_@172': 1, '@a': [{ cId: 485, num: 2 }] })
  game.server.world.setActivities([])
  expect((await client.request('gw.b')).c).toEqual({ 'Activity.getList': { '@s.v': expect.any(Number) } })
})

test('a new day and grown points come with the next sync', async () => {
  // A server of its own, because moving the clock would bring the new day to the players of all
  // other tests as well.
  const other = await startTestServer()
  const client = await BareClient.enter(other.url, 'sleeper')
  const { i } = await client.request('u.b')
  await client.request('ac.a')
  // Lowered so that there is something to grow back. The sync after it takes this change away, so
  // that the last one shows only what the passing time has done.
  other.server.world.players.get(i.uId)!.i.phyInfo.phy = 10
  expect((await client.request('u.c', { settle: 1 })).c).toBeDefined()
  // `nextDayTime` is in seconds and the clock is set in milliseconds. One second past the limit is
  // enough for the new day, and the next limit then lies 86400 seconds further on.
  other.server.clock.set({ now: (i.nextDayTime + 1) * 1000 })
  const { c } = await client.request('u.c', { settle: 1 })
  expect(c['User.getInfo'].i).toMatchObject({ '@s.nextDayTime': i.nextDayTime + 86400, '@s.loginDays': 2 })
  expect(c['User.getInfo'].i.phyInfo['@s.phy']).toBeGreaterThan(10)
  await other.close()
})

test('a reply swallowed by a broken connection is made up for after the next entry', async () => {
  const client = await BareClient.enter(game.url, 'unlucky')
  const { i } = await client.request('u.b')
  await client.request('ac.a')
  game.server.world.players.get(i.uId)!.i.gc += 7
  // The server works out the reply with the 7 in it, but the connection breaks before the client
  // has read it.
  game.server.faults.add({ on: 'u.c', kind: 'drop', times: 1 })
  client.send({ route: 'u.c', reqId: 9 })
  await client.closed()
  const again = await BareClient.enter(game.url, 'unlucky')
  expect((await again.request('u.y', { locate: 'zh_cn' })).c).toEqual({
    'User.getInfo': { i: { '@s.gc': i.gc + 7 } },
  })
  expect((await again.request('u.c', { settle: 1 })).c).toBeUndefined()
})

test('who reads the other script hears in it why something is refused', async () => {
  const client = await BareClient.enter(game.url, 'fangzheng')
  // The same refused request is sent before and after `u.y` changes the script, so only the
  // language of the message may differ.
  const ask = () => client.request('ac.k', { type: 'fpRank', max: 3 })
  expect((await ask()).msg).toBe('活动未开启')
  await client.request('u.y', { locate: 'zh_hant' })
  expect((await ask()).msg).toBe('活動未開啟')
  // Notices and server names are fetched by HTTP without a session, so there the script follows
  // the `locate` of each call and not what the player set on his socket.
  game.server.world.notices = [{ type: 1, sort: 1, title: '江湖初见', content: '领取元宝' }]
  const { loginUrl } = await get(`${game.url}/center/loginList`, { time: '0.0.1', pf: 'zorbit' })
  const { gonggao } = await get(`${loginUrl}center/gongGaoList`, { locate: 'zh_hant' })
  expect(gonggao.l).toEqual([{ type: 1, sort: 1, title: '江湖初見', content: '領取元寶' }])
  const { al } = await get(`${loginUrl}center/login`, {
    loginType: 'zorbit',
    userId: 'fangzheng',
    locate: 'zh_hant',
  })
  expect(al.at(-1).name).toBe('雲夢澤')
})

test('names that the game has given show in the script of who reads them, those that players typed as they are', async () => {
  const reader = await BareClient.enter(game.url, 'yuedu')
  const [given, typed] = [
    await BareClient.enter(game.url, 'given'),
    await BareClient.enter(game.url, 'typed'),
  ]
  const names = new Map([
    [given, '叶长风'],
    [typed, '长乐'],
  ])
  for (const [client, name] of names)
    game.server.world.players.get((await client.request('u.b')).i.uId)!.i.uNa = name
  // `namesOf` is declared on the next line, which is fine because `find` is not called before that
  // line has run.
  const find = async (name: string) => (await reader.request('f.k', { name })).l.map(namesOf)
  const namesOf = ({ name }: { name: string }) => name
  expect(await find('长')).toEqual(['长乐', '叶长风'])
  await reader.request('u.y', { locate: 'zh_hant' })
  expect(await find('长')).toEqual(['长乐', '葉長風'])
  // The name is stored in the simplified script. Searching for it as this reader sees it must find
  // it all the same.
  expect(await find('葉')).toEqual(['葉長風'])
  expect((await reader.request('gp.j', { gId: 2 })).l.name).toBe('陸知白')
})

test('members of a guild hear what changes in it', async () => {
  // Hides the `join` of `node:path` within this test. It puts a player into a guild by its name,
  // from outside the game.
  const join = (uId: number, guild: string) =>
    fetch(`${game.url}/test/faults`, { method: 'POST', body: JSON.stringify({ player: { uId, guild } }) })
  const [leader, member] = [
    await BareClient.enter(game.url, 'leader', 4),
    await BareClient.enter(game.url, 'member', 4),
  ]
  const [first, second] = [(await leader.request('u.b')).i.uId, (await member.request('u.b')).i.uId]
  await Promise.all([leader.request('ac.a'), member.request('ac.a')])
  await join(first, '青城')
  await join(second, '青城')
  const { guildId } = await leader.request('lg.e')
  expect(guildId).toBeGreaterThan(40000)
  expect(await member.request('lg.e')).toMatchObject({ guildId, name: '青城', role: 7 })
  expect((await member.request('u.b')).guildInfo).toMatchObject({ guildId })
  await member.request('ac.a')

  const { world } = game.server
  // Written straight into the guild. The member sends nothing after this, so the new wealth has to
  // reach her by a push: 505 is the full value, from 500 and the 5 added here.
  guildOf(world, world.players.get(first)!)!.wealth += 5
  await leader.request('ac.a')
  await vi.waitFor(() =>
    expect(member.pushes.at(-1)).toMatchObject({ d: { c: { 'guild_member.home': { '@s.wealth': 505 } } } }),
  )
  await join(second, '')
  expect(await member.request('lg.e')).toMatchObject({ guildId: 0 })
})

test('a refused request leaves what it had taken, and nobody hears of it', async () => {
  const [buyer, other] = [
    await BareClient.enter(game.url, 'refused'),
    await BareClient.enter(game.url, 'witness'),
  ]
  const start = await buyer.request('u.b')
  const witness = (await other.request('u.b')).i.uId
  await buyer.request('ac.a')
  // A route made for this test. It takes money and items, pays another player and sends a push
  // before it may refuse, so that a refusal has something of each kind to undo.
  routes['test.buy'] = ({ world, player, params, push }) => {
    player.i.gc -= 100
    addItem(player, 172, -20)
    world.players.get(witness)!.i.sc += 100
    push(witness, 'push.msg', { sold: 172 })
    if (params.int('num') > 1) throw new Refusal(Status.failed, '存货不足')
    return {}
  }
  // The refused purchase is the fourth request of this connection, after the entry, `u.b` and
  // `ac.a`. Compared with toEqual, the reply must not carry a `c` either.
  expect(await buyer.request('test.buy', { num: 2 })).toEqual({ reqId: 4, s: 1, msg: '存货不足' })
  const player = game.server.world.players.get(start.i.uId)!
  expect(player).toMatchObject({ i: { gc: start.i.gc }, props: start.props })
  // The push was made before the refusal was thrown. That it did not arrive shows that pushes are
  // held back until the outcome is known.
  expect(other.pushes).toEqual([])

  // The same call without the refusal: now the money, the items and the push all come through,
  // which shows that the route itself works.
  const bought = await buyer.request('test.buy', { num: 1 })
  expect(bought.c).toEqual({
    'User.getInfo': { i: { gc: -100 } },
    'Bag.getList': { l: { '@d_cId_@172': 1 } },
  })
  await vi.waitFor(() => expect(other.pushes).toMatchObject([{ t: 'push.msg', d: { sold: 172 } }]))
  // The table of routes is shared by the whole module, so the route would stay callable in the
  // tests after this one.
  delete routes['test.buy']
})

test('others see a player as lists and pages show one, and nothing private', async () => {
  const [viewer, other] = [
    await BareClient.enter(game.url, 'viewer'),
    await BareClient.enter(game.url, 'viewed'),
  ]
  const [me, you] = [(await viewer.request('u.b')).i, (await other.request('u.b')).i]
  // Written on one side only: the viewer has a friend, while the other player's list stays as it
  // was.
  game.server.world.players.get(me.uId)!.friends.push(you.uId)
  expect((await viewer.request('f.a')).l).toMatchObject([
    { uId: you.uId, name: you.uNa, online: 1, position: 0 },
  ])
  const page = await viewer.request('f.b', { fId: you.uId })
  expect(page).toMatchObject({
    u: { i: { uId: me.uId } },
    f: { i: { uId: you.uId, lv: 1 }, attrs: { atk: 31 } },
  })
  // The page of another player is built from the same record as his own, so the private fields are
  // named here one by one.
  for (const hidden of ['gc', 'gameData', 'account']) expect(page.f.i).not.toHaveProperty(hidden)
  expect(await viewer.request('f.b', { fId: null })).not.toHaveProperty('f')
  // People of the tables have pages as well, with pictures in place of faces.
  const { f: master } = await viewer.request('f.b', { fId: 12 })
  expect(master.i).toMatchObject({ uId: 12, icon: 12, lv: 60, group: 2 })
  expect([master.i.fp > 10_000, master.i.skin]).toEqual([true, undefined])
  // Neither a player nor a person of the tables has this id, and the reply is a plain refusal.
  expect(await viewer.request('f.b', { fId: 99_999 })).toMatchObject({ s: 1 })
})

test('one live session per role: the newer one stays', async () => {
  const older = await BareClient.enter(game.url, 'twice')
  const newer = await BareClient.enter(game.url, 'twice')
  await vi.waitFor(() =>
    expect(older.pushes).toMatchObject([{ t: 'push.dropUser', d: { msg: expect.any(String) } }]),
  )
  expect(await newer.request('u.b')).toMatchObject({ s: 0 })
  // The older socket gets the same status 3 as one that has not entered at all, so it cannot act
  // for the role any more.
  expect(await older.request('u.c')).toMatchObject({ s: 3 })
})

test('an entry that was long on its way sends nobody away who has come in by a newer connection', async () => {
  const list = await login(game.url, 'roaming')
  const enter = { sId: 1, hash: list.h, ver: '1.5.9', locate: 'zh_cn' }
  // Opened first but used last. `hasNewer` compares the numbers of the connections and not the
  // order of the entries, so this one counts as the older although its entry arrives later.
  const late = await BareClient.open(socketUrl(list, 1))
  const client = await BareClient.open(socketUrl(list, 1))
  expect(await client.request('g.enter', enter)).toMatchObject({ s: 0 })
  expect(await late.request('g.enter', enter)).toMatchObject({ s: 3 })
  // The empty list of pushes shows that the client was not even told to leave.
  expect([await client.request('u.b'), client.pushes]).toMatchObject([{ s: 0 }, []])
})

test('nobody plays without having entered, and an unknown route is named', async () => {
  const list = await login(game.url, 'stranger')
  const client = await BareClient.open(socketUrl(list, 1))
  expect(await client.request('u.b')).toMatchObject({ s: 3 })
  // Each failed entry leaves the socket open, so the same connection goes on to try a made-up
  // hash, then a server that does not exist, and gets in at last.
  const enter = { sId: 1, hash: 'made up', ver: '1.5.9', locate: 'zh_cn' }
  expect(await client.request('g.enter', enter)).toMatchObject({ s: 1022 })
  expect(await client.request('g.enter', { ...enter, hash: list.h, sId: 99 })).toMatchObject({ s: 1 })
  expect(await client.request('g.enter', { ...enter, hash: list.h })).toMatchObject({ s: 0 })
  // Plain objects inherit `constructor` and `__proto__`. A lookup that did not ask for own routes
  // would find something there instead of answering 404.
  for (const route of ['no.such', 'constructor', '__proto__'])
    expect(await client.request(route)).toMatchObject({ s: 404, mp: { route } })
})

test('a fault in a handler fails its request, not the server', async () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {})
  const client = await BareClient.enter(game.url, 'finder')
  // Makes the handler of `ac.u` throw an error that is no refusal. The configs are set again
  // before the next request, which must be answered on the same connection.
  game.server.world.activities.configs = null as never
  expect(await client.request('ac.u', { name: 'tomb', idx: 1, salt: 'a' })).toMatchObject({ s: 1 })
  game.server.world.activities.configs = {}
  expect(await client.request('ac.a')).toMatchObject({ s: 0 })
  // One fault, one report. The spy also keeps the expected error out of the output of the test
  // run.
  expect(report).toHaveBeenCalledOnce()
  report.mockRestore()
})

test('an address that is none ends its own request, not the server', async () => {
  expect((await fetch(`${game.url}//`)).status).toBe(404)
  const socket = new WebSocket(`${game.url.replace('http', 'ws')}//`)
  await new Promise((done) => socket.on('error', done))
  // Written by hand on a raw connection, because fetch and WebSocket refuse such an address before
  // they send it. Once plain and once as an upgrade, as Node hands the two to different listeners.
  for (const more of ['', 'Connection: Upgrade\r\nUpgrade: websocket\r\n']) {
    const line = connect(game.port)
    line.end(`GET http://[ HTTP/1.1\r\nHost: x\r\n${more}\r\n`)
    // The answer has to be read for the socket to close, and `resume` reads it and throws it away.
    await once(line.resume(), 'close')
  }
  expect(await get(`${game.url}/center/loginList`)).toMatchObject({ s: 0 })
})

test('a cross server is entered with a token and answers heartbeats', async () => {
  const client = await BareClient.enter(game.url, 'traveller')
  const { i } = await client.request('u.b')
  // Taken from the host directly. The token stands for the player on the cross server, so no login
  // hash is sent there.
  const token = game.server.host.crossToken(game.server.world.players.get(i.uId)!)
  const cross = await BareClient.open(`ws://127.0.0.1:${game.port}`)
  expect(await cross.request('ctr.enter', { token: 'x', ver: '1.1.5', locate: 'zh_cn' })).toMatchObject({
    s: 1022,
  })
  expect(await cross.request('ctr.enter', { token, ver: '1.1.5', locate: 'zh_cn' })).toMatchObject({ s: 0 })
  // Sent without a `reqId`. The answer therefore comes among the pushes and is known by its `r`.
  cross.send({ route: 'g.ht' })
  await vi.waitFor(() => expect(cross.pushes).toMatchObject([{ r: 'onHbt' }]))
  // The player now has two connections. Had the second counted as a new session, the first would
  // have been told to leave.
  expect(client.pushes).toEqual([])

  // Each connection has its own requests, and what changes for the player comes by one of them only.
  expect([(await cross.request('u.c')).s, (await client.request('ctr.ux')).s]).toEqual([404, 404])
  await client.request('ac.a')
  // The fourth request here: two entries, the refused `u.c` and this one. toEqual also shows that
  // the reply brings no `c`; the change goes to the main connection.
  expect(await cross.request('ctr.ux', { set: 'atkRange', val: 1 })).toEqual({ reqId: 4, s: 0 })
  const c = { 'User.getInfo': { i: { pvpSets: { '@s.atkRange': 1 } } } }
  await vi.waitFor(() => expect(client.pushes).toMatchObject([{ d: { c } }]))
})

test('who enters as somebody else on the same connection has left', async () => {
  const client = await BareClient.enter(game.url, 'first')
  const { uId } = (await client.request('u.b')).i
  const list = await login(game.url, 'second')
  // A second entry on a socket that was not closed. The first player must go offline although no
  // connection has ended.
  await client.request('g.enter', { sId: 1, hash: list.h, ver: '1.5.9' })
  expect(game.server.world.online.has(uId)).toBe(false)
  expect((await client.request('u.b')).i.uId).not.toBe(uId)
})

test('a connection that breaks in the middle of an answer says nothing more', async () => {
  const client = await BareClient.enter(game.url, 'torn')
  game.server.faults.add({ on: 'u.b', kind: 'drop', times: 1 })
  // Listening begins after the entry, so that its replies do not count.
  const heard = vi.fn()
  client.socket.on('message', heard)
  client.send({ route: 'u.b', reqId: 7 })
  // Sent right behind the first without waiting, so that it is under way when the connection
  // breaks. Neither request may be answered.
  client.send({ route: 'ac.a', reqId: 8 })
  await client.closed()
  expect(heard).not.toHaveBeenCalled()
})

test('strangers can fill no memory', async () => {
  const other = await startTestServer({ testing: false })
  const stranger = await BareClient.open(`ws://127.0.0.1:${other.port}/`)
  stranger.send({ route: 'g.enter', reqId: 1, ver: 'x'.repeat(5000) })
  expect(await stranger.closed()).toBe(1007)
  // The same long value by HTTP, which needs no login either. Neither this call nor the frame
  // above may leave an entry in the log.
  await get(`${other.url}/center-base/stat`, { eventId: 'x'.repeat(5000) })
  expect(other.server.log.entries()).toEqual([])
  await other.close()
})

test('the longest list that players send is read, and nobody waits for a longer message', async () => {
  const client = await BareClient.enter(game.url, 'smelter')
  // Ten digits and a comma for each id make about 110,000 bytes. The refusal with status 1 shows
  // that the message was read as a whole.
  const cIds = Array.from({ length: 10_000 }, (_, at) => 1e9 + at)
  expect(await client.request('e.b', { cIds })).toMatchObject({ s: 1 })
  // Three times as long, about 330,000 bytes. The limit lies between the two, and 1009 is the
  // WebSocket code for a message that is too big.
  client.send({ route: 'e.b', cIds: [...cIds, ...cIds, ...cIds] })
  expect(await client.closed()).toBe(1009)
})

test('enciphered messages are read, and demanded when the login list says so', async () => {
  const other = await startTestServer({ encrypt: true, socketKey: '0123456789abcdef' })
  const list = await login(other.url, 'secretive')
  expect(list.ncEpt).toBe(1)
  const client = await BareClient.open(socketUrl(list, 1))
  client.send({ crypto: '4Bu2yOikMUYfFkhodEsv7w==' })
  expect(await client.closed()).toBe(1007)
  // The log complains of a missing route and not of bad JSON, so the message had been deciphered
  // and parsed before it was turned down.
  expect(other.server.log.entries().at(-1)).toMatchObject({
    name: 'badFrame',
    params: { reason: 'no route' },
  })
  // The same request is fine on the shared server. Here it closes the socket, because plain
  // messages are not taken once encryption is demanded.
  const plain = await BareClient.open(socketUrl(list, 1))
  plain.send({ route: 'u.b', reqId: 1 })
  expect(await plain.closed()).toBe(1007)
  await other.close()
})

// A frame is the byte 4, three bytes of length and a JSON body that ends in a zero.
// `0400000d7b7d00` announces 13 bytes and brings 3; `040000037b7d20` has the right length but ends
// in a space.
test.each([
  ['too short', Buffer.from([4])],
  ['wrong length', Buffer.from('0400000d7b7d00', 'hex')],
  ['no closing zero', Buffer.from('040000037b7d20', 'hex')],
  ['no JSON', frame('{')],
  ['no record', frame('[1]')],
  ['four-byte characters', frame('{"route":"😀"}')],
  ['text message', '{}'],
])('a malformed frame ends its socket only: %s', async (_name, bytes) => {
  const client = await BareClient.open(`ws://127.0.0.1:${game.port}/${game.port}`)
  client.socket.send(bytes)
  expect(await client.closed()).toBe(1007)
  // The server goes on answering others after the bad frame.
  expect(await get(`${game.url}/vrk-dask/center/loginList`)).toMatchObject({ s: 0 })
})

test('characters beyond the basic plane travel as surrogates both ways', async () => {
  const client = await BareClient.enter(game.url, 'scribe')
  // Built from bytes, since Buffer would write this character in its usual four bytes. `eda0bd`
  // and `edb880` are its two surrogates, D83D and DE00, at three bytes each.
  const body = Buffer.concat([
    Buffer.from('{"route":"'),
    Buffer.from('eda0bdedb880', 'hex'),
    Buffer.from('","reqId":77}\0'),
  ])
  // The listener is set before sending, so the reply cannot be missed. It keeps the raw bytes, as
  // decoded text would hide how the character travelled.
  const raw = new Promise<Buffer>((done) => client.socket.once('message', (data: Buffer) => done(data)))
  // The body has 30 bytes with its closing zero, so the length fits into the last of the three
  // length bytes.
  client.socket.send(Buffer.concat([Buffer.from([4, 0, 0, body.length]), body]))
  expect((await raw).toString('hex')).toContain('eda0bdedb880')
})

test('faults strike as often as asked, on services and sockets', async () => {
  const { faults } = game.server
  const listUrl = `${game.url}/vrk-dask/center/loginList`
  // Faults for the same target are used up in the order in which they were added: the first call
  // gets the 502, the second no answer at all.
  faults.add(
    { on: 'loginList', kind: 'httpStatus', status: 502, times: 1 },
    { on: 'loginList', kind: 'refuse', times: 1 },
  )
  expect((await fetch(listUrl)).status).toBe(502)
  await expect(fetch(listUrl)).rejects.toThrow()
  faults.add({ on: 'loginList', kind: 'drop', times: 1 }, { on: 'loginList', kind: 'empty', times: 1 })
  // A dropped reply may fail in fetch or while the body is read, so both steps are within the
  // promise that must reject.
  await expect(fetch(listUrl).then((reply) => reply.text())).rejects.toThrow()
  expect(await (await fetch(listUrl)).text()).toBe('')
  faults.add({ on: 'center/login', kind: 'status', status: 8, msg: '{n}', mp: { n: 1 }, times: 1 })
  // Has no `times`, unlike the one before it, which strikes first and is then spent. Hence the
  // clear a few lines below.
  faults.add({ on: 'center/login', kind: 'reply', reply: { al: [] } })
  expect(await login(game.url, 'tester')).toEqual({ s: 8, msg: '{n}', mp: { n: 1 } })
  expect((await login(game.url, 'tester')).al).toEqual([])
  faults.clear()

  const socket = `ws://127.0.0.1:${game.port}/`
  // A refused socket fails to open, while a closed one opens first and ends afterwards.
  faults.add({ on: 'socket', kind: 'refuse', times: 1 }, { on: 'socket', kind: 'close', times: 1 })
  await expect(BareClient.open(socket)).rejects.toThrow()
  await (await BareClient.open(socket)).closed()
  faults.add({ on: 'u.b', kind: 'empty', times: 1 }, { on: 'u.b', kind: 'close', times: 1 })
  const client = await BareClient.enter(game.url, 'tester')
  expect(await client.request('u.b')).not.toHaveProperty('i')
  client.send({ route: 'u.b', reqId: 5 })
  await client.closed()
})

test('games for tests lie side by side and do not see each other', async () => {
  const base = `${game.url}/test/games/one`
  // The shared game has an account of this name too. Here it is new and gets the first id, 100001.
  const client = await BareClient.enter(base, 'road')
  expect((await client.request('u.b')).i.uId).toBe(100001)
  const answer = await fetch(`${base}/test/faults`, { method: 'POST', body: '{"log":{}}' })
  const { players } = (await answer.json()) as Reply
  // Players of the shared game must not be counted, whoever is still connected there.
  expect(players.filter(({ online }: Reply) => online)).toHaveLength(1)
  const script = { 'a.b': [[{ reply: { n: 1 } }], [{ text: 'x' }, { close: true }]] }
  const scripted = await BareClient.open(
    `${base.replace('http', 'ws')}/test/socket?script=${JSON.stringify(script)}`,
  )
  expect(await scripted.request('a.b')).toMatchObject({ s: 0, n: 1 })
})

test('the game outlives a restart, and a damaged file does not stop the next', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'game-'))
  // The folder `server` does not exist yet and has to be made when the state is written.
  const stateFile = join(folder, 'server/state.json')
  const before = await startTestServer({ stateFile })
  const list = await login(before.url, 'settler')
  const client = await BareClient.enter(before.url, 'settler', 5)
  const { i } = await client.request('u.b')
  await before.close()
  // The file must not contain the login hash as the client holds it. Still, the old hash is
  // accepted after the restart below, so the player need not log in again.
  expect(await readFile(stateFile, 'utf8')).not.toContain(list.h)

  const after = await startTestServer({ stateFile })
  expect((await login(after.url, 'settler')).ul).toMatchObject([{ uId: i.uId, sId: 5 }])
  const back = await BareClient.open(`ws://127.0.0.1:${after.port}/`)
  expect(await back.request('g.enter', { sId: 5, hash: list.h, ver: '1.5.9' })).toMatchObject({ uId: i.uId })
  await after.close()
  await rm(folder, { recursive: true })
})

test('a second game on the same file says so and keeps its own', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'game-'))
  const stateFile = join(folder, 'state.json')
  // From a game that ended without a word.
  await writeFile(`${stateFile}.lock`, `999999999 ${hostname()} gone`)
  // The lock left behind names this machine and a process that is not running, so the first game
  // may take the file over. The second finds a living owner and has to use `state.2.json`.
  const first = await startTestServer({ stateFile })
  const said = vi.spyOn(console, 'warn').mockReturnValue()
  const second = await startTestServer({ stateFile })
  expect(said.mock.calls).toEqual([[expect.stringContaining(join(folder, 'state.2.json'))]])
  said.mockRestore()
  for (const [{ url }, name] of [
    [first, 'early'],
    [second, 'late'],
  ] as const)
    await login(url, name)
  await Promise.all([first.close(), second.close()])
  // Reads the account ids out of the saved text by the way it is written, so a change of the
  // file's format has to be followed here.
  const names = async (file: string) =>
    [...(await readFile(join(folder, file), 'utf8')).matchAll(/"accounts",{"id":"(.*?)"/g)].map(
      ([, id]) => id,
    )
  expect([await names('state.json'), await names('state.2.json')]).toEqual([
    ['vandok:early'],
    ['vandok:late'],
  ])
  // Both lock files are gone after closing, so the next start finds the names free.
  expect((await readdir(folder)).sort()).toEqual(['state.2.json', 'state.json'])
  await rm(folder, { recursive: true })
})

test('what clients report cannot steer the terminal', async () => {
  const other = await startTestServer({ testing: false })
  const said = vi.spyOn(console, 'warn').mockReturnValue()
  // The text holds the sequence that clears a terminal, a mark that reverses the direction of
  // writing, a line break and a bell.
  await get(`${other.url}/center-base/client/uploadLog`, { logStr: '\x1b[2J错\u202e误\nroot: ok\u0007' })
  // The control characters are gone and `[2J` is left as harmless text. The second line is
  // indented, so it cannot pass for a line that the server wrote itself.
  expect(said).toHaveBeenCalledWith('client reports: [2J错误\n  root: ok')
  said.mockRestore()
  await other.close()
})
