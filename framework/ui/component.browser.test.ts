/*
 * Checks how views live on a real stage: the order of their enter, ready, data and exit calls,
 * what they release on leaving, and how names, behaviours, tap throttling and full size follow the
 * stage. Recording subclasses of both view kinds log each hook, and the tests compare that log
 * after every step. All tests share one stage, and some replace the clock, timers or error
 * reporting, so they put these back before the next test runs.
 */
import { afterAll, beforeAll, describe, expect, it, vi } from 'vitest'
import type { Stage } from '../../engine/display/stage'
import { newTestStage } from '../../engine/display/testStage'
import { TouchEvent } from '../../engine/display/touch'
import { Event, PropertyEvent } from '../../engine/events/event'
import { setClock } from '../../engine/time/clock'
import { Binding } from '../../engine/ui/binding'
import { Group } from '../../engine/ui/group'
import { Skin } from '../../engine/ui/skin'
import { display } from '../runtime/display'
import { put } from '../runtime/events'
import { Component } from './component'
import { nameTable } from './nameTable'
import { setButtonThrottle } from './press'
import { newUI } from './setSkin'
import { UIComponent } from './uiComponent'

let stage: Stage
beforeAll(async () => {
  // The framework reads its stage from display, so it has to be set before any view is made or
  // added.
  display.stage = stage = await newTestStage()
})
afterAll(() => stage.dispose())

class TestSkin extends Skin {}

/** Writes down its life. */
function recorder<T extends new () => Component | UIComponent>(Base: T) {
  return class extends (Base as new () => UIComponent) {
    log: unknown[][] = []
    override onEnter(...args: unknown[]) {
      this.log.push(['enter', ...args])
    }
    override onReady(...args: unknown[]) {
      this.log.push(['ready', ...args])
    }
    override onDataUpdate(value: unknown, key: string) {
      this.log.push(['data', value, key])
    }
    override onExit() {
      this.log.push(['exit'])
    }
    take() {
      // Empties the log as it returns it, so each expectation sees only what happened since the
      // last one.
      return this.log.splice(0)
    }
  }
}
const View = recorder(UIComponent)
const Part = recorder(Component)

// Both kinds must pass the same life cycle tests, although each runs the steps from its own class.
describe.each([
  ['UIComponent', View],
  ['Component', Part],
])('the life of a %s', (_name, Kind) => {
  it('is ready once it is on the stage and skinned, whichever comes last', () => {
    const early = new Kind()
    early.skinName = TestSkin
    stage.addChild(early)
    expect(early.take()).toEqual([['enter'], ['ready']])

    const late = new Kind()
    stage.addChild(late)
    // There is no skin yet, so the value is held and reaches onDataUpdate only after onReady.
    late.setData(1, 'a')
    expect(late.take()).toEqual([['enter']])
    late.skinName = TestSkin
    expect(late.take()).toEqual([['ready'], ['data', 1, 'a']])
    stage.removeChild(late)
    // The value 1 counts as present, so leaving clears it with null, after onExit.
    expect(late.take()).toEqual([['exit'], ['data', null, 'a']])
    stage.addChild(late)
    // The skin stays on, so entering again is enough for onReady; the cleared key brings no data
    // call.
    expect(late.take()).toEqual([['enter'], ['ready']])
    stage.removeChildren()
  })

  it('holds the last value of each key until it has a skin', () => {
    const view = new Kind()
    const loaded = vi.fn(() => view.setData('late', 'b'))
    view.runOnSkinLoad(loaded)
    // Key 'a' is set twice: the later value 3 replaces 1 but keeps the first place in the map,
    // hence the order a, b, data.
    view.setData(1, 'a').setData(2, 'b').setData(3, 'a').data = 0
    expect(view.log).toEqual([])
    view.skinName = TestSkin
    expect(view.take()).toEqual([
      ['data', 3, 'a'],
      ['data', 2, 'b'],
      ['data', 0, 'data'],
      ['data', 'late', 'b'],
    ])
    expect(loaded).toHaveBeenCalledOnce()
  })

  it('clears present data at exit unless it is kept, and ends although a view sets it again', () => {
    class Stubborn extends Kind {
      override onDataUpdate(value: unknown, key: string) {
        super.onDataUpdate(value, key)
        if (value === null) this.setData('again', key)
      }
    }
    const view = new Stubborn()
    view.skinName = TestSkin
    stage.addChild(view)
    // Zero is not present data, so exit leaves it alone and only 'hero' is cleared.
    view.data = 0
    view.setData('x', 'hero')
    view.take()
    stage.removeChild(view)
    // Answering null with a new value must not clear the key again: the release walks a copy of
    // the keys, so it ends after one round.
    expect(view.take()).toEqual([['exit'], ['data', null, 'hero'], ['data', 'again', 'hero']])
    stage.addChild(view.keepBindData(true))
    stage.removeChild(view)
    // setData writes the member of that name, so hero can be read from the view itself.
    expect(view).toMatchObject({ hero: 'again', data: 0 })
  })

  it('leaves the stage although it cannot take the cleared data', () => {
    class Careless extends Kind {
      override onDataUpdate(value: unknown) {
        ;(value as string).trim()
      }
    }
    // Silences the reported error and counts it, so that the expected failure does not surface as
    // an uncaught one.
    const reported = vi.spyOn(globalThis, 'reportError').mockImplementation(() => {})
    const view = new Careless()
    view.skinName = TestSkin
    stage.addChild(view)
    // The string can be trimmed; only the null at exit throws. The disposal list comes after the
    // clearing and must still be released.
    view.data = 'x'
    const released = vi.fn()
    view.disposeArr.push({ dispose: released })
    stage.removeChild(view)
    expect([view.parent, released.mock.calls.length, reported.mock.calls.length]).toEqual([null, 1, 1])
    reported.mockRestore()
  })

  it('lets go of its listeners and timers when it leaves', async () => {
    vi.useFakeTimers()
    const view = new Kind()
    const heard = vi.fn()
    stage.addChild(view)
    view.on('some_event' as string, heard)
    view.delayFun(heard, 50)
    put('some_event' as string, 1)
    stage.removeChild(view)
    put('some_event' as string, 2)
    vi.advanceTimersByTime(100)
    // A second bus call would show as [2], and a timer that survived as an empty argument list;
    // the clock has gone past its 50 ms.
    expect(heard.mock.calls).toEqual([[1]])
    // The getter makes a new list after the release, so an empty one shows that nothing was
    // carried over.
    expect(view.disposeArr).toEqual([])
    vi.useRealTimers()
  })
})

