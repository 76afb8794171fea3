/*
 * Opens the card for a tapped player against scripted server answers and checks which buttons it
 * offers, what they send and where it lies. The answers for friends, enemies and blocked players
 * decide who somebody is, and they are loaded before a card opens. Tests therefore let time pass
 * after each step, and empty the cache where the lists have to be asked for again.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { DisplayContainer } from '../../../engine/display/displayContainer'
import { cache } from '../../../framework/data/cache'
import { display } from '../../../framework/runtime/display'
import { tooltip, tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { OpenModule } from '../../core/openers/openModule'
import { screens } from '../../core/session/screens'
import { playAs } from '../../core/testing'
import { openBoxes, tapOn, testFeature } from '../featureTest'
import { CommonLookBox, type LookedAt } from './lookBox'

const tips: string[] = []
vi.mock('../../../framework/ui/tooltip', { spy: true })
const tell = (text: string) => void tips.push(text)
vi.mocked(tooltip).mockImplementation(tell)
// Messages are collected in tips instead of being shown, whichever of the tooltip functions they
// come through.
vi.mocked(tooltipTR).mockImplementation(tell)

const [OWN, FRIEND, STRANGER, BLOCKED] = [7, 1, 2, 3]
const feature = testFeature(null, [], ['open_level'])
const { answers, told, pass } = feature
let anchor: DisplayContainer

beforeEach(() => {
  // Lists cached by an earlier test would otherwise be used in place of the answers set below.
  cache.reset()
  playAs({ uId: OWN, sId: 1, lv: 60 })
  screens.tooltip = (text) => void tips.push(text)
  tips.length = 0
  vi.spyOn(FunUnlockManager.i, 'isOpen').mockReturnValue(true)
  answers['f.a'] = () => ({ l: [{ uId: FRIEND }] })
  answers['uem.c'] = () => ({ l: [] })
  answers['f.c'] = () => ({ l: [{ uId: BLOCKED }] })
  // A card opens only if its anchor is still on the stage once the lists have come.
  anchor = display.stage.addChild(new DisplayContainer())
})
afterEach(() => display.stage.removeChild(anchor))

const cards = () => openBoxes().filter((box): box is CommonLookBox => box instanceof CommonLookBox)

async function open(player: LookedAt, mode = 'look'): Promise<CommonLookBox> {
  // No second card opens while one is there, so the former has to go first.
  UI.remove(CommonLookBox)
  await pass(300)
  void CommonLookBox.show(player, mode, anchor)
  await pass(300)
  return cards()[0]!
}

/**
 * The order here is also the order of the names in the expected texts below.
 */
const names = 'look chat add delete add_blacklist delete_blacklist fight add_enmety delete_enmety report'
const offered = async (player: LookedAt, mode?: string) => {
  const card = await open(player, mode)
  return names
    .split(' ')
    .filter((name) => card.getView(`btn_${name}`).visible)
    .join(' ')
}

// The player is on server 1, and a missing sId counts as the same server. With sId 5 a stranger
// can only be looked at, and a friend also talked to, but neither added, deleted nor blocked.
test.each<[string, LookedAt, string]>([
  ['look', { uId: FRIEND, sId: 1 }, 'look chat delete add_blacklist'],
  ['look', { uId: STRANGER }, 'look add add_blacklist'],
  ['look', { uId: STRANGER, sId: 5 }, 'look'],
  ['look', { uId: FRIEND, sId: 5 }, 'look chat'],
  ['look', { uId: BLOCKED }, 'look add delete_blacklist'],
  ['friend', { uId: FRIEND }, 'look chat delete add_blacklist'],
  ['enemy', { uId: STRANGER }, 'look add add_blacklist'],
  ['req', { uId: FRIEND }, 'look chat add_blacklist'],
  ['blacklist', { uId: BLOCKED }, 'look delete_blacklist'],
])('in mode %s, %o is offered: %s', async (mode, player, buttons) => {
  expect(await offered(player, mode)).toBe(buttons)
})

test('a card stays until what it was asked for is done, and nothing is told that was not', async () => {
  const card = await open({ uId: STRANGER })
  tapOn(card.btn_add)
  await pass(300)
  // Nothing answers f.e yet, so the request gets no proper reply: the card stays and no success is
  // told.
  expect([cards().length, tips]).toEqual([1, []])
  answers['f.e'] = () => ({})
  tapOn(card.btn_add)
  await pass(300)
  expect([cards().length, tips, told.at(-1)]).toEqual([0, ['main@friendReq'], 'f.e {"fId":2}'])
  tips.length = 0
  // Both are refused before a request is made, so the messages are there right after the tap.
  for (const uId of [BLOCKED, OWN]) tapOn((await open({ uId })).btn_add)
  expect(tips).toEqual(['main@inBlack', 'main@CanNotSelf'])
})

test('friends are talked to in the chat', async () => {
  answers['c.f'] = () => ({ l: [] })
  // Only the call is recorded; no chat is opened. The card goes first, and the chat follows once
  // the friend is set as the current talk.
  const opened = vi.spyOn(OpenModule, 'openChat').mockResolvedValue(undefined as never)
  tapOn((await open({ uId: FRIEND, name: '沈青' })).btn_chat)
  await pass(300)
  expect([opened.mock.calls, cards().length]).toEqual([[['FRIEND']], 0])
})

test('one card opens at a time, and none when its head has gone or the lists did not come', async () => {
  const late: (() => void)[] = []
  // Holds the list of friends back, so that both calls are still waiting when the answers are let
  // go. The first then opens its card and the second finds it there.
  answers['f.a'] = () => new Promise((done) => late.push(() => done({ l: [] })))
  for (const uId of [STRANGER, FRIEND]) void CommonLookBox.show({ uId }, 'look', anchor)
  await pass(100)
  for (const answer of late) answer()
  await pass(300)
  expect(cards().length).toBe(1)
  // With the lists still cached, the next call would not wait and the anchor could not leave in
  // the meantime.
  cache.reset()
  late.length = 0
  UI.remove(CommonLookBox)
  await pass(300)
  void CommonLookBox.show({ uId: STRANGER }, 'look', anchor)
  await pass(100)
  display.stage.removeChild(anchor)
  for (const answer of late) answer()
  await pass(300)
  expect(cards().length).toBe(0)
  // The anchor is back, so the missing blacklist alone keeps the card away.
  display.stage.addChild(anchor)
  delete answers['f.c']
  // Only this list is forgotten. The friends stay cached, so their answer, which is still held
  // back, is not needed.
  cache.reset('Friend.getBlackList')
  void CommonLookBox.show({ uId: STRANGER }, 'look', anchor)
  await pass(300)
  expect(cards().length).toBe(0)
})

test('a card at the edge of the screen stays on it, but for those of strangers in lists', async () => {
  Object.assign(anchor, { x: 700, y: 1300 })
  const { detail } = await open({ uId: FRIEND })
  // The card needs 400 by 600 and lies 60 beside its point. On a stage 750 wide, x is cut from 700
  // to 350 and becomes 410; y is cut to stageH - 600 and becomes stageH - 540.
  expect([detail.x, detail.y]).toEqual([410, display.stageH - 540])
  const stranger = (await open({ uId: STRANGER }, 'req')).detail
  // In mode req nothing is cut: 700 + 60 and 1300 + 60.
  expect([stranger.x, stranger.y]).toEqual([760, 1360])
})
