/*
 * Tests the native platform from the phone's side: a fake shell records what the game calls and
 * sends answers and back key presses in return. One shell and one platform serve all tests,
 * because init runs a single time and registers the back key callback there. Each test therefore
 * starts with boxes, session values and recorded calls emptied, while registered callbacks stay.
 * Calls run from the platform into the shell's record; tell runs the other way, through the
 * callbacks the platform has registered.
 */
import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { newTestStage } from '../../../engine/display/testStage'
import { TouchEvent } from '../../../engine/display/touch'
import type { NativeShell } from '../../../engine/host/capabilities'
import { Skin } from '../../../engine/ui/skin'
import { on } from '../../../framework/runtime/events'
import '../../../framework/ombrel'
import { JSONParseClass } from '../../../framework/ui/skins/jsonParseClass'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, UIComponent } from '../../../framework/ui/uiComponent'
import { screens } from '../../core/session/screens'
import { changeGuiding, getSessionValue, resetSessionValues } from '../../core/session/sessionValues'
import { lockTouch } from '../../ui/views/touchLock'
import { NativePlatform } from './nativePlatform'
import { PlatformParams } from './platformParams'
import { setPlatform } from './registry'
import { TopConfirm } from './topConfirm'

/** The phone around the game. */
class Shell implements NativeShell {
  /**
   * Entries read name:text, so a call with empty text ends in a colon, as in "exitGame:".
   */
  readonly calls: string[] = []
  private readonly callbacks = new Map<string, (text: string) => void>()

  call(name: string, text: string): void {
    this.calls.push(`${name}:${text}`)
  }
  addCallback(name: string, fn: (text: string) => void): void {
    this.callbacks.set(name, fn)
  }
  tell(name: string, text = ''): void {
    // A name without a callback is passed over in silence; the first test relies on this before
    // readDone is registered.
    this.callbacks.get(name)?.(text)
  }
}

const shell = new Shell()
const platform = new NativePlatform()
/**
 * Takes the place of the confirm screen in beforeAll, so being asked is counted here and answered
 * with yes through a promise.
 */
const quit = vi.fn(async () => 'yes' as const)

class EmptySkin extends Skin {}
class Box extends UIComponent {
  constructor() {
    super()
    this.skinName = EmptySkin
  }
}
/** A confirm dialog with or without a way back. */
class Question extends Box {
  noBtn: DisplayObject
  constructor(hasNo: boolean) {
    super()
    this.name = 'ConfirmSkin'
    const group = new Box()
    // Only the group is hidden; the button's own visible flag is left alone, so whoever looks for
    // a way back has to mind the parent.
    group.visible = hasNo
    this.noBtn = group.addChild(new Box())
    this.addChild(group)
  }
}

beforeAll(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // Has to be in place before platform.init below, which registers onBackPressed with the shell.
  Object.assign(globalThis, { nativeShell: shell })
  const button = { $t: 'ombrel.Button' }
  const parts = ['yesBtn', 'noBtn']
  JSONParseClass.setData({
    GameConfirmSkin: {
      $bs: { width: 9, height: 9, $eleC: parts },
      $sP: parts,
      yesBtn: button,
      noBtn: button,
    },
  })
  UI.setRoot((await newTestStage()).root)
  setPlatform(platform)
  await platform.init(new PlatformParams())
  screens.confirm = quit
})

beforeEach(() => {
  UI.clearBox()
  resetSessionValues()
  shell.calls.length = 0
  quit.mockClear()
})

test('everybody who asks the shell gets the answer to their own question', async () => {
  shell.tell('readDone', 'nobody asked')
  // The first question reaches the shell within the call itself, since ask runs up to its return
  // without waiting. The second is chained to the first answer, so only read:lin is recorded at
  // this point.
  const answers = [platform.getInfo('read', 'lin'), platform.getInfo('read', { a: 1 })]
  expect(shell.calls).toEqual(['read:lin'])
  shell.tell('readDone', "lin's")
  // The first answer has already cleared the waiter, and the second question goes out only in a
  // later microtask, so this surplus answer is dropped rather than taken for the record's.
  shell.tell('readDone', 'too much')
  await vi.waitFor(() => expect(shell.calls).toEqual(['read:lin', 'read:{"a":1}']))
  shell.tell('readDone', "the record's")
  expect(await Promise.all(answers)).toEqual(["lin's", "the record's"])
  expect(platform.nativeData.read).toBe("the record's")
})

describe('the back key', () => {
  const back = () => shell.tell('onBackPressed')

  test('closes the newest box, unless the box decides itself', () => {
    const [first, second] = [UI.openBox(Box), UI.openBox(Box)]
    const own = vi.fn()
    // With its own onAndroidBack the second box stays open, and the first is not closed in its
    // stead.
    Object.assign(second, { onAndroidBack: own })
    back()
    expect([own.mock.calls.length, UI.getUIComponentAll(ComponentType.Box)]).toEqual([1, [first, second]])
    UI.remove(second)
    back()
    expect([UI.hasUIComponent(first), quit.mock.calls.length]).toEqual([false, 0])
  })

  test('waits with all touches for what the player has asked for', () => {
    const box = UI.openBox(Box)
    const unlock = lockTouch()
    back()
    expect(UI.hasUIComponent(box)).toBe(true)
    unlock()
    back()
    expect(UI.hasUIComponent(box)).toBe(false)
  })

  // The first press finds no box, the second a question whose no button sits in a hidden group.
  // The confirm stub answers through a promise, so the calls may come after back has returned.
  test('leads out of the game where nothing can be closed', async () => {
    back()
    UI.openTopBox(new Question(false))
    back()
    await vi.waitFor(() => expect(shell.calls).toEqual(['exitGame:', 'exitGame:']))
  })

  test('leads from a place to the world', () => {
    const gone = vi.fn()
    // The in_city handler answers true, which is how the test puts the player in a place. Both
    // handles must go at the end, or later tests would still be in the city.
    const handles = [on('goto_module', gone), on('in_city', () => true)]
    back()
    expect([gone.mock.calls, quit.mock.calls.length]).toEqual([[['world', true]], 0])
    for (const handle of handles) handle.dispose()
  })

  // Four presses under a guide: the first closes the question that has a way back, the second
  // opens TopConfirm, the third withdraws it, the fourth opens a new one. Only the tap on yes
  // reaches the shell.
  test('asks above a guide, and takes the question back', () => {
    changeGuiding(true)
    UI.openTopBox(new Question(true))
    back()
    expect(UI.hasUIComponent('ConfirmSkin')).toBe(false)
    back()
    const question = TopConfirm.open!
    expect(getSessionValue('TopConfirm')).toBe(1)
    back()
    expect([TopConfirm.open, getSessionValue('TopConfirm'), shell.calls]).toEqual([null, 0, []])
    back()
    expect(TopConfirm.open).not.toBe(question)
    TopConfirm.open!.yesBtn.dispatchEvent(new TouchEvent(TouchEvent.TAP))
    expect(shell.calls).toEqual(['exitGame:'])
  })
})
