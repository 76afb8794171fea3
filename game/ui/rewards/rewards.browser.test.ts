/*
 * Exercises the reward panels on a real game stage, with a test finger that draws frames and taps
 * and with timers the tests move by hand. The panels animate by frames and wait by timeouts, so
 * pass() advances both in turn, and entered() must have resolved before a panel's parts are read.
 * Reward events are collected in one shared list, emptied before each test, so that their order
 * can be checked. The tests go from how rewards are split into cells, through showing, changing
 * and closing, to the pictures that fly to their controls and the experience bar that waits for
 * them.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { Group } from '../../../engine/ui/group'
import { Image } from '../../../engine/ui/image'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { display } from '../../../framework/runtime/display'
import { on } from '../../../framework/runtime/events'
import { nameTable } from '../../../framework/ui/nameTable'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { openerPorts } from '../../core/openers/openerPorts'
import { OpenModule } from '../../core/openers/openModule'
import { WelfareType } from '../../core/openers/viewTypes'
import { getSessionValue } from '../../core/session/sessionValues'
import { changePlayer, playAs } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import { openGameStage } from '../testing'
import { CommonRewardPanel } from './commonRewardPanel'
import { IdleRewardPanel } from './idleRewardPanel'
import { rewardCells } from './rewardCells'

let finger: TestFinger
/**
 * Event names in the order they were put; one test also adds its own callback's mark, to see which
 * came first.
 */
const heard: string[] = []

beforeAll(async () => {
  const texts = ['main', 'common', 'base', 'item', 'npc']
  ;({ finger } = await openGameStage(texts, ['item', 'booty', 'fashion', 'equip', 'npc']))
  // Subscribed once for the whole run, which is why beforeEach empties the list instead of
  // subscribing again.
  for (const event of ['common_reward_closed', 'exp_motion_stop', 'exp_motion_start'] as const)
    on(event, () => heard.push(event))
})

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  // Only these two are replaced. Frames are drawn by the finger, so advancing the timers alone
  // moves no animation.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  changePlayer()
  playAs({ uId: 1, lv: 10 })
  setServerTime(1000)
  heard.length = 0
})

afterEach(() => {
  // Boxes go first, then a second passes while the timers are still faked, so that what closing
  // set going ends here and not in the next test.
  UI.clearBox()
  pass(1000)
  vi.useRealTimers()
})

/**
 * Frames and timeouts take turns in steps of 50 ms, so that a timeout set during a frame can fire
 * before later frames. The time is rounded up to whole steps: 250 makes 5 steps and 15 frames.
 */
function pass(ms: number): void {
  for (let at = 0; at < ms; at += 50) {
    finger.frames(3)
    vi.advanceTimersByTime(50)
  }
}

const coins = (num = 5) => ({ propId: 101, num })

/**
 * A skin arrives asynchronously, so frames are drawn until the panel has both its skin and its
 * place on the stage; before that its parts may not exist.
 */
async function entered<P extends UIComponent>(panel: P): Promise<P> {
  await vi.waitFor(
    () => {
      finger.frames(1)
      expect(panel.isSetSkin && panel.isEnter).toBe(true)
    },
    { interval: 5 },
  )
  return panel
}

/**
 * The exclamation mark holds only for at least one reward: for an empty list show() returns
 * undefined.
 */
const open = (...rewards: { propId: number; num: number }[]) => entered(CommonRewardPanel.show(rewards)!)

/**
 * How far each cell has grown, in list order: 0 is not yet shown, 1 is full size.
 */
const scales = ({ list }: CommonRewardPanel) =>
  list.children.map((cell) => (cell as unknown as { grp_main: DisplayObject }).grp_main.scaleX)