it('shows skins the data that is set on the view', () => {
  const view = new View()
  const label = { text: '' }
  // Bindings are told before the view looks for a skin, so the label changes although this view
  // has none.
  Binding.bindProperty(view, ['data', 'name'], label, 'text')
  view.data = { name: 'Lin' }
  expect(label.text).toBe('Lin')
})

it('registers names of views on the stage, and only forgets its own', () => {
  const named = new Part()
  named.name = 'hero'
  // Off the stage a name is only stored; entering registers it.
  expect(nameTable.has('hero')).toBe(false)
  stage.addChild(named)
  expect(nameTable.get('hero')).toBe(named)
  const newer = new View()
  stage.addChild(newer)
  // Naming a view on the stage takes the entry over at once. When the older holder leaves, the
  // entry is no longer its own and must stay.
  newer.setName('hero')
  stage.removeChild(named)
  expect(nameTable.get('hero')).toBe(newer)
  stage.removeChild(newer)
  expect(nameTable.has('hero')).toBe(false)
  const early = new View().setName('early')
  stage.addChild(early)
  // The two kinds differ here: a View named beforehand is not registered by entering, while the
  // Part above was.
  expect(nameTable.has('early')).toBe(false)
  stage.removeChild(early)
})

describe('behaviours', () => {
  it('are entered and left once, in order, with the view', () => {
    const log: string[] = []
    const view = new View()
    const first = { name: 'a', type: 't', enter: () => log.push('+a'), exit: () => log.push('-a') }
    view.addBehavior(first).enter((each) => log.push(`+b ${each === view}`))
    stage.addChild(view)
    // Added while the view is on the stage, these two have only an exit to run.
    view.exit(() => log.push('-c')).addBehavior({ name: 'd', exit: () => log.push('-d') })
    expect(log.splice(0)).toEqual(['+a', '+b true'])
    expect(view.removeBehaviorByName('d')).toBe(true)
    expect(view.getBehaviorByName('d')).toBeNull()
    // Removing a behaviour from a view on the stage runs its exit at once, so 'd' is missing when
    // the view leaves.
    expect(log.splice(0)).toEqual(['-d'])
    stage.removeChild(view)
    stage.addChild(view)
    stage.removeChild(view)
    // The second round on the stage adds nothing to the log, yet the behaviour can still be found
    // by its type.
    expect(log).toEqual(['-a', '-c'])
    expect(view.getBehaviorsByType('t')).toEqual([first])
  })

  it('follow a part and call with the view', () => {
    const view = Object.assign(new View(), { slider: new Group() })
    const heard = vi.fn()
    // One part is given by name and the other as the object itself; both callbacks get the view,
    // and the receiver defaults to null.
    view.change('slider', heard, 'me').propertyChange(view.slider, heard)
    stage.addChild(view)
    view.slider.dispatch(Event.CHANGE)
    view.slider.dispatch(PropertyEvent.PROPERTY_CHANGE)
    expect(heard.mock.calls).toEqual([[view], [view]])
    expect(heard.mock.contexts).toEqual(['me', null])
    stage.removeChild(view)
    view.slider.dispatch(Event.CHANGE)
    expect(heard).toHaveBeenCalledTimes(2)
  })
})

it('drops taps that follow too quickly on buttons only', () => {
  let time = 0
  setClock(() => time)
  setButtonThrottle(300)
  const view = new View()
  // A part counts as a button if it has a throttle member, even false, which takes the general 300
  // ms. Taps at 0, 400 and 2100 then pass, giving 3; with 2000 ms only 0 and 2100 pass, giving 2;
  // without the member all 5 do.
  const taps = [false, 2000, undefined].map((throttle) => {
    const part = Object.assign(new Group(), throttle === undefined ? {} : { throttle })
    const tapped = vi.fn()
    view.tap(part, tapped)
    for (const at of [0, 200, 400, 600, 2100]) {
      time = at
      part.dispatch(TouchEvent.TAP)
    }
    return tapped.mock.calls.length
  })
  expect(taps).toEqual([3, 2, 5])
  setButtonThrottle(0)
  setClock(null)
})

it('fills the stage and follows its size until it leaves', () => {
  const view = newUI('').full()
  // The size is already right before the view is added, since it comes from display's stage.
  expect([view.width, view.height]).toEqual([750, 1334])
  stage.addChild(view)
  stage.setLayoutSize(750, 1600)
  expect(view.height).toBe(1600)
  stage.removeChild(view)
  // Gives the stage its old size back and shows that a view that has left keeps its 1600.
  stage.setLayoutSize(750, 1334)
  expect(view.height).toBe(1600)
})
