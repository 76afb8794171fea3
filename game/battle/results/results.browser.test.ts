/*
 * Plays whole fights in the browser and checks when result boxes open, hide and close, and what
 * the fight does afterwards. The tests push server messages as events, move time on by hand with
 * pass and tap on real screen positions. Boxes are found by the name they share, so one left open
 * would be found by the next test. What the scene announces on leaving is gathered in a list that
 * is emptied before each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { cache } from '../../../framework/data/cache'
import { on, put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import type { Payment } from '../../core/net/payments'
import { UserInfoService } from '../../core/player/userInfoService'
import { changePlayer, testClock } from '../../core/testing'
import type { FightOverPush } from '../../shared/fight'
import { isResGroupFree } from '../../ui/memory/resourceRelease'
import { holdEffects } from '../panel/effectHold'
import type { FightPanel } from '../panel/fightPanel'
import { openFightWith, pass, playFights, TestPlace, testPlayer } from '../panel/testing'
import type { FightResultPanel } from './fightResultPanel'
import type { ResultBox } from './resultBox'

const game = playFights(
  () => ({ lv: 30, group: 2, gc: 100 }),
  [...(['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] as const)],
)

const [ME, OTHER] = [5, 9]
let place: TestPlace
let panel: FightPanel
const heard: string[] = []
on('leave_fight', () => heard.push('left'))
on('exit_wb_fight', (jump) => heard.push(`home ${jump}`))

/**
 * Five turns of the promise queue let the code behind an awaited answer go on; the 600 ms then run
 * the timers it has started.
 */
const settle = async () => {
  for (let i = 0; i < 5; i++) await Promise.resolve()
  pass(600)
}

function open(reborns = 0): void {
  place = new TestPlace()
  place.maxRebornTime = () => reborns
  panel = openFightWith([testPlayer(OTHER)], place)
  pass(100)
}

beforeEach(() => {
  testClock.set(5000)
  // Emptied in place, since the listeners above are registered once and keep pushing into this
  // same array.
  heard.length = 0
})
afterEach(() => {
  UI.remove('FightResult')
})

const box = () => UI.getUIComponent<ResultBox & FightResultPanel>('FightResult')
const tapOn = (part: DisplayObject) => {
  // A point 10 by 10 inside the part, turned into stage coordinates, since the finger taps the
  // screen and not an object.
  const { x, y } = part.toGlobal(10, 10)
  game.finger.tap(x, y)
}
/**
 * Fields in more win over the defaults, even when undefined: over({ awds: undefined }) is a
 * victory without awards and leads to win_null.
 */
const over = (more: Partial<FightOverPush> = {}) =>
  put('fight_push_over', { id: 77, sceneId: 'main_201', owner: ME, awds: [{ propId: 102, num: 5 }], ...more })
const die = () =>
  put('fight_push_fight', {
    sceneId: 'main_201',
    ua: 1,
    logs: [{ t: 1, fId: OTHER, tId: ME, hp: 0, ht: 10 }],
  })

test('results come one by one after the fall; levels wait until each was seen', async () => {
  open()
  over()
  pass(300)
  over({ awds: undefined })
  // The result of another scene must leave no box; just two are listed below.
  over({ sceneId: 'main_999' })
  // With the 300 before, 1180 ms have passed since the first result and nothing shows yet; 60 ms
  // later the box is there.
  pass(880)
  expect(box()).toBeUndefined()
  pass(60)
  expect([box()?.currentState, isResGroupFree('jiesuan')]).toEqual(['win_boss', false])
  pass(300)
  // Two at once could not be read.
  const shown = () => UI.getUIComponentAll('FightResult').map((each) => [each.currentState, each.visible])
  expect(shown()).toEqual([
    ['win_boss', false],
    ['win_null', true],
  ])
  die()
  pass(600)
  // The box of the defeat opens on top at once and hides the earlier ones instead of waiting for
  // them.
  expect(shown().map(([, isVisible]) => isVisible)).toEqual([false, false, true])
  UI.remove(UI.getUIComponentAll('FightResult').at(-1))
  UI.remove('FightResult')
  pass(600)
  expect([isResGroupFree('jiesuan'), panel._lastBox, panel.isEnter]).toEqual([true, null, true])
})

