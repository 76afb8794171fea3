/*
 * Checks that a duel shows a single result and frees the arena, however skip, surrender, lost
 * connection and the scene's own end cross each other. The panel is opened directly from a
 * snapshot, and the delegate's requests are replaced by spies, so each test decides when and how
 * the server answers. `wait` moves the clock and lets promises settle, and `free` counts the
 * unlock events. The last tests cover the inspire button and the signed texts.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { TouchEvent } from '../../../../engine/display/touch'
import { resources } from '../../../../engine/resource/resourceManager'
import type { Group } from '../../../../engine/ui/group'
import { cache } from '../../../../framework/data/cache'
import { getLocale } from '../../../../framework/data/locale'
import { on } from '../../../../framework/runtime/events'
import { JSONParseClass } from '../../../../framework/ui/skins/jsonParseClass'
import { UI } from '../../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../../framework/ui/uiComponent'
import { InspireButton } from '../../../battle/overlays/inspireButton'
import { pass, playFights } from '../../../battle/panel/testing'
import { screens } from '../../../core/session/screens'
import { setTable } from '../../../core/testing'
import { FightHeadType, type FightSnapshot } from '../../../shared/fight'
import { cheer } from '../../../shared/fightPrices'
import { CommonBuyCountPanel } from '../../../ui/shop/commonBuyCountPanel'
import { arenaDelegate } from './arenaDelegate'
import { ArenaFightPanel } from './arenaFightPanel'
import { ArenaResultBox, changeText } from './arenaResultBox'

playFights(() => ({ lv: 20, fp: 900 }), ['setTimeout', 'clearTimeout'])

setTable('cheer', cheer)

const tInfo = { score: 990, rank: 7, sChange: 0, rChange: 0 }
/**
 * Having `addScore` makes this a full result, which `ArenaFightPanel` shows as soon as it arrives
 * as an answer.
 */
const won = { addScore: 12, awards: [{ propId: 106, num: 30 }], tInfo }
const snapshot = (): FightSnapshot => ({
  ps: [{ id: 5, uId: 5, type: FightHeadType.Player, hp: 100, maxHp: 100, lv: 20 }],
  ms: [{ id: 1, uId: 8, name: '柳拂衣', type: FightHeadType.Copy, hp: 100, maxHp: 100, lv: 20 }],
})
let free = 0
on('unlock_arena_fight', () => void free++)

beforeAll(async () => {
  await getLocale().init('arena')
  JSONParseClass.setData(await resources.load('theme_arena_json'))
})
// The answer for `leave` carries no `addScore`, so a surrender alone brings up no result box. The
// counter goes back to 0, since panels closed after the previous test have raised it.
beforeEach(() => {
  cache.set('NewArena.getInfo', { num: 2, rank: 9, score: 1000 })
  screens.confirm = async () => 'yes'
  for (const request of ['leave', 'selectTarget'] as const)
    vi.spyOn(arenaDelegate, request).mockResolvedValue({ cd: 0 })
  free = 0
})
afterEach(() => UI.clearBox())

/**
 * Goes past `show1`, so the noted start keeps its rank of 0 and the result box shows no climb.
 */
const inDuel = () => UI.openBox(new ArenaFightPanel(snapshot())) as ArenaFightPanel
const results = () =>
  UI.getUIComponentAll<UIComponent>(ComponentType.Box).filter((box) => box instanceof ArenaResultBox)

async function wait(ms: number): Promise<void> {
  for (let at = 0; at < ms; at += 100) {
    pass(100)
    // Code that awaits goes on only between timer steps, and a chain of awaits needs several
    // turns. Eight after each 100 ms let answers arrive before the next timers run; `wait(300)`
    // makes three such rounds.
    for (let hand = 0; hand < 8; hand++) await null
  }
}

test('surrender and the last blow cross each other: one result shows', async () => {
  const panel = inDuel()
  panel.onBack(true)
  // Comes before the answer to the question can be handled, because `onBack` returns at once and
  // the confirmation is awaited.
  panel.fightOver(Object.assign({ id: 7 }, won))
  await wait(3000)
  expect(results()).toHaveLength(1)
  UI.remove(ArenaResultBox)
  // Closing the result asks the server to leave first, and the panel goes only after that answer;
  // the arena is then unlocked exactly once.
  await wait(200)
  expect(panel.isEnter).toBe(false)
  expect(free).toBe(1)
})

test('a skipped duel shows its result, however often it is asked for', async () => {
  const skip = vi.spyOn(arenaDelegate, 'skip').mockResolvedValue(won)
  const panel = inDuel()
  // The first tap sets `isEnding` before anything is awaited, so the other two are turned away.
  for (let n = 0; n < 3; n++) panel.btn_skip!.dispatch(TouchEvent.TAP)
  await wait(300)
  expect(skip).toHaveBeenCalledTimes(1)
  expect(results()).toHaveLength(1)
})

test('the result of a skipped duel shows also when a lost connection has ended its scene', async () => {
  let answer = (_: typeof won) => {}
  // A promise runs its executor at once, so `answer` is already the real `resolve` when the test
  // calls it further down.
  const asked = new Promise<typeof won>((resolve) => {
    answer = resolve
  })
  vi.spyOn(arenaDelegate, 'skip').mockReturnValue(asked)
  const panel = inDuel()
  panel.btn_skip!.dispatch(TouchEvent.TAP)
  // The panel goes while the request is still open, so the result has to come from the answer
  // alone.
  UI.remove(panel)
  answer(won)
  await wait(300)
  expect(results()).toHaveLength(1)
})

test('skipped when it had ended, the duel waits for what the scene tells', async () => {
  // State 1 without a score means that the duel was already over. The panel must then stay and be
  // ready for the result that the scene brings.
  vi.spyOn(arenaDelegate, 'skip').mockResolvedValue({ state: 1 })
  const panel = inDuel()
  panel.btn_skip!.dispatch(TouchEvent.TAP)
  await wait(300)
  expect(panel.isEnter).toBe(true)
  // The result is copied into a new object, so `won` stays unchanged for the other tests.
  panel.fightOver(Object.assign({ id: 7 }, won))
  await wait(1500)
  expect(results()).toHaveLength(1)
})

test('courage is for sale though there is no boss', () => {
  // The spy stands in for the real purchase panel, so the test sees only whether the offer was
  // made.
  const offer = vi.spyOn(CommonBuyCountPanel, 'show').mockReturnValue(undefined as never)
  const drum = inDuel()
    .children.flatMap((part) => (part as Group).children ?? [])
    .find((part) => part instanceof InspireButton)
  drum!.dispatch(TouchEvent.TAP)
  expect(offer).toHaveBeenCalledOnce()
})

// The last case pairs a loss of points with a victory: the sign follows the number, and the
// outcome counts only at 0.
test.each([
  [0, true, '+0'],
  [0, false, '-0'],
  [3, false, '+3'],
  [-3, true, '-3'],
])('a change of %i is told with its sign', (change, hasWon, text) => {
  expect(changeText(change, hasWon)).toBe(text)
})
