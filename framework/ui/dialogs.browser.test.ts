/*
 * Drives the dialogs, tooltips, motions, tab bars and badges on a real test stage, with a clock
 * that moves only when a test asks. The setup hands that stage to the UI and registers small skins
 * before any dialog opens, since the views take their parts from them. Tests then open something,
 * let frames pass or touch the stage, and read the state of the live objects. Stage, clock and
 * style are shared, so the cleanup after each test puts back the style fields that tests change.
 */
import { afterAll, afterEach, beforeAll, describe, expect, it, vi } from 'vitest'
import type { Stage } from '../../engine/display/stage'
import { newTestStage } from '../../engine/display/testStage'
import { TouchDispatcher, TouchEvent } from '../../engine/display/touch'
import { setClock } from '../../engine/time/clock'
import { runFrame } from '../../engine/time/frame'
import { getLocale } from '../data/locale'
import { RedPointManager } from '../data/redPoint/redPointManager'
import { RedBaseRule } from '../data/redPoint/redRule'
import { on } from '../runtime/events'
import '../ombrel'
import { BoxAnimation, ButtonAnimation } from './animations'
import { TabBarBehavior } from './behaviors/tabBarBehavior'
import { confirm, getConfirm } from './confirm'
import { RedPointView } from './redPointView'
import { JSONParseClass } from './skins/jsonParseClass'
import { style } from './style'
import { type TooltipItem, tooltip } from './tooltip'
import { UI } from './ui'
import { UIComponent } from './uiComponent'
import { TabBar } from './widgets/lists'

let stage: Stage
/**
 * Runs on through all tests and is never set back, so tests may count only on the time between two
 * steps.
 */
let time = 0
/** Lets frames pass for so long. */
function pass(ms: number): void {
  // The end is fixed once, before time moves. Steps are at most 50 ms and the last one is cut to
  // fit: 120 ms would run frames of 50, 50 and 20.
  for (const end = time + ms; time < end; ) {
    time += Math.min(50, end - time)
    runFrame(false)
  }
}

beforeAll(async () => {
  stage = await newTestStage()
  setClock(() => time)
  UI.setRoot(stage.root)
  getLocale().add({ module: 'test', sure: '确定离开<b>吗</b>？' })
  const button = (label: string) => ({ $t: 'ombrel.Button', width: 50, height: 50, label })
  // The parts become members of the dialog, and the bindings fill them from its data. The text
  // label has no binding because the dialog sets its text flow itself. Buttons are 50 wide and
  // start at 0, 100 and 200, which decides what the touches below hit.
  const dialog = {
    $bs: { width: 400, height: 300, $eleC: ['title', 'textLabel', 'yesBtn', 'noBtn', 'closeBtn'] },
    $sP: ['title', 'textLabel', 'yesBtn', 'noBtn', 'closeBtn'],
    $b: [
      { $bd: ['hostComponent.data.title'], $bt: 'title', $bp: 'text' },
      { $bd: ['hostComponent.data.yes'], $bt: 'yesBtn', $bp: 'label' },
      { $bd: ['hostComponent.data.showNo'], $bt: 'noBtn', $bp: 'visible' },
    ],
    title: { $t: 'ombrel.Label' },
    textLabel: { $t: 'ombrel.Label' },
    yesBtn: button(''),
    noBtn: { ...button(''), x: 100 },
    closeBtn: { ...button(''), x: 200 },
  }
  JSONParseClass.setData({
    ConfirmSkin: dialog,
    OtherConfirmSkin: dialog,
    TooltipSkin: {
      $bs: { width: 700, height: 57, $eleC: ['label'] },
      $sP: ['label'],
      label: { $t: 'ombrel.Label' },
    },
  } as never)
})
afterEach(() => {
  UI.clearBox()
  style.animation.box = undefined
  style.tooltip.onlyOne = false
})
afterAll(() => {
  setClock(null)
  stage.dispose()
})

