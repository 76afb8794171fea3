/*
 * Plays the quest view on a real stage: folding its windows, claiming, the sect's quests, the
 * finger and redrawing. play signs in a new player and waits for the view, the tests tap or change
 * his record, and pass moves frames and timeouts on together. Requests never reach a server: they
 * are noted in told and stay open until the test calls answer.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { on, pull, put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, UIComponent } from '../../../framework/ui/uiComponent'
import { installLaterAfterReward } from '../../core/flow/laterAfterReward'
import { getGameSetValue } from '../../core/player/gameSet'
import { UserInfoService } from '../../core/player/userInfoService'
import { screens } from '../../core/session/screens'
import { setSessionValue } from '../../core/session/sessionValues'
import { changePlayer, playAs } from '../../core/testing'
import { serverNow, setServerTime } from '../../core/time/serverClock'
import '../../models/register'
import { setDoingTask } from '../../models/quests/doingTask'
import type { UserRecord } from '../../shared/userRecord'
import type { QuestRow } from '../../shared/world/rows'
import { TaskType } from '../../shared/world/taskType'
import { GotoFingerView } from '../../ui/gotoPointer/gotoFingerView'
import '../../ui/fillPorts'
import '../../ui/registerViews'
import { CommonRewardPanel } from '../../ui/rewards/commonRewardPanel'
import { openGameStage } from '../../ui/testing'
import { TaskView } from './taskView'

let finger: TestFinger
let view: TaskView
const told: string[] = []
const awds = [{ propId: 101, num: 5 }]
/** Holds the server's answer back until it is called. */
let answer: ((reply?: object) => void) | null = null

beforeAll(async () => {
  const tables = [
    'main_task',
    'group_task',
    'group_task_awards',
    'group_trainroom',
    'open_level',
    'item',
    'level',
    'kill_title',
    'booty',
    'booty_guide',
    'achievement',
    'system_preview',
    'equip',
    'fashion',
    'goto',
  ]
  ;({ finger } = await openGameStage(['main', 'common', 'base', 'ui', 'item', 'booty', 'maintask'], tables))
  installLaterAfterReward()
  screens.isOpen = UI.hasUIComponent
})

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  // Only timeouts are faked. Promises still run by themselves, which is why settle is needed
  // besides pass.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  vi.spyOn(getSocket(), 'request').mockImplementation(async ({ route, p }: any) => {
    // What is left is noted as route and values, so claiming quest 13 reads 'tk.f 13'.
    const { once, ...asked } = p
    told.push(`${route} ${Object.values(asked)}`)
    return new Promise((resolve) => {
      // Each request replaces the one before. A test that wants to answer an older one must keep
      // its function.
      answer = resolve as () => void
    })
  })
  setServerTime(1_800_000_000)
})

afterEach(() => {
  UI.clearBox()
  UI.remove(view)
  changePlayer()
  vi.useRealTimers()
})

/**
 * Three frames to 50 ms is about sixty a second: pass(200) makes four rounds and twelve frames.
 */
function pass(ms: number): void {
  for (let at = 0; at < ms; at += 50) {
    finger.frames(3)
    vi.advanceTimersByTime(50)
  }
}

/**
 * A new id for each play, so that no window starts folded because of an earlier test.
 */
let uId = 0

async function play(record: Partial<UserRecord>, before?: () => void): Promise<void> {
  changePlayer()
  cache.reset()
  const sect = { index: 0, num: 0, cId: 11 }
  uId++
  playAs({ uId, lv: 20, mlv: 20, group: 0, vip: 0, groupTask: sect, moAwds: [], equip: {}, ...record })
  void singleton(UserInfoService).info
  // Emptied after signing in, so that told holds only what the test itself sets off.
  told.length = 0
  // Runs while the player is there but his view is not.
  before?.()
  view = UI.setMenu(new TaskView())
  await vi.waitFor(
    () => {
      // Entering needs frames, and nothing else draws them while this waits.
      finger.frames(1)
      expect(view.isEnter && view.isSetSkin).toBe(true)
    },
    { interval: 5 },
  )
  pass(50)
}

