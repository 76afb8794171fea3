/*
 * Plays tweens against a clock that the tests move by hand. pass moves it on and runs one frame
 * without drawing, so a call stands for a single frame, however many steps fall into it, and
 * returns the target for checking. The tests share one target, emptied and put back to x 0 and y 0
 * before each; afterwards its tweens are removed, and one still active on another object fails the
 * test.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest'
import { setClock } from './clock'
import { Ease } from './ease'
import { runFrame } from './frame'
import {
  activeTweenCount,
  hasTweens,
  holdTweens,
  pauseTweens,
  removeTweens,
  resumeTweens,
  tween,
} from './tween'
import { TweenGroup, TweenItem } from './tweenGroup'

let time = 0
const target: Record<string, any> = {}

beforeEach(() => {
  time = 1000
  setClock(() => time)
  for (const name in target) delete target[name]
  Object.assign(target, { x: 0, y: 0 })
})
afterEach(() => {
  removeTweens(target)
  expect(activeTweenCount()).toBe(0)
  setClock(null)
})

function pass(ms: number): typeof target {
  time += ms
  runFrame(false)
  return target
}

describe('a chain', () => {
  it('reads start values when a step begins and lands exactly on the end', () => {
    tween(target).wait(100).to({ x: 100 }, 100).to({ x: 0, y: 10 }, 100)
    // The wait takes 100 of the first 150 ms and x is read only then, so halfway from 50 to 100
    // gives 75. The next 100 ms end that step and reach halfway from 100 to 0.
    pass(50).x = 50
    expect(pass(100).x).toBe(75)
    expect(pass(100).x).toBe(50)
    expect(pass(500)).toMatchObject({ x: 0, y: 10 })
    expect(hasTweens(target)).toBe(false)
  })

  it('loses no time between steps, and calls in order', () => {
    const log: unknown[] = []
    tween(target)
      .to({ x: 10 }, 10)
      .call(
        function (this: unknown, ...args: unknown[]) {
          log.push(this, ...args, target.x)
        },
        'me',
        [1, 2],
      )
      .set({ y: 5, label: 'done' })
      .to({ x: 30 }, 20)
    // The first step takes 10 of the 20 ms, the call and the set none; the other 10 bring x
    // halfway from 10 to 30.
    expect(pass(20)).toMatchObject({ x: 20, y: 5, label: 'done' })
    expect(log).toEqual(['me', 1, 2, 10])
  })

  it('goes round from the values it found at first', () => {
    tween(target, { loop: true }).to({ x: 100 }, 100)
    // At 100 ms x goes back to the 0 found at first, and 50 ms are left for the next round.
    // Without that return the round would run from 100 to 100.
    expect(pass(150).x).toBe(50)
    expect(pass(100).x).toBe(50)
  })

  it('does not hang on a loop without length', () => {
    let calls = 0
    tween(target, { loop: true }).call(() => calls++)
    pass(16)
    // One frame makes the call, rewinds, calls again and then gives up until the next frame, which
    // makes two.
    expect(calls).toBeGreaterThan(0)
    expect(calls).toBeLessThan(3)
  })

  it('can be lengthened while it runs and after it ended', () => {
    const chain = tween(target).to({ x: 10 }, 10)
    pass(5)
    chain.to({ x: 20 }, 10)
    expect(pass(15).x).toBe(20)
    expect(chain.running).toBe(false)
    // The ended chain keeps its place behind the finished steps, so only the new one plays, from
    // the 20 it finds.
    chain.to({ x: 0 }, 10)
    expect(pass(5).x).toBe(10)
    expect(pass(5).x).toBe(0)
  })

  it('reports every step to its listener and outlives a failing callback', () => {
    const reported: number[] = []
    const errors: unknown[] = []
    const report = globalThis.reportError
    globalThis.reportError = (error) => errors.push(error)
    tween(target, { ctx: reported, onChange: () => reported.push(target.x) })
      .call(() => {
        throw new Error('broken')
      })
      .to({ x: 10 }, 10)
    pass(5)
    pass(5)
    globalThis.reportError = report
    expect(reported).toEqual([5, 10])
    expect(errors).toHaveLength(1)
  })
})

it('tells its listener of the last step before what is called at the end, and of nothing after its removal', () => {
  const log: string[] = []
  tween(target, { onChange: () => log.push(`x ${target.x}`) })
    .to({ x: 10 }, 10)
    .call(() => log.push('end'))
    .call(() => removeTweens(target))
  pass(5)
  pass(5)
  pass(5)
  expect(log).toEqual(['x 5', 'x 10', 'end'])
})

it('plays groups kept as data as often as asked, beside other tweens of the same object', () => {
  const item = new TweenItem(target, [{ set: { shown: true } }, { wait: 10 }, { to: { x: 100 }, ms: 100 }])
  // An item without steps never starts a tween; playing and stopping it must still work.
  const group = new TweenGroup([item, new TweenItem({}, [])])
  tween(target).to({ y: 100 }, 200)
  group.play()
  expect(pass(60)).toMatchObject({ x: 50, y: 30, shown: true })
  group.stop()
  expect(pass(40)).toMatchObject({ x: 50, y: 50 })
  group.play()
  // The second play starts from the 50 where x was left: 10 ms of waiting, then half the way to
  // 100.
  expect(pass(60).x).toBe(75)
  expect(pass(100)).toMatchObject({ x: 100, y: 100 })
})

it('runs several tweens on one object, and removes all with their waits and calls', () => {
  let called = false
  tween(target).to({ x: 100 }, 100)
  tween(target)
    .wait(60)
    .call(() => (called = true))
  tween(target).to({ y: 100 }, 100, Ease.quadIn)
  expect(pass(50)).toMatchObject({ x: 50, y: 25 })
  removeTweens(target)
  expect(pass(100)).toMatchObject({ x: 50, y: 25 })
  expect(called).toBe(false)
})

it('stops at once when a callback removes the tweens', () => {
  tween(target)
    .call(() => removeTweens(target))
    .set({ x: 5 })
  expect(pass(10).x).toBe(0)
})

it('stands still while paused, and while the page is hidden', () => {
  tween(target).to({ x: 100 }, 100)
  pass(20)
  pauseTweens(target)
  pass(500)
  resumeTweens(target)
  expect(pass(20).x).toBe(40)
  holdTweens(true)
  pass(500)
  // The hold belongs to the module and not to a tween, so without this release the tweens of later
  // tests would stand still too.
  holdTweens(false)
  expect(pass(20).x).toBe(60)
})

it('puts an end value where there was no number to start from', () => {
  target.left = Number.NaN
  tween(target).to({ left: 8 }, 100)
  // A NaN start makes the values on the way NaN, and those are not written; the end value is
  // written without reckoning from the start.
  expect(pass(50).left).toBeNaN()
  expect(pass(50).left).toBe(8)
})

it('has easings that begin at 0 and end at 1', () => {
  // These four make easings from parameters and are none themselves. Another such maker in Ease
  // must be taken out here too, or the loop below would test it as an easing.
  const { powIn, powOut, powInOut, elasticOutWith, ...plain } = Ease
  const all = {
    ...plain,
    pow: powIn(2.5),
    out: powOut(1.5),
    inOut: powInOut(4),
    elastic: elasticOutWith(1, 1),
  }
  for (const [name, ease] of Object.entries(all)) {
    expect(ease(0), name).toBeCloseTo(0, 3)
    expect(ease(1), name).toBeCloseTo(1, 3)
    if (name.endsWith('InOut')) expect(ease(0.5), name).toBeCloseTo(0.5, 6)
  }
  expect(Ease.backIn(0.5)).toBeCloseTo(-0.0877, 4)
  expect(Ease.cubicOut(0.5)).toBeCloseTo(0.875)
})
