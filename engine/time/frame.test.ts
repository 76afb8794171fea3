/*
 * Checks the order of work within a frame, and timers that carry a receiver and arguments. Frames
 * are run by hand and timers on a fake clock, so no test waits for real time. Ticks and frame
 * steps are shared by the whole module: tests remove the ticks they add, and the steps are put
 * back after each test.
 */
import { afterEach, describe, expect, it, vi } from 'vitest'
import { addTick, callLater, frameSteps, removeTick, runFrame } from './frame'
import { clearTimeout, pendingTimers, setInterval, setTimeout } from './timers'

/**
 * A copy, since the tests write into the object itself.
 */
const steps = { ...frameSteps }
afterEach(() => {
  Object.assign(frameSteps, steps)
  vi.useRealTimers()
})

describe('a frame', () => {
  it('runs ticks, frame event, layout, deferred calls, layout and drawing', () => {
    const log: string[] = []
    const tick = () => void log.push('tick')
    addTick(tick)
    frameSteps.enterFrame = () => log.push('event')
    frameSteps.validate = () => log.push('layout')
    frameSteps.draw = () => log.push('draw')
    callLater(
      (name: string) => {
        log.push(name)
        // Asked for while the deferred calls run, so it lands in the new list and waits for the
        // second frame.
        callLater(() => log.push('next frame'))
      },
      null,
      'later',
    )
    runFrame()
    expect(log.splice(0)).toEqual(['tick', 'event', 'layout', 'later', 'layout', 'draw'])
    removeTick(tick)
    runFrame()
    expect(log).toEqual(['event', 'layout', 'next frame', 'layout', 'draw'])
  })

  it('tells when a tick wants another one at once, and passes by ticks removed on the way', () => {
    const late = vi.fn()
    const first = () => {
      // The running frame still walks the list that holds late; the mark set on removal makes it
      // pass by.
      removeTick(late)
      return true
    }
    addTick(first)
    addTick(late)
    expect(runFrame()).toBe(true)
    removeTick(first)
    expect(runFrame()).toBe(false)
    expect(late).not.toHaveBeenCalled()
  })
})

describe('timers', () => {
  it('call with receiver and arguments, repeat, and leave nothing behind', () => {
    vi.useFakeTimers()
    const log: unknown[] = []
    function note(this: unknown, ...args: unknown[]) {
      log.push([this, ...args])
    }
    setTimeout(note, 'a', 10, 1)
    const repeated = setInterval(note, 'b', 10)
    expect(pendingTimers()).toHaveLength(2)
    vi.advanceTimersByTime(20)
    expect(log).toEqual([['a', 1], ['b'], ['b']])
    clearTimeout(repeated)
    clearTimeout(repeated)
    vi.advanceTimersByTime(50)
    expect([log.length, pendingTimers()]).toEqual([3, []])
  })

  it('hold delays that a host timer would fire at once', () => {
    vi.useFakeTimers()
    const fn = vi.fn()
    // 2,592,000,000 ms, more than the 2,147,483,647 that a host timer can hold.
    const month = 30 * 24 * 3600 * 1000
    setTimeout(fn, null, month)
    vi.advanceTimersByTime(month - 1)
    expect(fn).not.toHaveBeenCalled()
    vi.advanceTimersByTime(1)
    expect(fn).toHaveBeenCalledOnce()
  })
})
