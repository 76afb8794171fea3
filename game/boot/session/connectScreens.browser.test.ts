/*
 * Checks the dialogs and the clean-up that connectScreens plugs into the session's screens, on a
 * real stage with empty skins. The tests share one UI, so each has to leave no component open and
 * put changed animations back. The number of open components tells what was closed, and the list
 * of answers tells which askers went on.
 */
import { beforeAll, expect, test } from 'vitest'
import { newTestStage } from '../../../engine/display/testStage'
import { Skin } from '../../../engine/ui/skin'
import { style } from '../../../framework/ui/style'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { beginSession, stopSession } from '../../core/session/onSessionEnd'
import { type ConfirmOptions, screens } from '../../core/session/screens'
import { connectScreens } from './connectScreens'

class EmptySkin extends Skin {}

class View extends UIComponent {
  constructor() {
    super()
    this.skinName = EmptySkin
  }
}

beforeAll(async () => {
  const stage = await newTestStage()
  UI.setRoot(stage.root)
  style.confirm.skinName = EmptySkin
  connectScreens({ showLock() {}, hideLock() {} })
})

const open = () => UI.instance._components.length
/**
 * A timer runs after all promise callbacks already waiting, so answers given before it have
 * arrived.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve))

test('a question that goes without an answer was closed, so that its asker goes on while his player is there', async () => {
  // Held in a variable because closeConfirm compares the options by identity; an equal object
  // would close nothing.
  const question = { text: 'a' }
  const answers: string[] = []
  const asked = (options: ConfirmOptions) =>
    void screens.confirm(options).then((answer) => answers.push(`${options.text} ${answer}`))
  asked(question)
  asked({ text: 'b' })
  asked({ text: 'c' })
  screens.closeConfirm(question)
  expect(open()).toBe(2)
  // Its own answer takes a question away, too.
  UI.getUIComponentAll<any>('ConfirmSkin').at(-1).callback('yes')
  expect(open()).toBe(1)
  await settle()
  expect(answers.sort()).toEqual(['a close', 'c yes'])
  // With the session stopped, closing "b" still removes the dialog, but its asker hears nothing:
  // the count stays at two.
  stopSession()
  screens.closeConfirm()
  expect(open()).toBe(0)
  await settle()
  expect(answers.length).toBe(2)
  // The last word leads on however it goes, unless the game begins anew meanwhile.
  for (const text of ['d', 'e']) {
    // "d" is closed with no stop since it was asked and gets its answer; "e" has one in between
    // and gets none.
    asked({ text })
    if (text === 'e') stopSession()
    screens.closeConfirm()
    await settle()
  }
  expect(answers.slice(2)).toEqual(['d close'])
  // Gives the following tests a running session again.
  beginSession()
})

test('nothing of the old game stays open for the next login', () => {
  UI.runScene(View)
  UI.showPanel(View)
  UI.setMenu(View)
  UI.openBox(View)
  screens.platformConfirm({ text: 'b' })
  screens.closeAll()
  expect(open()).toBe(0)
})

test('nor does a view that was on its way out', () => {
  const animation = style.animation.box
  // This hide never reports that it is done, so the removed view stays on stage until closeAll
  // finishes it.
  style.animation.box = { show: () => {}, hide: () => {} }
  const view = UI.openBox(View)
  UI.remove(view)
  expect(view.stage).toBeTruthy()
  screens.closeAll()
  expect(view.stage).toBeNull()
  style.animation.box = animation
})

test('nor do boxes that follow others, at once or in their turn', () => {
  const animation = style.animation.box
  style.animation.box = { show: () => {}, hide: (_view, done) => setTimeout(done, 10) }
  // Each exit opens the next box, so one pass over the open views is not enough. The check comes
  // without waiting, although hide takes 10 ms: closeAll has to be through when it returns.
  UI.openBox(View).exit(() => UI.openBox(View).exit(() => UI.openBox(View)))
  void UI.openSeqBox(View)
  void UI.openSeqBox(View)
  screens.closeAll()
  expect(open()).toBe(0)
  style.animation.box = animation
})
