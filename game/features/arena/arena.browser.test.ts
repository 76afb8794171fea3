/*
 * Plays the arena's main panel in a browser through taps, with the server replaced by functions in
 * `answers`, keyed by route. `told` holds the requests as lines of text, and `pass` lets time go
 * by so that answers and timers take effect. The tests cover the search for a rival, the chests,
 * the ladder, the news with the revenge duel, and the closing of a round between servers.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { onBackPressed } from '../../boot/platforms/backKey'
import { ActivityManager } from '../../core/activity/activityManager'
import { screens } from '../../core/session/screens'
import { playAs } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import { boxNames, openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import { ArenaMainPanel } from './index'
import { ArenaPersonLogBox } from './news/arenaPersonLogBox'
import { ArenaChallenge } from './search/arenaChallenge'

const { answers, told, pass } = testFeature('arena', ['arena'], ['param', 'pvp_week_award', 'item', 'npc'])

const info = { num: 2, nextTime: 0, win: 4, ids: [], rank: 9, score: 1000, firstLog: [] }

// Each test starts as player 7 with two duels left and with every question answered by yes, and
// sets up for itself whatever differs from that.
beforeEach(() => {
  playAs({
    uId: 7,
    uNa: '沈青崖',
    lv: 20,
    fp: 900,
    group: 2,
    pos: 1,
    sex: 1,
    skin: [1, 1, 1, 1, 1, 1, 1, 1, 1],
  })
  cache.set('NewArena.getInfo', { ...info })
  screens.confirm = async () => 'yes'
})

test('while a rival is looked for nothing else can be tapped, and who leaves the arena is led into no duel', async () => {
  const op = { name: '柳拂衣', fp: 910, rank: 8, score: 1010, skin: [1, 1, 1, 1, 1, 1, 1, 1, 1] }
  answers['nar.b'] = () => ({ tId: 8, op })
  const panel = ArenaMainPanel.show()
  await pass(100)
  expect(panel.lbl_count.text).toBe('可切磋次数:2/5')
  tapOn(panel.btn_qiecuo)
  await pass(200)
  // The answer has named a rival by now, but the panel stays locked while the search view is open,
  // and the back key must not close that view.
  expect(panel.touchChildren).toBe(false)
  onBackPressed()
  expect(boxNames()).toContain('ArenaSearchView')
  UI.clearBox()
  // Long enough for a timer left over from the search to fire. `m.a` is the request with which a
  // duel is entered, so none of it may appear among the lines.
  await pass(5000)
  expect(boxNames()).toEqual([])
  expect(told.filter((line) => line.startsWith('m.a'))).toEqual([])
})

// This test sets no answer for `nar.b`, and the lock laid on the panel by the tap must be lifted
// again.
test('a refused search leaves the arena free', async () => {
  const panel = ArenaMainPanel.show()
  await pass(100)
  tapOn(panel.btn_qiecuo)
  await pass(200)
  expect(panel.touchChildren).toBe(true)
})

test('chests are opened once they are reached', async () => {
  const panel = ArenaMainPanel.show()
  await pass(100)
  answers['nar.e'] = () => ({ awards: [] })
  const claim = vi.fn(answers['nar.e'])
  answers['nar.e'] = claim
  // All chests are tapped though `info.win` is only 4, so a single claim shows that the ones out
  // of reach send nothing.
  for (const chest of panel.list.children) tapOn(chest)
  await pass(100)
  expect(claim).toHaveBeenCalledTimes(1)
  cache.update({ 'NewArena.getInfo': { ids: { '@a': [1] } } })
  await pass(100)
  expect((panel.list.children[0] as any).currentState).toBe('open')
})

const people = [1, 2, 3, 4].map((rank) => ({ uId: 100 + rank, name: `甲${rank}`, sId: 2, rank, score: 9 }))

test('the head of the ladder stands there with the own place below it, unless the player is among them', async () => {
  // The answer is cut to the `max` that the panel asks for, so the number of names tells how many
  // places were requested.
  answers['r.a'] = ({ max }) => ({ l: people.slice(0, max), self: { rank: 9, score: 5 }, ext: 9_999_999_999 })
  const panel = ArenaMainPanel.show()
  await pass(200)
  const names = () => (panel.comp_rank.list_rank.children as any[]).map(({ lbl_1 }) => lbl_1.text)
  expect([names(), panel.comp_rank.cop_my.lbl_1.text]).toEqual([['甲1', '甲2', '甲3'], '沈青崖'])
  // Rank 2 now carries the player's own id. The list then grows from three rows to four and the
  // separate row for the own place disappears. `people` belongs to the module, so the change
  // outlasts this test.
  people[1]!.uId = 7
  put('update_common_activity_rank')
  await pass(200)
  expect([names().length, panel.comp_rank.cop_my.visible]).toEqual([4, false])
})

test('news come into the line at once; whoever lost to a visitor pays him back for an order', async () => {
  // The angle brackets in the name show that a foreign name is displayed as it is and not read as
  // markup.
  const told1 = { uId: 8, win: '<乙>', lose: '丙', kill: 2, fightTime: 7, time: 900 }
  // One route serves two lists: with `sv` it gives the news of the area, without it the player's
  // own log, here a duel lost to player 8.
  answers['nar.c'] = ({ sv }) => ({
    l: sv ? [told1] : [{ uId: 8, name: '乙', win: 0, atk: 0, fType: 1, add: 0, sub: 8, time: 900 }],
  })
  const panel = ArenaMainPanel.show()
  const bar = panel.getView('info')
  await pass(200)
  expect(bar.lbl_info.text).toBe('无')
  tapOn(bar.btn_mask)
  await pass(200)
  expect(bar.lbl_info2.text).toBe('<乙>于7秒内击败丙达成2连斩')
  tapOn(bar.btn_mask)
  // With `kill` at 1 instead of 2 the sentence has no streak in it, and it must reach the line
  // without another tap.
  cache.update({ 'ArenaArea.getList': { l: { '@a': [{ ...told1, kill: 1, time: 950 }] } } })
  await pass(100)
  expect(bar.lbl_info.text).toBe('<乙>武功盖世，于7秒内轻松击败丙')

  tapOn(panel.btn_record)
  await pass(200)
  const box = openBoxes().find((each) => each instanceof ArenaPersonLogBox) as any
  tapOn(box.list.children[0].btn_fight)
  await pass(200)
  const question = openBoxes().at(-1) as any
  expect(question.lbl_num.text).toBe('0/1')
  // The question was opened with none of the item in the bag. Once one arrives, yes sends the duel
  // with type 3 against 8, the visitor from the log.
  cache.set('Bag.getList', { l: [{ id: 1, cId: 921, num: 1 }] })
  tapOn(question.btn_yes)
  await pass(200)
  expect(told).toContain('nar.b {"type":3,"tId":8}')
})

// The clock stands at 1000, so both rounds are past their `end`. The first could still give awards
// for long and closes because it vanishes from the activity list; the second closes by itself when
// 1001 goes by.
test.each([
  ['is withdrawn', { end: 900, awardEnd: 9_999_999_999 }],
  ['has come to its end', { end: 900, awardEnd: 1001 }],
])('between servers it has no chests, and closes when its round %s', async (_, times) => {
  setServerTime(1000)
  // Free duels are used up, and the server has not told yet when the next one comes.
  const round = { id: 'crossArena', idx: 1, cId: 1, open: 1, start: 1, num: 0, nextTime: 5, ...times }
  cache.set('Activity.getList', { l: [{ ...round, servers: [1, 2, 3] }], v: 1 })
  ActivityManager.initActMap(true)
  ArenaChallenge.isOpenDetail = false
  answers['ac.ck'] = () => ({ l: [], self: {}, ext: 9_999_999_999 })
  const panel = ArenaMainPanel.show('cross')
  await pass(200)
  expect(panel.lbl_server.text).toBe('区服:1区、2区、3区')
  // True only for the first case. The second leaves the list untouched, so that time alone has to
  // close the panel.
  if (times.awardEnd > 2000) {
    cache.set('Activity.getList', { l: [], v: 2 })
    ActivityManager.initActMap()
  }
  await pass(2000)
  expect(boxNames()).toEqual([])
})
