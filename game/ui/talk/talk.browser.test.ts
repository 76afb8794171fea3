/*
 * Runs dialogues and stories on a game stage opened once, taps their parts and checks what the
 * panel shows and what the callbacks hear. The tests share that stage, so each starts with an
 * empty `heard` and the same player, and ends with its boxes cleared. `callBk` appends its
 * arguments flat to `heard`, which therefore holds the answers in the order they came.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { TouchEvent } from '../../../engine/display/touch'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { on, pull } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { type PlotOptions, TalkAction, type TalkOptions } from '../../core/flow/talks'
import { OpenModule } from '../../core/openers/openModule'
import { playAs } from '../../core/testing'
import '../registerViews'
import { openGameStage } from '../testing'
import { BGMoHuBehavior } from '../views/bgMoHuBehavior'
import '../widgets/registerWidgets'
import { plotToNpc } from './plot'
import { closeTalk, TalkPanel, talk } from './talkPanel'

let finger: TestFinger
const heard: unknown[] = []
/** Nobody in the scene behind speaks meanwhile. */
let isForbidden = false
const callBk = (...answer: unknown[]) => void heard.push(...answer)
const master = { id: 12, name: '清虚真人', groupIcon: '清虚真人', icon: 12 }

beforeAll(async () => {
  ;({ finger } = await openGameStage(
    ['main', 'common', 'base', 'ui', 'npc', 'gp'],
    ['npc', 'monster', 'group'],
  ))
  on('SceneTalkForbidden', (forbidden) => {
    isForbidden = forbidden
  })
})

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  vi.spyOn(console, 'log').mockImplementation(() => {})
  heard.length = 0
  playAs({ uId: 100_001, uNa: '令狐', sex: 1, skin: [1, 1, 1, 1, 1, 1, 0, 0, 1], group: 2, pos: 1 } as any)
})

afterEach(() => {
  UI.clearBox()
  vi.useRealTimers()
})

const panel = () => UI.getUIComponent<TalkPanel>(TalkPanel)
const tap = (part: DisplayObject) => {
  finger.frames(2)
  vi.advanceTimersByTime(1000)
  part.dispatchEvent(new TouchEvent(TouchEvent.TAP, true))
}
const buttons = (types: TalkAction[]): TalkOptions['greenBtns'] => types.map((type) => ({ type }))
const shown = () => {
  const { btn_1, btn_2, btn_3, btn_4, btn_5 } = panel()!
  return [btn_1, btn_2, btn_3, btn_4, btn_5]
    .filter(({ visible }) => visible)
    .map(({ img_icon }) => img_icon.source)
}
const icons = (types: TalkAction[]) => types.map((type) => `icon_talk_${type}_png`)

test('a page shows five buttons, the bond with the speaker first, and the next one keeps them', () => {
  const { quit, arena, guan_xi, teach, police, escort, gua_ji } = TalkAction
  talk({
    info: master,
    callBk,
    greenBtns: buttons([quit, arena, guan_xi, teach]),
    redBtns: buttons([police, escort, gua_ji]),
  })
  // Seven buttons are offered: `guan_xi` moves to the front, the other green ones keep their
  // order, and the red ones get the one place left, so `escort` and `gua_ji` drop out.
  const five = icons([guan_xi, quit, arena, teach, police])
  expect(shown()).toEqual(five)
  // Gives words only, so speaker, buttons and callback carry over; the taps below are still heard
  // by `callBk`.
  talk({ talk: '还有一事。' })
  expect(shown()).toEqual(five)
  expect(pull('get_comp_by_name', `talk_action|${teach}` as unknown)).toBe(panel()!.btn_4)
  tap(panel()!.btn_4)
  tap(panel()!.rect1)
  expect(heard).toEqual([teach, null])
  // A tap on the background now means leaving, since `stepNext` looks for this button before it
  // answers null.
  talk({ greenBtns: buttons([TalkAction.quit_to_group_map]) })
  tap(panel()!.rect1)
  expect(heard.at(-1)).toBe(TalkAction.quit_to_group_map)
})

test('words are as wide as they need, and wrap where they would reach too far', () => {
  talk({ info: master, talk: '请坐。', callBk })
  const label = panel()!.lbl_talk
  expect(label.width).toBe(label.textWidth)
  expect(label.width).toBeLessThan(150)
  talk({ talk: '山门前的石阶，我扫了十年，落叶还是每天都有，师父说这便是修行。' })
  expect(label.width).toBeLessThanOrEqual(384)
  finger.frames(2)
  expect(label.height).toBeGreaterThan(80)
  // All but a line: the pause is the better place to end the first.
  talk({ talk: '山门前的石阶落叶还是每天都有，师父说这便是修行。' })
  // Nine characters follow the comma, within the 2 to 12 that `PAUSE` asks for, so the line breaks
  // right after it.
  expect(label.text.split('\n')).toEqual(['山门前的石阶落叶还是每天都有，', '师父说这便是修行。'])
})

