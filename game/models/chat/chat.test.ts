/*
 * Drives the chat from outside: records are pushed into the one ChatProxy or come as answers of a
 * mocked request, and the lists it gives back are compared, mostly by their writers. The tests
 * share that proxy and the cache, so both are brought back to a known state before each. A test
 * first says what request answers, then loads a channel, then pushes. The last test needs no proxy
 * and fills small templates.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { on, put } from '../../../framework/runtime/events'
import { screens } from '../../core/session/screens'
import { changePlayer, playAs, setTable, testClock, useTexts } from '../../core/testing'
import { getQualityColor } from '../../core/view/format'
import { ChatProxy } from './chatProxy'
import type { ChatRecord } from './chatRecord'
import { formatSystemMessage } from './systemMessage'

/**
 * Calls of vi.mock are lifted above the imports, so what their factories use has to be made by
 * vi.hoisted, or it would not exist yet.
 */
const request = vi.hoisted(() => vi.fn())
vi.mock('../../core/net/requests', async (original) => ({
  ...(await original<object>()),
  socketRequest: request,
  sendIfConnected: request,
  // Works on the real cache: a key that is there is not asked for again, so resetting it is what
  // leads to a new request. The third argument, which decides about reloading, is ignored.
  cachedRequest: async (route: string, key: string, _: unknown, p?: object) => {
    if (!cache.has(key)) cache.set(key, await request(route, p))
    return cache.get(key)
  },
}))
vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

useTexts()
const told = vi.fn()
Object.assign(screens, { tooltip: told })
const chat = ChatProxy.INSTANCE
const news: [string, string | undefined][] = []
on('UPDATE_CHAT_VIEW', (channel: string, { name }: ChatRecord) => void news.push([name, channel]))
const line = (uId: number, type: number, more: object = {}) =>
  ({ type, uId, name: `p${uId}`, msg: 'hi', time: 50, ...more }) as ChatRecord
const writers = (list: ChatRecord[]) => list.map(({ uId }) => uId)
/**
 * A changed v makes the histories pick their lines anew. They compare it cut to a whole number, so
 * without the factor each call would give 0 and no change would be noticed.
 */
const block = (...ids: number[]) =>
  cache.set('Friend.getBlackList', { l: [], il: ids, v: Math.random() * 1e9 })

// Unless a test says otherwise the player is 7, the time is 100 and a request answers with an
// empty list. The calls of told are not reset here and add up over the tests.
beforeEach(() => {
  changePlayer()
  cache.reset()
  playAs({ uId: 7, sId: 1 })
  testClock.set(100)
  block()
  news.length = 0
  request.mockReset().mockImplementation(async () => ({ l: [] }))
})

test('a channel holds what was said before and what arrives, without those whom the player blocks', async () => {
  chat.onReceiveMessage(line(1, 1))
  expect(writers(chat.worldList)).toEqual([1])
  request.mockImplementation(async (route: string) => ({
    l: route === 'c.a' ? [line(2, 1), line(3, 1)] : [],
  }))
  await chat.getProxy('WORLD')
  // Writer 1 came before the load and is gone: the loaded history [2, 3] takes the place of what
  // was shown until then, and 4 is added to it.
  chat.onReceiveMessage(line(4, 1, { time: 60 }))
  expect(writers(chat.worldList)).toEqual([2, 3, 4])
  expect(chat.newestChat.uId).toBe(4)
  block(3)
  expect(writers(chat.worldList)).toEqual([2, 4])
  block()
  // The block on 3 is lifted, so he is back; the words of 4 leave the cached history as well.
  chat.onReceiveMessage(line(0, 2, { forbidChat: 4 }))
  expect(writers(chat.worldList)).toEqual([2, 3])
  chat.onReceiveMessage(line(5, 2, { show: 1 }))
  expect([chat.noticeWorldList, news.at(-1)]).toEqual([[], ['p5', 'NOTICE_W']])
})

test('a guild keeps its news apart, and nobody reads that he himself came', async () => {
  await chat.getProxy('GROUP')
  // News of mtype 21 goes to the second list when it comes from 1, and to none when it comes from
  // 7, who is the player.
  for (const record of [line(1, 4), line(1, 4, { mtype: 21 }), line(7, 4, { mtype: 21 })])
    chat.onReceiveMessage(record)
  expect([writers(chat.groupList), writers(chat.groupNoticeList)]).toEqual([[1], [1]])
})