test('what was partly changed into something else fills two cells', () => {
  // Of the first 10, 4 were changed, so 6 stay as they are and 4 carry the toId. Of the third,
  // both pieces were changed, so no cell is left for an unchanged rest.
  const rewards = [
    { propId: 1, num: 10, toId: 102, toNum: 3, tranNum: 4 },
    { propId: 2, num: 1 },
    { propId: 3, num: 2, toId: 102, toNum: 3, tranNum: 2 },
  ]
  const told = (last?: boolean) =>
    rewardCells(rewards, last).map(({ propId, num, toId }) => [propId, num, toId])
  expect(told()).toEqual([
    [1, 6, undefined],
    [1, 4, 102],
    [2, 1, undefined],
    [3, 2, 102],
  ])
  // With the flag, the changed cells move behind the unchanged ones: 6 of item 1, then item 2,
  // then the changed 4 of item 1 and item 3.
  expect(told(true).map(([id]) => id)).toEqual([1, 2, 1, 3])
})

test('rewards come one by one; a tap shows the rest, the next one closes', async () => {
  const closed = vi.fn(() => heard.push('told'))
  const panel = await open(coins(), coins(), coins())
  panel.exit(closed)
  // Long enough for the first cell to begin growing, too short for the second.
  pass(250)
  expect(scales(panel).map((scale) => scale > 0)).toEqual([true, false, false])
  // This tap only completes the showing; the session value stays true until the panel has closed.
  panel.onSpTap()
  expect(scales(panel)).toEqual([1, 1, 1])
  expect(getSessionValue('RewardShow')).toBe(true)
  panel.onSpTap()
  pass(500)
  // The event comes before the callback given to exit().
  expect([heard, getSessionValue('RewardShow')]).toEqual([['common_reward_closed', 'told'], false])
  pass(3000)
})

test('left alone, everything shows in the end and has become what it was changed into', async () => {
  // All 2 pieces are changed, so this reward fills one cell and the list has two in all.
  const panel = await open({ propId: 172, num: 2, toId: 101, toNum: 30, tranNum: 2 } as any, coins())
  pass(1500)
  const [cell] = panel.list.children as any[]
  // It changes in the flash.
  expect(cell.data.hasTrans).toBeFalsy()
  panel.onSpTap()
  // The change is shown before the panel may close.
  expect([UI.hasUIComponent(panel), scales(panel)]).toEqual([true, [1, 1]])
  expect(cell.data).toMatchObject({ hasTrans: true, showEffect: true })
})

test('whoever waits for the player to have seen his rewards waits for all of them', async () => {
  // Both panels are open at once. Closing the later one must not clear the session value while the
  // earlier still shows.
  const [first, second] = [await open(coins()), await open(coins())]
  UI.remove(second)
  pass(500)
  expect(getSessionValue('RewardShow')).toBe(true)
  UI.remove(first)
  pass(500)
  expect(getSessionValue('RewardShow')).toBe(false)
  expect([CommonRewardPanel.show([]), CommonRewardPanel.show1(null)]).toEqual([undefined, undefined])
})

test('whoever comes back sees what his training brought, how long it took, and where there is more', async () => {
  const welfare = vi.spyOn(OpenModule, 'openWelfare').mockResolvedValue(undefined)
  const income = [
    { propId: 105, num: 12 },
    { propId: 109, spNum: 0.3 },
  ]
  // 93,784 seconds are 26 hours, 3 minutes and 4 seconds; hours run on past 24 instead of becoming
  // days. An income of 0.3 a minute is written as 3 in 10 minutes, so that no fraction appears.
  const panel = await entered(IdleRewardPanel.show([coins()], 93_784, income)!)
  pass(300)
  const rates = panel.list_all.children.map((cell) => (cell as any).lbl_num.text)
  expect([panel.lbl_time.text, rates]).toEqual(['26:03:04', ['12/分', '3/10分']])
  const { btn_goto } = panel
  // The centre of the button in stage coordinates, so that the tap has to find the button as a
  // real one would.
  const { x, y } = btn_goto.toGlobal(btn_goto.width / 2, btn_goto.height / 2)
  finger.tap(x, y)
  expect(welfare).toHaveBeenCalledExactlyOnceWith(WelfareType.guaji)
  // Income alone opens nothing; there must be rewards to show.
  expect(IdleRewardPanel.show([], 60, income)).toBeUndefined()
})

