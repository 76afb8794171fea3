/*
 * Drives the UI manager on a real test stage and checks the order in which views are opened,
 * shown, hidden and removed. Views, events and hooks all write to one shared log, which the tests
 * compare or empty as they go. Layers and views are shared through UI.instance, so the cleanup
 * after each test closes everything, finishing hide animations that were left open. Further tests
 * cover finding views, stacked and queued boxes, failing views and memory.
 */
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'
import { cdp } from 'vitest/browser'
import type { Stage } from '../../engine/display/stage'
import { newTestStage } from '../../engine/display/testStage'
import { callLater, runFrame } from '../../engine/time/frame'
import { Skin } from '../../engine/ui/skin'
import '../ombrel'
import { on } from '../runtime/events'
import { hooks } from '../runtime/hooks'
import { Component } from './component'
import { JSONParseClass } from './skins/jsonParseClass'
import { style } from './style'
import { UI } from './ui'
import { ComponentType, UIComponent } from './uiComponent'
import { UIEvent } from './uiEvent'
import { Button } from './widgets/button'

let stage: Stage
let log: string[] = []

/**
 * An empty skin given as a class, so these views need no layout file.
 */
class TestSkin extends Skin {}

class View extends UIComponent {
  /**
   * Without an id a view logs under the name of its class, so UI.openBox(A) writes "A init".
   */
  constructor(readonly id = new.target.name) {
    super()
    this.skinName = TestSkin
  }
  override init(...args: unknown[]) {
    log.push(`${this.id} init ${args}`)
  }
  override onEnter(...args: unknown[]) {
    log.push(`${this.id} enter ${args}`)
  }
  override onReady(...args: unknown[]) {
    log.push(`${this.id} ready ${args}`)
  }
  override onExit() {
    log.push(`${this.id} exit`)
  }
}
class A extends View {}
class B extends View {}
class SubA extends A {}

/**
 * Keeps the done callback of each hide instead of calling it, so that a test decides when a view
 * has finished leaving.
 */
const animation = {
  ends: [] as (() => void)[],
  show: (view: View) => log.push(`${view.id} shows`),
  hide(view: View, done: () => void) {
    log.push(`${view.id} hides`)
    this.ends.push(done)
  },
}

const events = (event: UIEvent) => log.push(`${event.type} ${(event.component as View).id}`)
/**
 * The ids of the visible views on the box layer, from the lowest to the topmost.
 */
const shown = () => UI.instance._boxLayer.children.filter((each) => each.visible).map((each: any) => each.id)

beforeAll(async () => {
  stage = await newTestStage()
  UI.setRoot(stage.root)
  UI.instance.addEventListener(UIEvent.ADD, events)
  UI.instance.addEventListener(UIEvent.REMOVE, events)
  // Registered once for the whole run, so the lines of hooks and events turn up in the log of
  // every test.
  hooks.ui.register({
    onAdd: (view) => log.push(`${view.id} hook add`),
    onRemove: (view) => log.push(`${view.id} hook remove`),
  })
})
beforeEach(() => {
  log = []
})
afterEach(() => {
  // The animations go first, or the removals below would start new hides that wait for their end.
  style.animation.scene = style.animation.box = undefined
  for (const type of [1, 2, 3, 4, 5]) UI.remove(type)
  // Ends what a test left open; splice empties the list, so nothing is ended twice.
  for (const end of animation.ends.splice(0)) end()
})
afterAll(() => stage.dispose())