describe('the confirm dialog', () => {
  it('asks with the style’s texts and gives the answer', async () => {
    const removed = vi.fn()
    const listener = on('remove_confirm', removed)
    const answer = confirm('test@sure')
    const dialog = UI.getUIComponent('ConfirmSkin')
    expect([dialog.title.text, dialog.textLabel.text, dialog.yesBtn.label]).toEqual([
      '温馨提示',
      '确定离开吗？',
      '确定',
    ])
    // Only a text was given, so both flags come from the style's button texts not being empty.
    expect(dialog.options).toMatchObject({ showClose: true, showYes: true, showNo: true })
    new TouchDispatcher(stage).begin(205, 5)
    dialog.closeBtn.dispatch(TouchEvent.TAP)
    // The callback resolves the promise and removes the dialog in the same call, so once the
    // answer is here the stage is already null.
    expect(await answer).toBe('close')
    expect([dialog.stage, removed.mock.calls.length]).toEqual([null, 1])
    listener.dispose()
  })

  it('hides buttons without a text, takes another skin and lets callers change the options', () => {
    const transform = vi.fn((options) => ({ ...options, title: 'T' }))
    // An empty text is not undefined, so the style does not replace it and the button is hidden.
    // The other skin makes the dialog ready twice, but the first run returns early, which is why
    // the transform runs once.
    const dialog: any = getConfirm({ text: 'x', no: '', skinName: 'OtherConfirmSkin' }, transform)
    expect(dialog.options).toMatchObject({ showNo: false, showYes: true, showButtonGroup: true })
    expect([dialog.noBtn.visible, dialog.title.text, transform.mock.calls.length]).toEqual([false, 'T', 1])
    expect(getConfirm({ showNo: false }).options).toMatchObject({ no: '取消', showNo: false })
  })

  it('answers once, however often it is tapped while it goes', () => {
    style.animation.box = new BoxAnimation()
    const dialog: any = getConfirm('x')
    const answered = vi.fn(() => UI.remove(dialog))
    dialog.setCallback(answered)
    const finger = new TouchDispatcher(stage)
    // No frame runs between the two taps, so a closing motion begun by the first has had no time
    // to end.
    for (let i = 0; i < 2; i++) {
      finger.begin(5, 5)
      finger.end(5, 5)
    }
    expect(answered.mock.calls).toEqual([['yes']])
  })
})

describe('tooltips', () => {
  const shown = () =>
    UI.instance._tooltipLayer.children.flatMap((stack) =>
      [...(stack as UIComponent).children].map((item) => item as TooltipItem & { label: any }),
    )

  it('stack upwards from the middle of the screen and go after two seconds', () => {
    for (const text of ['a', 'b', '<b>c</b>']) tooltip(text)
    pass(50)
    // The oldest stands highest; the rows are 57 apart, the height of the skin: 553, 610, 667.
    expect(shown().map(({ label, x, y }) => [label.text, x, y])).toEqual([
      ['a', 375, 553],
      ['b', 375, 610],
      ['c', 375, 667],
    ])
    // 2350 ms after opening all are still there; at 2600 ms they are gone.
    pass(2300)
    expect(shown()).toHaveLength(3)
    pass(250)
    expect(shown()).toHaveLength(0)
    tooltip('d')
    expect(shown()[0]).toMatchObject({ alpha: 1, scaleX: 2 })
    pass(2700)
  })

  it('can be a single one that takes the newest text', () => {
    style.tooltip.onlyOne = true
    tooltip('a')
    pass(1500)
    tooltip('b')
    pass(2250)
    // 3750 ms after the first text but only 2250 after the second: the new text has started the
    // time afresh.
    expect(shown().map(({ label, alpha }) => [label.text, alpha])).toEqual([['b', 1]])
    pass(300)
    expect(shown()).toHaveLength(0)
  })
})