test('talks with friends come to the front when one writes, and are loaded anew for the next player', async () => {
  cache.set('Friend.getList', { l: [{ uId: 1 }, { uId: 2 }] })
  request.mockImplementation(async (route: string) => ({
    l: route === 'c.f' ? [line(1, 3, { time: 9 }), line(2, 3, { time: 8 }), line(9, 3)] : [],
  }))
  // Writer 9 has the latest time, 50, but is no friend and gets no talk; the times 9 and 8 give
  // the order 1, 2.
  expect((await chat.getTalking({ sort: true }))!.map(({ uId }) => uId)).toEqual([1, 2])
  await chat.getProxy('FRIEND', 2)
  chat.onReceiveFriend(line(2, 3, { unread: true }))
  expect([chat.getIndex('2'), chat.hasUnread(), chat.hasUnread(1)]).toEqual([0, true, false])
  await chat.setAsCurrentTalk({ uId: 5, name: 'new' })
  await chat.removeTalk({ uId: 5, name: 'new' })
  expect(chat.getIndex(5)).toBe(-1)
  changePlayer()
  playAs({ uId: 8 })
  cache.set('Friend.getList', { l: [{ uId: 1 }] })
  expect(await chat.getTalking({ sort: true })).toHaveLength(1)
})

test('what was said while the connection was broken is there afterwards', async () => {
  cache.set('Friend.getList', { l: [{ uId: 1 }] })
  const said = (...ids: number[]) =>
    request.mockImplementation(async (route: string) => ({
      l: route === 'c.f' ? [line(1, 3)] : ids.map((uId) => line(uId, 1)),
    }))
  const read = async () => {
    await chat.getProxy('WORLD')
    await chat.getTalking({ sort: true })
    await chat.getProxy('FRIEND', 1)
    return [writers(chat.worldList), writers(chat.friendList)]
  }
  said(2)
  expect(await read()).toEqual([[2], [2]])
  said(2, 3)
  // Resets the cached histories but not the lists already picked out, so the world still reads [2]
  // before the next getProxy.
  put('socket_connected')
  // Until it has been asked for, nothing is missing that was there.
  expect(writers(chat.worldList)).toEqual([2])
  expect(await read()).toEqual([
    [2, 3],
    [2, 3],
  ])
})

test('private words stay in their talk, whichever is shown when they come', async () => {
  cache.set('Friend.getList', { l: [{ uId: 1 }, { uId: 2 }] })
  request.mockImplementation(async (route: string) => ({
    l: route === 'c.f' ? [line(1, 3, { time: 9 }), line(2, 3, { time: 8 })] : [],
  }))
  await chat.getTalking({ sort: true })
  const historyOf = async (friend: number) => {
    await chat.getProxy('FRIEND', friend)
    return chat.friendList
  }
  // Both arrays are held on to, to see where later pushes land: the player's own line to 1 has to
  // go into the first, although 2 is the current talk.
  const [one, two] = [await historyOf(1), await historyOf(2)]
  await chat.setAsCurrentTalk({ uId: 2, name: 'p2' })
  chat.onReceiveFriend(line(7, 3, { fId: 1 }))
  expect([writers(one), writers(two)]).toEqual([[7], []])

  // Nobody looks at the talk that was opened last.
  chat.onReceiveFriend(line(2, 3, { unread: true }))
  expect(chat.hasUnread(2)).toBe(true)
  // Answers as an open panel would, so the next line counts as seen and the one before it becomes
  // read too. Unless it is disposed of, later tests would find a panel open.
  const panel = on('GET_CHAT_PANEL_STATE', () => 'FRIEND')
  chat.onReceiveFriend(line(2, 3, { unread: true }))
  expect(two.map(({ unread }) => unread)).toEqual([false, false])
  // The server would call them unread at the next login.
  expect(request).toHaveBeenLastCalledWith('c.e', { fId: 2 })
  panel.dispose()
})