describe('opening and removing', () => {
  it('runs all steps in their order, the old scene before the new one', () => {
    UI.runScene(A, 1, 2)
    // Taking everything out of the log lets the next check start from an empty one.
    expect(log.splice(0)).toEqual(['A init 1,2', 'A enter 1,2', 'A ready 1,2', 'ADD A', 'A hook add'])
    UI.runScene(B)
    // Without an animation the old scene is completely gone before init of the new one. The space
    // at the end of "B init " is left by the empty arguments.
    expect(log.slice(0, 4)).toEqual(['A hook remove', 'A exit', 'REMOVE A', 'B init '])
    expect(UI.getUIComponent(ComponentType.Scene)).toBeInstanceOf(B)
  })

  it('shows a frame later and hides before it leaves the stage, taking no taps meanwhile', () => {
    style.animation.box = animation
    const box = UI.openBox(A)
    expect(log.pop()).toBe('A hook add')
    // Opening alone does not start the animation; it begins with the frame.
    runFrame(false)
    expect(log.splice(0).pop()).toBe('A shows')
    box.once(UIEvent.REMOVE, () => log.push('told'))
    expect(UI.remove(box)).toBe(true)
    // The view's own listeners hear of the removal before those of the UI, and both before the
    // animation has ended.
    expect(log.splice(0)).toEqual(['A hook remove', 'A hides', 'told', 'REMOVE A'])
    // While it hides, the box no longer counts as open, though it is still on the stage.
    expect([box.touchChildren, UI.hasUIComponent(A), box.stage]).toEqual([false, false, stage])
    animation.ends.pop()!()
    expect([box.touchChildren, box.visible, box.stage]).toEqual([true, false, null])
    // The exit comes only now, when the box has really left the stage.
    expect(log).toEqual(['A exit'])
  })

  it('is never drawn before its animation has begun', () => {
    style.animation.box = animation
    // Opens the box in the middle of a frame; the animation has to begin within that same frame.
    callLater(() => UI.openBox(A))
    runFrame(false)
    expect(log.pop()).toBe('A shows')
  })

  it('lets a view that is opened again on its way out leave first, and then keeps it', () => {
    style.animation.box = animation
    const box = UI.openBox(A)
    UI.remove(box)
    log = []
    UI.openBox(box, 'again')
    // Opening again does not wait for the hide: the exit is made up for at once, and then the view
    // enters anew.
    expect(log.slice(0, 4)).toEqual(['A exit', 'A init again', 'A enter again', 'A ready again'])
    // The late end of the old hide must not take away the box that has been opened again.
    animation.ends.pop()!()
    expect([box.stage, box.visible, box.touchEnabled]).toEqual([stage, true, true])
  })

  it('counts a view once that is opened twice', () => {
    const box = UI.openBox(A)
    const other = UI.openBox(B)
    UI.openBox(box, 'again')
    // Opened again, the box moves behind the other one instead of being listed twice.
    expect(UI.getUIComponentAll(ComponentType.Box)).toEqual([other, box])
    UI.remove(box)
    expect(log.filter((each) => each === 'REMOVE A')).toHaveLength(1)
  })

  // The view is removed during init, before it is on a layer. The caller still gets it back, only
  // without a parent.
  it('does not put a view on its layer that removed itself at once', () => {
    class Shy extends View {
      override init() {
        UI.remove(this)
      }
    }
    expect(UI.openBox(Shy).parent).toBeNull()
    expect(UI.hasUIComponent(Shy)).toBe(false)
  })

  it('opens a view although a part of it fails', () => {
    const reported = vi.spyOn(globalThis, 'reportError').mockImplementation(() => {})
    class Broken extends Component {
      override onEnter() {
        throw new Error('no such hero')
      }
    }
    const panel = new View('panel')
    const button = new Button()
    // The failing part comes first, so the button shows that the parts after it still enter.
    for (const part of [new Broken(), button]) panel.addChild(part)
    UI.showPanel(panel)
    // The error is passed to reportError once and does not stop the opening.
    expect([button.isEnter, log.at(-1), reported.mock.calls.length]).toEqual([true, 'panel hook add', 1])
    reported.mockRestore()
  })

  // Lets init, both animation steps, both hooks and the REMOVE listeners throw, and then checks
  // that views still come and go and that the queue moves on.
  it('goes on though whoever hears of it fails, or the view itself', () => {
    const reported = vi.spyOn(globalThis, 'reportError').mockImplementation(() => {})
    const fail = () => {
      throw new Error('broken')
    }
    class Broken extends View {
      override init = fail
    }
    style.animation.box = { show: fail, hide: fail }
    const hook = hooks.ui.register({ onAdd: fail, onRemove: fail })
    const [scene, box] = [UI.runScene(Broken), UI.openBox(Broken)]
    UI.openSeqBox(new View('queued'))
    UI.openSeqBox(new View('next'))
    for (const view of [scene, box]) {
      expect(view.stage).toBe(stage)
      view.once(UIEvent.REMOVE, fail)
    }
    // The first box is the broken one, so this removes "queued", and "next" has to follow although
    // the hide throws.
    UI.remove(UI.getUIComponentAll(ComponentType.Box)[1])
    UI.runScene(B)
    UI.remove(box)
    hook.dispose()
    expect(shown()).toEqual(['next'])
    expect(UI.instance._sceneLayer.children.map((view) => (view as View).id)).toEqual(['B'])
    UI.remove(ComponentType.Box)
    expect(shown()).toEqual([])
    reported.mockRestore()
  })

  // The constructor throws before there is a new box, so the box below must not have been hidden
  // for it.
  it('leaves the stacked boxes as they are when the next cannot be made', () => {
    UI.openStackBox(new View('below'))
    class Impossible extends View {
      constructor() {
        super()
        throw new Error('no')
      }
    }
    expect(() => UI.openStackBox(Impossible)).toThrow('no')
    expect(shown()).toEqual(['below'])
  })

  it('survives listeners that remove others', () => {
    const [first, second] = [UI.openBox(A), UI.openBox(B)]
    // Removes the other box while all boxes are being removed; both must still be reported exactly
    // once.
    second.once(UIEvent.REMOVE, () => UI.remove(first))
    UI.remove(ComponentType.Box)
    expect(log.filter((each) => each.startsWith('REMOVE'))).toEqual(['REMOVE A', 'REMOVE B'])
  })
})