const settle = async () => {
  // A reply passes through several awaits before the panel opens; ten turns let them finish before
  // the frames run.
  for (let i = 0; i < 10; i++) await null
  pass(50)
}
function tapOn(part: DisplayObject): void {
  const { x, y } = part.toGlobal(part.width / 2, part.height / 2)
  finger.tap(x, y)
}

const change = (delta: object) => cache.update({ 'User.getInfo': { i: delta } })

test('what a quest asks for stands beside how far it is', () => {
  playAs({ mainTaskTs: serverNow() + 90 })
  const row = (type: TaskType, more = {}) => ({ type, text: '修行', value: '5', ...more }) as QuestRow
  const { getTaskDesc } = TaskView
  expect(getTaskDesc(row(TaskType.Achievement3, { value1: 'lv' }), 2)).toBe('修行 2/5')
  // Progress of this kind is not counted out in the text, though the type is the same as above.
  expect(getTaskDesc(row(TaskType.Achievement3, { value1: 'mainCheckpointProgress' }), 2)).toBe('修行')
  expect(getTaskDesc(row(TaskType.Treat7), 0)).toBe('修行')
  expect(getTaskDesc(row(TaskType.TimeCountDown11), 0)).toBe('修行剩余1分30秒')
  // Progress 5 reaches the value of 5, so no time is left to tell.
  expect(getTaskDesc(row(TaskType.TimeCountDown11), 5)).toBe('修行')
  // A moment long past stops at 0 seconds and does not go below.
  playAs({ mainTaskTs: 1 })
  expect(getTaskDesc(row(TaskType.TimeCountDown11), 0)).toBe('修行剩余0秒')
})

test('windows fold away and stay so for their player', async () => {
  const moved = vi.fn()
  const listening = on('main_task_tab_change', moved)
  await play({ mainTask: { id: 13, do: 0 } })
  expect([pull('isShowMainWin'), view.grp_mainDetail.x, view.lbl_mainTitle.text]).toEqual([
    true,
    17,
    '3-1.断刃狂徒',
  ])
  moved.mockClear()
  tapOn(view.btn_main)
  // Folding takes 300 ms: after 200 nobody has been told yet, after 400 it is over.
  pass(200)
  expect(moved).not.toHaveBeenCalled()
  pass(200)
  expect([moved.mock.calls.length, view.grp_mainDetail.x, getGameSetValue('isShowMainWin')]).toEqual([
    1, -230, 1,
  ])
  expect(UI.getComponent('guide_task_info_main')).toBe(view.btn_main)
  expect(UI.getComponent('guide_main_task')).toBe(view.grp_mainDetail)
  // The tap had folded the window; looking up the guide's components has opened it again.
  expect(pull('isShowMainWin')).toBe(true)
  put('show_task_win', 'main', false)
  expect(pull('isShowMainWin')).toBe(false)
  listening.dispose()
  // The next one has his own.
  UI.remove(view)
  // The wish to fold comes before the view exists, and it still starts folded.
  await play({ mainTask: { id: 13, do: 0 } }, () => put('show_task_win', 'group', false))
  expect([pull('isShowMainWin'), pull('isShowGroupWin')]).toEqual([true, false])
})

test('a finished quest pays once, and a new level waits until that was seen', async () => {
  const levels = vi.fn()
  const listening = on('user_lv_change', levels)
  await play({ mainTask: { id: 13, do: 3 } })
  expect([view.img_finish.visible, view.ani_taskOverMain.visible]).toEqual([true, true])
  tapOn(view.btn_main)
  // The first tap claims and does not fold, although it hits the tab. The second finds the claim
  // under way and sends nothing.
  tapOn(view.grp_mainDetail)
  expect([told, pull('isShowMainWin')]).toEqual([['tk.f 13'], true])
  // The new level and the next quest arrive before the reply, while changes are locked. The title
  // moves on at once; only the level's event waits for the panel to close.
  change({ '@s.lv': 21, mainTask: { '@s.id': 14, '@s.do': 0 } })
  answer!({ awds })
  await settle()
  expect([levels.mock.calls.length, UI.hasUIComponent('CommonRewardPanel')]).toEqual([0, true])
  expect(view.lbl_mainTitle.text).toBe('3-2.验兵')
  UI.remove(CommonRewardPanel)
  pass(500)
  expect(levels).toHaveBeenCalledOnce()
  listening.dispose()
})