test('what two bosses brought is told after the second result', () => {
  open()
  const user = singleton(UserInfoService)
  holdEffects(panel)
  over()
  pass(300)
  over()
  pass(950)
  const [first] = UI.getUIComponentAll('FightResult')
  UI.remove(first!)
  pass(100)
  // Closing the first box must not release the lock, because the second result is still to be
  // seen.
  expect(user.isLockChange).toBe(true)
  pass(300)
  UI.remove('FightResult')
  pass(100)
  expect(user.isLockChange).toBe(false)
})

test('a tap shows all awards at once, and the next one closes the box', () => {
  open()
  panel._holdsEffects = true
  singleton(UserInfoService).lockChange(true)
  over({ awds: [102, 101, 131].map((propId) => ({ propId, num: 5 })) })
  pass(1500)
  const result = box()!
  tapOn(result.rect1)
  // The first tap has just finished the display of the awards: the same box is still open and the
  // lock still holds.
  expect(box()).toBe(result)
  expect(singleton(UserInfoService).isLockChange).toBe(true)
  tapOn(result.rect1)
  pass(600)
  expect([box(), singleton(UserInfoService).isLockChange]).toEqual([undefined, false])
})

test('the fallen pays once, and stays', async () => {
  open(3)
  let grant = (_payment: Payment) => {}
  // Each payment stays open until the test calls grant, which lets it tap and pass time while the
  // answer is pending.
  const paid = vi.fn(() => new Promise<Payment>((resolve) => (grant = resolve)))
  place.reborn = paid
  cache.set('User.getInfo', { i: { ...cache.get('User.getInfo', 'i'), gc: 1000 } })
  die()
  pass(700)
  const result = box()!
  panel.meDrop()
  // A second report of the same fall adds no other box.
  expect(UI.getUIComponentAll('FightResult')).toHaveLength(1)
  tapOn(result.btn_relife!)
  // No answer has come: he may ask for the same payment again.
  grant('unknown')
  await settle()
  tapOn(result.btn_relife!)
  tapOn(result.btn_relife!)
  // While the payment is pending, neither the second tap on the button nor this one on the
  // background has an effect.
  tapOn(result.rect1)
  // The time runs out while he pays.
  pass(12_000)
  // Two calls for three taps: the one answered with unknown and the one now pending. The countdown
  // has run out as well, yet the box stays, since close does nothing during a payment.
  expect([paid.mock.calls.length, box()]).toEqual([2, result])
  // An answer that is neither unknown nor refused counts as paid: the player is up again, one
  // revival is counted and no leaving is heard.
  grant({})
  await settle()
  expect([box(), panel.isEnter, panel._meDie, panel._data.buyRevive, heard]).toEqual([
    undefined,
    true,
    null,
    1,
    [],
  ])
})

// Both ways end in the same close, once from the countdown and once from the tap, so the outcome
// has to be equal.
test.each<[string, () => void]>([
  ['time runs out', () => pass(11_000)],
  ['he closes the box', () => tapOn(box()!.rect1)],
])('the fallen leaves when %s', async (_how, end) => {
  open(3)
  die()
  pass(700)
  expect(box()).toBeDefined()
  end()
  await settle()
  await settle()
  expect([box(), heard]).toEqual([undefined, ['left', 'home true']])
})

test('nothing follows from a box that closes with its player', async () => {
  open(3)
  die()
  over()
  pass(1300)
  // The player changes while the box is still open, so closing it must neither leave the fight nor
  // raise a tip for the new one.
  changePlayer()
  UI.remove('FightResult')
  await settle()
  expect(heard).toEqual([])
  expect(game.tips).toEqual([])
})