test('a message keeps its time when the player answers it', async () => {
  cache.set('Friend.getList', { l: [{ uId: 1 }] })
  await chat.getTalking({ sort: true })
  await chat.getProxy('FRIEND', 1)
  chat.onReceiveFriend(line(1, 3, { time: 40 }))
  chat.onReceiveFriend(line(7, 3, { fId: 1, time: 100 }))
  expect(chat.friendList.map(({ time }) => time)).toEqual([40, 100])
})

test('a talk that comes late does not take the place of the one opened after it', async () => {
  const late: (() => void)[] = []
  request.mockImplementation((_route: string, { fId }: { fId: number }) =>
    fId === 1 ? new Promise((done) => late.push(() => done({ l: [line(1, 3)] }))) : { l: [line(2, 3)] },
  )
  // Its request hangs until late[0] is called, and by then the talk with 2 is already open.
  const first = chat.getProxy('FRIEND', 1)
  await chat.getProxy('FRIEND', 2)
  late[0]!()
  await first
  expect(writers(chat.friendList)).toEqual([2])
})

test('whoever leaves a guild reads no more of it, and the next one from its beginning', async () => {
  request.mockResolvedValueOnce({ l: [line(1, 4)] }).mockResolvedValueOnce({ l: [line(2, 4)] })
  await chat.getProxy('GROUP')
  put('ON_ENTER_GROUP_CHANNEL')
  expect(writers(chat.groupList)).toEqual([1])
  put('ON_ENTER_GROUP_CHANNEL', { guildId: 3 })
  expect(writers(chat.groupList)).toEqual([])
  await chat.getProxy('GROUP')
  expect(writers(chat.groupList)).toEqual([2])
})

test('what cannot be written down is not sent, and an answer begins the wait', async () => {
  // Half of a surrogate pair makes encodeURIComponent throw, so a tooltip is shown and no request
  // goes out.
  expect(await chat.send('\ud800', 'WORLD')).toBeUndefined()
  expect([told.mock.calls, request.mock.calls]).toEqual([[['不能发送非法字符']], []])
  await chat.send('你好', 'WORLD')
  expect(request).toHaveBeenCalledWith('c.c', { msg: '%E4%BD%A0%E5%A5%BD', encode: 1 })
  expect(chat.nextChatTime).toBe(105)
  // A false answer is no reply: at 200 a new wait would end at 205, but the 105 from before stays.
  request.mockResolvedValue(false)
  testClock.set(200)
  await chat.send('你好', 'WORLD')
  expect(chat.nextChatTime).toBe(105)
})

test('system messages fill their templates, and names stay names', () => {
  setTable('item', { 1: { id: 1, name: '剑', quality: 4 }, 2: { id: 2, name: '衣', quality: 6 } })
  setTable('system_info', {
    1: { id: 1, desc: '{name}{name} {reward}', show: 0 },
    2: { id: 2, desc: '{sv}|{kill}|{identity}|{color}', show: 0 },
  })
  const text = (message: object) =>
    formatSystemMessage(message)
      .map((run) => run.text)
      .join('')
  expect(text({ mtype: 9 })).toBe('未知类型的消息9')
  // The name holds a tag and a placeholder, and both stay text. The second {name} finds its value
  // used up. The quality comes from the third part here, so 衣 with 4 stands before 剑 with 1.
  const goods = formatSystemMessage({ mtype: 1, params: { name: '<b>{reward}', reward: '剑,2,1;衣,5,4' } })
  expect(goods.map((run) => run.text).join('')).toBe('<b>{reward}{name} 衣x5，剑x2')
  expect(goods[1]!.style?.textColor).toBe(getQualityColor(4))
  const awd = [1, 2].map((propId) => ({ propId, num: 3 }))
  const params2 = { reward: { awd, buffAwards: [{ propId: 1, num: 2 }] } }
  expect(text({ m_type: 1, params2 })).toBe('{name}{name} 衣x3, 剑x3(双倍掉落+2)')
  // With sv 0 the personal text is taken, -5 gets no plus, and identity 9 lies beyond the list and
  // becomes empty.
  const values = { params: { sv: 0, quality: 4 }, params2: { kill: { propId: 1, num: -5 }, identity: 9 } }
  expect(text({ mtype: 2, ...values })).toBe(`个人|剑-5||${getQualityColor(4)}`)
})