it('finds views by name, type, instance and exact class', () => {
  const top = UI.openTopBox(new View('top'))
  const a = UI.openBox(A)
  const sub = UI.openBox(SubA)
  const panel = UI.showPanel(B).setName('shop')
  // The top box was opened first but comes last, after the boxes of the lower layer.
  expect(UI.getUIComponentAll(ComponentType.Box)).toEqual([a, sub, top])
  // The subclass SubA is left out, as only the exact class counts.
  expect(UI.getUIComponentAll(A)).toEqual([a])
  expect(UI.getUIComponent('shop')).toBe(panel)
  expect(UI.getComponent('shop')).toBe(panel)
  expect([UI.isTopBoxChild(top), UI.isTopBoxChild(a)]).toEqual([true, false])
  expect(UI.getComponent('nobody')).toBeNull()
  // Names that the UI does not know are offered to listeners of this event; if they have no answer
  // either, the result is null.
  const answers = on('get_comp_by_name', (name) => (name === 'child' ? a : undefined))
  expect([UI.getComponent('child'), UI.getComponent('nobody')]).toEqual([a, null])
  answers.dispose()
  expect(UI.remove('')).toBe(false)
  // Removes the boxes for which the function returns true, and the top box is among them.
  UI.clearBox((box) => box !== sub)
  expect(UI.getUIComponentAll(ComponentType.Box)).toEqual([sub])
})

it('shows the topmost of stacked boxes only', () => {
  const boxes = ['1', '2', '3'].map((id) => UI.openStackBox(new View(id)))
  expect(shown()).toEqual(['3'])
  UI.remove(boxes[2])
  expect(shown()).toEqual(['2'])
  // Removing a hidden box from the bottom changes nothing about the one on show.
  UI.remove(boxes[0])
  expect(shown()).toEqual(['2'])
})

describe('queued boxes', () => {
  const open = () => UI.getUIComponentAll<View>(ComponentType.Box).map((box) => box.id)

  it('come one after the other', async () => {
    const first = await UI.openSeqBox(new View('first'))
    // Not awaited yet, because this promise settles only when the box opens, which needs the first
    // one to be removed.
    const second = UI.openSeqBox(new View('second'))
    expect(open()).toEqual(['first'])
    UI.remove(first)
    expect(open()).toEqual(['second'])
    UI.remove(await second)
  })

  it('of another group wait until the group is shown, and come by priority', async () => {
    const done = vi.fn()
    // Lower numbers come first and equal ones in the order they were added, which gives b, a, c.
    for (const [id, priority] of Object.entries({ a: 0, b: -1, c: 0 }))
      UI.openSeqBoxWithGroup('gifts', new View(id), priority)
    expect(open()).toEqual([])
    UI.showSeqBoxWithGroup('gifts').then(done)
    for (const id of ['b', 'a', 'c']) {
      expect(open()).toEqual([id])
      // Gives waiting promise callbacks a chance to run, so that a group reported as done too
      // early would be noticed.
      await Promise.resolve()
      expect(done).not.toHaveBeenCalled()
      UI.remove(ComponentType.Box)
    }
    await Promise.resolve()
    expect(done).toHaveBeenCalled()
    // A group with nothing left must resolve as well, or the test would hang here.
    await UI.showSeqBoxWithGroup('gifts')
  })

  it('go on after one that cannot be made or removes itself', async () => {
    class Broken extends View {
      constructor() {
        super()
        throw new Error('no')
      }
    }
    class Shy extends View {
      override init() {
        UI.remove(this)
      }
    }
    const first = await UI.openSeqBox(A)
    // The expectation is attached before the box is due, so the rejection is already handled when
    // it comes.
    const broken = expect(UI.openSeqBox(Broken)).rejects.toThrow('no')
    UI.openSeqBox(Shy)
    UI.openSeqBox(new View('last'))
    UI.remove(first)
    // The failed box and the one that removed itself are both passed over within the same removal.
    expect(open()).toEqual(['last'])
    await broken
  })
})

it('leaves nothing behind of closed views, though their data lives on', async () => {
  JSONParseClass.setData({
    LeakSkin: {
      $bs: { $eleC: ['lbl'] },
      $sP: ['lbl'],
      $b: [{ $bd: ['hostComponent.data.name'], $bt: 'lbl', $bp: 'text' }],
      lbl: { $t: 'ombrel.Label' },
    },
  })
  // The bindings watch this record, which outlives the panels and could keep them in memory
  // through its listeners.
  const record = { name: 'Lin' }
  // The panels are made inside a function that returns only weak references, so the test itself
  // holds none of them.
  const closed = Array.from({ length: 20 }, () => {
    const panel = UI.showPanel('LeakSkin')
    panel.data = record
    UI.remove(panel)
    return new WeakRef(panel)
  })
  // Runs what was put off to the next frame, as such work could still refer to a panel.
  runFrame(false)
  // Asks the browser for a real collection through its debugging protocol.
  await (cdp() as any).send('HeapProfiler.collectGarbage')
  // The engine may hold on to the very last one a little longer.
  expect(closed.filter((panel) => panel.deref()).length).toBeLessThan(3)
  // Using the record here keeps it alive until after the collection; otherwise it could have gone
  // together with the panels and proved nothing.
  expect(record.name).toBe('Lin')
})