test('a companion introduces herself first, if she can', () => {
  const [met, done] = [vi.spyOn(OpenModule, 'openFateNpcGet').mockRejectedValue(new Error('lost')), vi.fn()]
  // With nothing to show, the callback runs at once, before show2() returns.
  CommonRewardPanel.show2([], '', done)
  expect(done).toHaveBeenCalledOnce()
  const companion = { propId: 60001, num: 1, isNew: 1 }
  CommonRewardPanel.show2([companion])
  expect([met.mock.calls.length, UI.hasUIComponent('CommonRewardPanel')]).toEqual([0, true])
  vi.spyOn(openerPorts, 'findBundle').mockReturnValue(async () => ({}))
})

/**
 * The flying pictures lie in a view of layer 5 that has no skin; without such a view there are
 * none.
 */
const flying = () => {
  const layer = UI.getUIComponentAll<UIComponent>(5).find((view) => !view.skinName)
  return layer ? layer.children.filter((each) => each instanceof Image).length : 0
}

/**
 * Puts a stand-alone target on the stage and registers its name. Each test that calls this has to
 * undo both, or later tests would find the target too.
 */
function place(name: string): Group {
  const control = Object.assign(new Group(), { name, width: 60, height: 60, x: 600, y: 20 })
  nameTable.set(name, display.stage.root.addChild(control))
  return control
}

test('things fly to where they are kept, as many as the amount is worth', () => {
  const controls = ['guide_sc_c', 'guide_gc_c', 'guide_tili_c', 'guide_playerHead_c', 'guide_bag_c'].map(
    place,
  )
  // Earlier pictures may still be in the air, so the number launched is the difference before and
  // after.
  const fly = (propId: number, num: number, more = {}) => {
    const before = flying()
    CommonRewardPanel.motion1([{ propId, num, ...more }])
    return flying() - before
  }
  expect([fly(101, 5000), fly(102, 150), fly(105, 500), fly(108, 2), fly(172, 9)]).toEqual([3, 2, 1, 2, 1])
  // A changed reward flies as what it became: 250 of item 102 make three pictures, where 9 of item
  // 172 alone made one. An unknown item launches none.
  expect([fly(172, 9, { toId: 102, toNum: 250 }), fly(999_999, 1)]).toEqual([3, 0])
  pass(1000)
  expect(flying()).toBe(0)
  fly(101, 1)
  // A change of player takes down what is still in the air, without waiting for it to land.
  changePlayer()
  expect(flying()).toBe(0)
  for (const control of controls) {
    nameTable.delete(control.name)
    display.stage.root.removeChild(control)
  }
})

test('the bar of a fight goes on when its experience has arrived, or never will', () => {
  const experience = [{ propId: 105, num: 10 }]
  expect([CommonRewardPanel.motionPreCheck([coins()]), CommonRewardPanel.motionPreCheck(experience)]).toEqual(
    [false, true],
  )
  const head = place('guide_playerHead_c')
  CommonRewardPanel.motion1(experience)
  expect(CommonRewardPanel.isExpMotionStop).toBe(true)
  pass(1000)
  expect(heard).toEqual(['exp_motion_stop', 'exp_motion_start'])
  // Two ways for the experience never to arrive: a box opens over the scene, or the target loses
  // its name after the check. In both the bar must be released at once and nothing may fly.
  for (const leave of [() => UI.openBox(new UIComponent()), () => nameTable.delete('guide_playerHead_c')]) {
    CommonRewardPanel.motionPreCheck(experience)
    leave()
    CommonRewardPanel.motion1(experience)
    expect([CommonRewardPanel.isExpMotionStop, flying()]).toEqual([false, 0])
    UI.clearBox()
  }
  display.stage.root.removeChild(head)
})
