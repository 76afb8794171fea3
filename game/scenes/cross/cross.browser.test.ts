/*
 * Plays visits to scenes for several servers from the entrance to the way out. The delegates
 * answer from variables that are set anew before each test and read only when asked, so a test
 * changes `found` or `isOpen` first and enters afterwards. What is checked is the panel on screen,
 * the events put on the way and the tips shown.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { on, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { HurtRankView } from '../../battle/overlays/hurtRankView'
import { FightPanel } from '../../battle/panel/fightPanel'
import { playFights, snapshot, TestPlace, testPlayer } from '../../battle/panel/testing'
import { HurtRankKind } from '../../battle/results/hurtRanks'
import { funOpen } from '../../core/gates/funOpen'
import { setServerTime } from '../../core/time/serverClock'
import { type FightSnapshot, FightType } from '../../shared/fight'
import { heroLandDelegate, yumenPassDelegate } from '../../world/delegates/crossSceneDelegates'
import { setLeaveLock } from '../../world/router/leaveLocks'
import { type CrossPanel, visit } from './crossPanel'
import { HeroLandPanel, YumenPassPanel } from './index'

const { tips } = playFights(
  () => ({ lv: 70, sId: 2, mainTask: { id: 60, do: 0 }, pvpSets: { crossAtkRange: 1 } as any }),
  ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'],
)

/**
 * Scores fall as ranks rise, from 3999 for the first to 3996 for the fourth; only the own rank
 * differs between calls.
 */
const ranks = (rank: number) => ({
  l: [1, 2, 3, 4].map((each) => ({ id: each, name: `帮${each}`, sId: 12, score: 4000 - each, rank: each })),
  self: { id: 9, name: '我帮', sId: 2, score: 5, rank },
})
let isOpen = true
let found: FightSnapshot | null
beforeEach(() => {
  isOpen = true
  found = { ...snapshot(), ps: [5, 6, 7, 8].map((id) => testPlayer(id)), rankList: ranks(4) as any }
  vi.spyOn(funOpen, 'isOpen').mockImplementation(() => isOpen)
  // The delegates are shared objects and are changed in place. Their answers look up `found` at
  // the call, so setting it to null inside a test still works.
  for (const scene of [heroLandDelegate, yumenPassDelegate]) {
    scene.reconnect = async () => found
    scene.leave = async () => {}
  }
})
// The lock outlives a panel, and one left over would hold the player of the next test.
afterEach(() => setLeaveLock(0))

/**
 * Panels of derived classes are found under this name too.
 */
const opened = () => UI.getUIComponent('FightPanel') as unknown as CrossPanel | undefined

test('who has hurt the boss most shows at once, and goes on to the result', async () => {
  const entered = vi.fn()
  await HeroLandPanel.enter(2, 3, undefined, undefined, entered)
  const panel = opened()!
  expect([heroLandDelegate.groupId, entered.mock.calls.length, panel.getPos(9)]).toEqual([
    3,
    1,
    { x: 465, y: 526 },
  ])
  expect([panel.cop_top?.lbl_num1?.text, panel.cop_top?.lbl_num2?.text]).toEqual(['1', '4'])
  // What fighters say is read in front of the ranking.
  const { children, grp_plotContainer } = panel
  const ranking = children.find((part: any) => part.children?.[0] instanceof HurtRankView)!
  // The ranking is inserted at the index the words had, which pushes them up by exactly one.
  expect(children.indexOf(grp_plotContainer!) - children.indexOf(ranking)).toBe(1)
  // A push replaces the list that is kept, and `getRankList` adds the kind to a copy of it.
  put('fight_info_change', { rankList: ranks(2) })
  expect(panel.getRankList()).toMatchObject({ type: HurtRankKind.guild, self: { rank: 2 } })
})

test('an event that is over takes its players home, from a fight as soon as that lets go of them', async () => {
  const left = vi.fn()
  const listener = on('exit_wb_fight', left)
  // Held until 1003 on the server's clock: the panel tells the end once and then tries again every
  // 1000 ms. At 1004 the next try gets through, and the tip is not repeated.
  setLeaveLock(1003)
  isOpen = false
  await YumenPassPanel.enter(2, 1)
  await vi.advanceTimersByTimeAsync(1500)
  expect([tips, left.mock.calls.length]).toEqual([['活动已结束'], 0])
  setServerTime(1004)
  await vi.advanceTimersByTimeAsync(1500)
  expect([tips.length, left.mock.calls.length]).toEqual([1, 1])
  listener.dispose()
})

test('where nobody lets the player in he sees the map of the world', async () => {
  // Without a snapshot `visit` jumps away before it builds a panel, so none is found afterwards.
  found = null
  const went: unknown[] = []
  const listener = on('goto_module', (module) => void went.push(module))
  await YumenPassPanel.enter(2, 1)
  expect([opened(), went]).toEqual([undefined, ['world']])
  listener.dispose()
})

test('who loses the connection on the way is let in once it is back', async () => {
  const place = new TestPlace(FightType.visitCapital)
  // The first request never settles, as when the connection breaks under it; only a second one can
  // end the visit.
  const ask = vi.spyOn(place, 'reconnect').mockReturnValueOnce(new Promise(() => {}))
  ask.mockResolvedValue(snapshot())
  const way = visit(FightPanel, place, {})
  // The listener for the connection is set up before the first request goes out, so once that is
  // seen the event cannot come too early.
  await vi.waitFor(() => expect(ask).toHaveBeenCalled())
  put('socket_connected')
  await way
  expect([opened()?._fightType, ask.mock.calls.length]).toEqual([FightType.visitCapital, 2])
})