describe('stock motions', () => {
  it('grow each button from its own size and give it back', () => {
    const motion = new ButtonAnimation()
    const [big, small] = [new UIComponent(), new UIComponent()]
    small.scaleX = small.scaleY = 0.5
    for (const target of [big, small]) {
      motion.show(target)
      pass(50)
      motion.hide(target)
      pass(50)
      motion.show(target)
      pass(150)
    }
    // The growth is added, not multiplied: 0.5 becomes 0.6, not 0.55. The motions cut short before
    // must not be taken for the button's own size, or it would drift.
    expect([big.scaleX, small.scaleX]).toEqual([1.1, 0.6])
    for (const target of [big, small]) motion.hide(target)
    pass(150)
    expect([big.scaleX, small.scaleX]).toEqual([1, 0.5])
  })

  it('leave a box as it was, for its next opening', () => {
    const done = vi.fn()
    const motion = new BoxAnimation()
    const view = Object.assign(new UIComponent(), { box: new UIComponent(), rect: new UIComponent() })
    view.rect.alpha = 0.6
    motion.show(view, done)
    expect(view.box).toMatchObject({ alpha: 0, scaleX: 0.5 })
    pass(100)
    motion.hide(view, done)
    pass(100)
    motion.show(view, done)
    // Both motions so far were interrupted, and an interrupted one does not report that it is
    // done.
    expect(done).not.toHaveBeenCalled()
    pass(350)
    expect(done).toHaveBeenCalledOnce()
    motion.hide(view, done)
    pass(250)
    expect([view.box.scaleX, view.box.alpha, view.rect.alpha, done.mock.calls.length]).toEqual([1, 1, 0.6, 2])
    // Without a box there is nothing to move, so done is called at once, with no frame passing.
    motion.hide(new UIComponent(), done)
    expect(done).toHaveBeenCalledTimes(3)
  })
})

it('tab bars show the first page and go back when a change is refused', () => {
  const heard: string[] = []
  const view = Object.assign(new UIComponent(), { tabs: new TabBar() })
  const tabs = new TabBarBehavior('tabs')
  tabs.add({ key: 'a', label: 'A', onSelect: () => heard.push('select a') }).add({ label: 'B' })
  tabs.onChange((name) => {
    heard.push(name)
    return name !== 'B'
  })
  view.addBehavior(tabs)
  view.addChild(view.tabs)
  stage.addChild(view)
  // The tab's own handler comes before the common one, which gets the key; a tab without a key is
  // told by its label, as B is below.
  expect(heard).toEqual(['select a', 'a'])
  view.tabs.selectedIndex = 1
  view.tabs.dispatch('change')
  expect([view.tabs.selectedIndex, heard.pop()]).toEqual([0, 'B'])
  stage.removeChild(view)
})

it('tabs that come after their view are told of by the first tap', () => {
  const chosen = vi.fn()
  const view = Object.assign(new UIComponent(), { tabs: new TabBar() })
  view.addChild(view.tabs)
  stage.addChild(view)
  const tabs = new TabBarBehavior('tabs').onChange(chosen)
  view.addBehavior(tabs)
  tabs.add({ label: 'A' })
  // The bar needs a frame to make the element for the late tab before it can be tapped.
  runFrame(false)
  view.tabs.getElementAt(0)!.dispatch(TouchEvent.TAP)
  expect(chosen.mock.calls).toEqual([['A']])
  stage.removeChild(view)
})

describe('badges', () => {
  it('follow the rule they are named after while they are on the stage', () => {
    const badge = new RedPointView()
    const changed = vi.fn()
    badge.addEventListener('change', changed)
    stage.addChild(badge)
    // Named before the rule exists: the badge looks it up only just before drawing, so a rule
    // registered in the same frame is found.
    badge.funName = '背包|道具'
    const rule = new RedBaseRule('背包|道具')
    RedPointManager.injection(rule)
    runFrame(false)
    expect([badge.visible, changed.mock.calls.length]).toEqual([false, 1])
    rule.updateVisible(true)
    expect([badge.visible, changed.mock.calls.length]).toEqual([true, 2])
    stage.removeChild(badge)
    rule.updateVisible(false)
    // Leaving the stage ended the following, so the badge keeps its last state until it enters
    // again and the rule calls it at once.
    expect(badge.visible).toBe(true)
    stage.addChild(badge)
    expect(badge.visible).toBe(false)
    badge.funName = 'nobody'
    stage.removeChild(badge)
    // The lookup queued by the new name runs now, finds the badge off the stage and follows
    // nothing.
    runFrame(false)
    expect(rule.hasCallback((badge as any).update, badge)).toBe(false)
  })
})
