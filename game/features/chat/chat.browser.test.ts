/*
 * Plays the chat panel in a browser: taps, drags and typed text on one side, prepared server
 * answers and pushed messages on the other. `open` brings up a fresh panel as a given player,
 * `write` types and sends, `shown` reads the messages of a list and `sent` the calls that carried
 * words out. Several tests hold an answer back and release it later, to see that a late one does
 * not spoil what the player has chosen meanwhile.
 */
import { expect, test, vi } from 'vitest'
import type { ArrayCollection } from '../../../engine/data/arrayCollection'
import { cache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { tooltip, tooltipTR } from '../../../framework/ui/tooltip'
import type { List } from '../../../framework/ui/widgets/lists'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { getUserField } from '../../core/player/userField'
import { screens } from '../../core/session/screens'
import { playAs } from '../../core/testing'
import { serverNow, setServerTime } from '../../core/time/serverClock'
import { ChatProxy } from '../../models/chat/chatProxy'
import type { ChatRecord } from '../../models/chat/chatRecord'
import { openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import { ChatPanel } from './chatPanel'
import type { MessageRow } from './messageRow'

/**
 * Emptied in place and never replaced, since the mocks below keep writing into this very array.
 * What comes through tooltipTR is the bare key, such as `chat@inputPlease`, not the translated
 * text.
 */
const tips: string[] = []
vi.mock('../../../framework/ui/tooltip', { spy: true })
const tell = (text: string) => void tips.push(text)
vi.mocked(tooltip).mockImplementation(tell)
vi.mocked(tooltipTR).mockImplementation(tell)

const OWN = 7
const feature = testFeature(null, ['chat'], ['system_info', 'item', 'open_level'])
const { answers, told, pass } = feature
/**
 * The text defaults to the speaker's id, so a list that shows `['2']` holds one line by player 2.
 */
const line = (uId: number, more: Partial<ChatRecord> = {}): ChatRecord => ({
  type: 1,
  uId,
  name: `侠士${uId}`,
  msg: `${uId}`,
  time: 100,
  sex: 1,
  lv: 9,
  ...more,
})

/**
 * Answers that the panel needs while it opens have to be set before this is called.
 */
async function open(channel: Parameters<typeof ChatPanel.show>[0], player: object = {}): Promise<ChatPanel> {
  cache.reset()
  playAs({ uId: OWN, sId: 1, lv: 60, guildId: 0, moduleOff: '', ...player })
  setServerTime(1000)
  tips.length = 0
  // No channel is then missing because of a feature that is still locked.
  vi.spyOn(FunUnlockManager.i, 'isOpen').mockReturnValue(true)
  // `??=` leaves alone what a test has already answered and gives the other routes an empty list.
  for (const route of ['c.a', 'c.j', 'c.i', 'f.a', 'f.c', 'uem.c', 'c.f', 'c.e'])
    answers[route] ??= () => ({ l: [] })
  screens.tooltip = (text) => void tips.push(text)
  void ChatPanel.show(channel)
  await pass(600)
  return openBoxes().find((box): box is ChatPanel => box instanceof ChatPanel)!
}

const shown = (list: List) =>
  ((list.dataProvider as ArrayCollection).source as ChatRecord[]).map(({ msg }) => msg)
/**
 * Matches the routes c.c, c.d and c.h; the blank after the letter marks the end of the route.
 */
const sent = () => told.filter((call) => /^c\.[cdh] /.test(call))

async function write(panel: ChatPanel, text: string): Promise<void> {
  panel.lbl_chat.text = text
  tapOn(panel.btn_yes)
  await pass(200)
}

test('private words go to the friend whose tab was tapped last, however late the other history comes', async () => {
  answers['f.a'] = () => ({ l: [{ uId: 1 }, { uId: 2 }] })
  answers['c.f'] = () => ({ l: [line(1, { time: 9 }), line(2, { time: 8 })] })
  // The history of friend 1 is held back here until the talk with friend 2 is already open.
  const late: (() => void)[] = []
  answers['c.e'] = ({ fId }) =>
    fId === 2 ? { l: [line(2)] } : new Promise((done) => late.push(() => done({ l: [line(1)] })))
  answers['c.d'] = () => ({})
  const panel = await open('FRIEND')
  panel.tab_2.selectedIndex = 1
  await panel.talkTo(line(2))
  await pass(300)
  for (const answer of late) answer()
  await pass(300)
  expect(shown(panel.list5)).toEqual(['2'])
  await write(panel, '密')
  expect(sent()).toEqual([expect.stringContaining('"fId":2')])
  // The answer to the sending was empty; the player's own words enter the list when they are
  // received, filed under friend 2 by `fId`.
  ChatProxy.INSTANCE.onReceiveFriend(line(OWN, { fId: 2, msg: '密' }))
  await pass(300)
  expect(shown(panel.list5)).toEqual(['2', '密'])
})

test('when a friend is lost in the middle of a talk, the name above it is that of whoever gets the next words', async () => {
  answers['f.a'] = () => ({ l: [{ uId: 1 }, { uId: 2 }] })
  answers['c.f'] = () => ({ l: [line(1, { time: 9 }), line(2, { time: 8 })] })
  // Friend 1 has a history at once, while that of friend 2 stays open until this is called and
  // then fails with `s: 1`.
  let refuse = () => {}
  answers['c.e'] = ({ fId }) =>
    fId === 1 ? { l: [line(1)] } : new Promise((done) => (refuse = () => done({ s: 1 })))
  const panel = await open('FRIEND')
  expect(shown(panel.list5)).toEqual(['1'])
  // Friend 1 disappears from the cached friends, and the message event makes the panel read its
  // talks anew.
  cache.set('Friend.getList', { l: [{ uId: 2 }] })
  put('CHAT_MSG_IN', 'FRIEND')
  await pass(300)
  const named = ((panel.tab_2.dataProvider as ArrayCollection).source as ChatRecord[]).map(({ uId }) => uId)
  // Checked while the history is still on its way: tab and addressee have to agree before it
  // comes.
  expect([named, panel.tab_2.selectedIndex, panel.addressee.friend]).toEqual([[2], 0, 2])
  refuse()
  await pass(300)
  // After the refusal the words of friend 1 must not remain under the name of friend 2.
  expect(shown(panel.list5)).toEqual([])
})

test('what was refused stays in the line, and after a message the next one has to wait', async () => {
  const panel = await open('WORLD')
  await write(panel, '   ')
  await write(panel, 'a<b')
  // 151 characters draw the tip about the limit; like the two inputs before it, this one sends
  // nothing.
  await write(panel, '长'.repeat(151))
  // `splice(0)` reads the tips and empties them in one go.
  expect([tips.splice(0), sent()]).toEqual([
    ['chat@inputPlease', 'common@inputError', 'chat@beyondTheChatsLimit'],
    [],
  ])
  await write(panel, '你好')
  // The call went out but nobody answers c.c yet, so the text is still in the line for another
  // try.
  expect([sent().length, panel.lbl_chat.text]).toEqual([1, '你好'])
  answers['c.c'] = () => ({})
  await write(panel, '你好')
  expect([sent().length, panel.lbl_chat.text]).toEqual([2, ''])
  tips.length = 0
  // The first success starts the waiting time: the number of calls stays at 2.
  await write(panel, '又')
  expect([tips, sent().length]).toEqual([['main@sendSlowlyPlease'], 2])
})

test('without a guild its channel stays closed, and whoever loses his reads on in the world', async () => {
  const panel = await open('GROUP')
  expect(panel.addressee.channel).toBe('WORLD')
  // This spot is the guild's tab, as the second tap shows, which gets in once there is a guild.
  feature.finger.tap(375, 1280)
  await pass(200)
  expect([tips, panel.addressee.channel, panel.tab.selectedIndex]).toEqual([['chat@noGuildYet'], 'WORLD', 0])
  Object.assign(getUserField(), { guildId: 3 })
  feature.finger.tap(375, 1280)
  await pass(200)
  expect([panel.addressee.channel, panel.lbl_title.text]).toEqual(['GROUP', '帮会频道'])
  Object.assign(getUserField(), { guildId: 0 })
  // With an object the event reports a change in the guild; by now the field holds 0, so the panel
  // falls back to the world.
  put('ON_ENTER_GROUP_CHANNEL', { guildId: 3 })
  await pass(200)
  expect([panel.addressee.channel, panel.lbl_title.text]).toEqual(['WORLD', '世界频道'])
})

test('a tap on a head offers what can be done with that player, and a line is reported once', async () => {
  answers['c.a'] = () => ({ l: [line(1), line(2, { sId: 5 })] })
  answers['f.a'] = () => ({ l: [{ uId: 1 }] })
  const panel = await open('WORLD')
  const { detail } = panel
  // Rows that are not in use can still be children of the list, hence the look at `visible`.
  const rowOf = (uId: number) =>
    (panel.list2.children as unknown as MessageRow[]).find((row) => row.visible && row.data.uId === uId)!
  const offered = async (uId: number) => {
    tapOn(rowOf(uId).head)
    await pass(100)
    const names = ['look', 'chat', 'add', 'delete', 'add_blacklist', 'report'] as const
    return names.filter((name) => detail[`btn_${name}`].visible)
  }
  // Player 2 has sId 5 and the player himself sId 1: neither a talk nor a friendship is offered.
  expect(await offered(2)).toEqual(['look', 'report'])
  expect(await offered(1)).toEqual(['look', 'chat', 'delete', 'add_blacklist', 'report'])
  tapOn(detail.btn_report)
  await pass(100)
  // It did not arrive.
  expect([detail.visible, tips]).toEqual([false, []])
  // Only now does a report get an answer, and with it come the tip and, at the next opening, the
  // disabled button.
  answers['cm.c'] = () => ({})
  await offered(1)
  tapOn(detail.btn_report)
  await pass(100)
  expect(tips).toEqual(['chat@reportTip'])
  await offered(1)
  expect(detail.btn_report.enabled).toBe(false)
})

test('the tabs answer while a menu about somebody is open, and close it', async () => {
  answers['f.a'] = () => ({ l: [{ uId: 1 }, { uId: 2 }] })
  // The later time puts friend 1 first, so the friends' channel opens with him and the second tab
  // is friend 2.
  answers['c.f'] = () => ({ l: [line(1, { time: 9 }), line(2, { time: 8 })] })
  answers['c.a'] = () => ({ l: [line(1)] })
  answers['c.e'] = ({ fId }) => ({ l: [line(fId)] })
  const panel = await open('WORLD')
  const tapHead = async (list: List) => {
    tapOn((list.children as unknown as MessageRow[]).find((row) => row.visible && row.data)!.head)
    await pass(100)
  }
  const tap = async (x: number, y: number) => {
    feature.finger.tap(x, y)
    await pass(300)
    return [panel.detail.visible, panel.addressee]
  }
  await tapHead(panel.list2)
  expect(await tap(550, 1280)).toEqual([false, { channel: 'FRIEND', friend: 1 }])
  await tapHead(panel.list5)
  expect(await tap(260, 125)).toEqual([false, { channel: 'FRIEND', friend: 2 }])
})

test('words of others show as they were typed, and the newest stay in view until the player scrolls up', async () => {
  const panel = await open('WORLD')
  const chat = ChatProxy.INSTANCE
  // Between 1 and 30 repeats, 8 for the first message and 1 for the thirtieth, so that the rows
  // differ in height and the end cannot be guessed from their number.
  for (let n = 1; n <= 30; n++)
    chat.onReceiveMessage(line(n, { msg: '很长的话。'.repeat(1 + ((n * 7) % 30)) }))
  // Name and text look like markup, a translation key and placeholders, and each must come out
  // letter by letter.
  chat.onReceiveMessage(line(31, { name: '{name}main@lv', msg: '<b>main@lv</b> {0}', time: serverNow() }))
  await pass(500)
  const { list2 } = panel
  // The farthest scroll position; 0 when the content is shorter than the list.
  const end = () => Math.max(0, list2.contentHeight - list2.height)
  expect(list2.scrollV).toBe(end())
  const row = (list2.children as unknown as MessageRow[]).find(
    (each) => each.visible && each.data.uId === 31,
  )!
  expect([row.lbl_name.text, row.lbl_text.text]).toEqual(['{name}main@lv', '<b>main@lv</b> {0}'])
  // Pulling the finger down by 300 moves the content down, away from the newest message.
  feature.finger.drag(300, 500, 300, 800).frames(10).up(300, 800).frames(5)
  const { scrollV } = list2
  expect(scrollV).toBeLessThan(end())
  chat.onReceiveMessage(line(32))
  await pass(300)
  expect(list2.scrollV).toBe(scrollV)
  // Blocking the speaker takes away lines that are already on show.
  cache.set('Friend.getBlackList', { l: [{ uId: 31 }] })
  await pass(300)
  expect(shown(list2)).not.toContain('<b>main@lv</b> {0}')
})