test('whoever closes his page leaves that of others, and one that follows at once is there', () => {
  const first: TalkOptions = { info: master, talk: '一', callBk }
  talk(first)
  const second: TalkOptions = { info: master, talk: '二', callBk: (answer) => heard.push('second', answer) }
  talk(second)
  // The second page stands by now, so closing the first changes nothing and the tap reaches the
  // second callback.
  closeTalk(first)
  tap(panel()!.rect1)
  expect(heard).toEqual(['second', null])
  closeTalk(second)
  expect([panel(), isForbidden]).toEqual([undefined, false])
  talk(second)
  // Closed and reopened without a frame between: the panel must be there and hold the new page,
  // not the one forgotten on leaving.
  closeTalk()
  talk(first)
  expect([panel()!.lbl_talk.text, isForbidden]).toEqual(['一', true])
  tap(panel()!.rect1)
  expect(heard.at(-1)).toBeNull()
})

test('each dialogue blurs what it covers, and lets go of it', () => {
  // Twice, because the panel is one shared instance: a blur added only when it is built would be
  // gone on the second visit.
  const blurred = [1, 2].map(() => {
    talk({ info: master, talk: '请坐。', callBk })
    const open = BGMoHuBehavior.mohuNum
    closeTalk()
    return [open, BGMoHuBehavior.mohuNum]
  })
  expect(blurred).toEqual([
    [1, 0],
    [1, 0],
  ])
})

test('how a fight has ended hides a dialogue until it is read', () => {
  talk({ info: master, talk: '请回。' })
  const result = UI.openStackBox(new UIComponent())
  expect(panel()!.visible).toBe(false)
  UI.remove(result)
  expect(panel()!.visible).toBe(true)
})

test('somebody who joins sees what the sect is, and the next dialogue does not', () => {
  talk({ info: master, callBk }).showGroupInfo(2)
  expect([panel()!.info.visible, panel()!.img_1.source, panel()!.list_1.numElements > 0]).toEqual([
    true,
    'icon_menpai_2_png',
    true,
  ])
  // `refresh` hides the sect info each time it draws a page, so the info has to be asked for after
  // `talk`.
  talk({ info: master, callBk })
  expect(panel()!.info.visible).toBe(false)
})

const play = (plot: PlotOptions['plot'], jumpTo = 0) => plotToNpc({ plot, jumpTo, callBk })
const choose = (at: number) => {
  finger.frames(3)
  tap(panel()!.list_choose.getChildAt(at)!)
}

test('a story goes on by taps, waits at a choice, and tells each choice once', () => {
  const plot: PlotOptions['plot'] = [
    { pid: 1, type: 4, nextPid: 2 },
    { pid: 2, nextPid: 3, role: 2, npc: 12, text: '你从何处来？' },
    { pid: 3, type: 2, nextPid: '4|0', option: '山下|不必多问', role: 1, text: '……' },
    { pid: 4, nextPid: 0, role: 0, text: '夜深了。' },
  ]
  play(plot)
  expect([panel()!.currentState, panel()!.lbl_npcName.text]).toEqual(['left', '清虚真人'])
  tap(panel()!.rect1)
  expect([panel()!.currentState, panel()!.lbl_playername.text]).toEqual(['right', '令狐'])
  // A tap beside the options answers null, which a choice ignores.
  tap(panel()!.rect1)
  expect(heard).toEqual([])
  choose(0)
  expect([heard, panel()!.currentState]).toEqual([[4], 'aside'])
  tap(panel()!.rect1)
  expect(heard).toEqual([4, null])
  heard.length = 0
  // Starts at the choice itself; its second option leads to 0, so only the end is heard.
  play(plot, 3)
  choose(1)
  expect(heard).toEqual([null])
})

test('a story waits until the player has looked at the sects', () => {
  let goOn = () => {}
  vi.spyOn(OpenModule, 'openGroup').mockImplementation(async (...[, kind, then]) => {
    if (kind === 'GroupInfo') goOn = then!
  })
  play([
    { pid: 1, type: 3, nextPid: 2 },
    { pid: 2, nextPid: 0, role: 2, npc: 12, text: '想好了？' },
  ])
  // A sect line shows no page of its own; the story stands still until the captured callback is
  // called.
  expect(panel()).toBeUndefined()
  goOn()
  tap(panel()!.rect1)
  expect(heard).toEqual([null])
})

test('stories without an end, or without a line, are over', () => {
  play([])
  play([{ pid: 1, type: 4, nextPid: 7 }])
  expect(heard).toEqual([null, null])
})