test('a claim that fails holds nothing back, and may be tried again', async () => {
  await play({ mainTask: { id: 13, do: 3 } })
  // A refusal and an empty reward both end without a panel, so the lock must open right after the
  // reply. The second round also shows that the quest can be claimed again.
  for (const reply of [false, { awds: [] }]) {
    tapOn(view.grp_mainDetail)
    expect(singleton(UserInfoService).isLockChange).toBe(true)
    answer!(reply as object)
    await settle()
    expect(singleton(UserInfoService).isLockChange).toBe(false)
  }
  tapOn(view.grp_mainDetail)
  // Kept because the next player's claim will replace answer.
  const late = answer!
  UI.remove(view)
  await play({ mainTask: { id: 13, do: 3 } })
  // The reply belongs to a player who has gone, so no reward may open for the one who is here now.
  late({ awds })
  await settle()
  expect(UI.hasUIComponent(ComponentType.Box)).toBe(false)
  // His own claim is not taken for the one before.
  tapOn(view.grp_mainDetail)
  // play emptied the list, so this one request is the new player's own. It went out although the
  // same kind was being claimed before him.
  expect(told).toEqual(['tk.f 13'])
})

test("the sect's quests show while there are any", async () => {
  await play({ group: 2, mainTask: { id: 13, do: 0 } })
  expect(view.grp_group.visible).toBe(false)
  change({ groupTask: { '@s.index': 6, '@s.num': 1 } })
  pass(50)
  // Index 6 lights up without being finished, so the light is on and the mark is off.
  expect([view.grp_group.visible, view.img_finish2.visible, view.ani_taskOverGroup.visible]).toEqual([
    true,
    false,
    true,
  ])
  change({ groupTask: { '@s.index': 9999, '@s.cId': 0 } })
  pass(50)
  expect([view.grp_group.visible, view.ani_taskOverGroup.visible]).toEqual([false, false])
})

test('a finger points out the first quests while nothing else goes on', async () => {
  // The finger is hidden and not removed, so being a child of the view is not enough.
  const isPointing = () => view.children.some((each) => each instanceof GotoFingerView && each.visible)
  // 12 is the last quest with a finger; the change to 13 further down ends it.
  await play({ mainTask: { id: 12, do: 0 } })
  expect(isPointing()).toBe(true)
  const box = UI.openBox(new UIComponent())
  // The finger looks around every 300 ms, so 1100 gives it more than three chances to notice the
  // box.
  pass(1100)
  expect(isPointing()).toBe(false)
  UI.remove(box)
  pass(1100)
  expect(isPointing()).toBe(true)
  setDoingTask(true)
  // No time passes here: starting or ending a task must show at once, without waiting for the next
  // look.
  expect(isPointing()).toBe(false)
  setDoingTask(false)
  expect(isPointing()).toBe(true)
  setSessionValue('wait_enter_game_evt', 1)
  pass(1100)
  expect(isPointing()).toBe(false)
  setSessionValue('wait_enter_game_evt', 0)
  pass(1100)
  expect(isPointing()).toBe(true)
  change({ mainTask: { '@s.id': 13 } })
  pass(1100)
  expect(isPointing()).toBe(false)
})

test('many changes of a frame are drawn once, and none after the view has gone', async () => {
  await play({ mainTask: { id: 13, do: 0 } })
  const drawn = vi.spyOn(view, 'refreshTask')
  for (let i = 0; i < 5; i++) put('client_task_change')
  finger.frames(1)
  expect(drawn).toHaveBeenCalledOnce()
  put('client_task_change')
  // The change before this has asked for a drawing that is still due; removing the view must call
  // it off.
  UI.remove(view)
  finger.frames(2)
  expect(drawn).toHaveBeenCalledOnce()
  // With the view gone, this only has to pass without an error.
  put('HIDE_TASK_COMP')
})
