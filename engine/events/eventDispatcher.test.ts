/*
 * Pins down what a dispatcher promises its listeners: their order, who hears an event when the
 * list changes midway, what becomes of errors, and whether one event object can be sent again.
 * Each test builds its own dispatchers and checks an array that the listeners fill.
 */
import { expect, it, vi } from 'vitest'
import { Event } from './event'
import { EventDispatcher } from './eventDispatcher'

it('calls by priority, then in order of adding, each listener once', () => {
  const source = new EventDispatcher()
  const log: string[] = []
  const add = (name: string, priority: number) =>
    source.addEventListener(Event.CHANGE, () => log.push(name), null, false, priority)
  for (const [name, priority] of [
    ['a', 0],
    ['b', 5],
    ['c', 0],
    ['d', 5],
    ['e', -1],
  ] as const)
    add(name, priority)
  // Same function, same absent context: the second add is dropped, so the log has it once.
  const twice = () => log.push('twice')
  source.addEventListener(Event.CHANGE, twice)
  source.addEventListener(Event.CHANGE, twice)
  source.dispatch(Event.CHANGE)
  expect(log.join(' ')).toBe('b d a c twice e')
})

it('leaves out listeners removed on the way, and those that came on the way', () => {
  const source = new EventDispatcher()
  const log: string[] = []
  const late = () => log.push('late')
  const removed = () => log.push('removed')
  source.once(Event.CHANGE, () => {
    log.push('once')
    // The walk goes on over the old list, where only the entry's `removed` mark silences this
    // listener.
    source.removeEventListener(Event.CHANGE, removed)
    source.addEventListener(Event.CHANGE, late)
  })
  source.addEventListener(Event.CHANGE, removed)
  source.dispatch(Event.CHANGE)
  expect(log).toEqual(['once'])
  source.dispatch(Event.CHANGE)
  expect(log).toEqual(['once', 'late'])
})

it('reaches everybody though some fail, and says so at the end', () => {
  const source = new EventDispatcher()
  const log: string[] = []
  // Later errors reach this spy only where the platform has no global `reportError`, which is
  // tried first.
  const report = vi
    .spyOn(console, 'error')
    .mockImplementation((error) => log.push(`reported ${error.message}`))
  for (const name of ['a', 'b', 'c'])
    source.addEventListener(Event.CHANGE, () => {
      log.push(name)
      if (name !== 'c') throw new Error(`broken ${name}`)
    })
  expect(() => source.dispatch(Event.CHANGE)).toThrow('broken a')
  // The first error is held until the round ends; the second is reported at once, hence before c.
  expect(log).toEqual(['a', 'b', 'reported broken b', 'c'])
  report.mockRestore()
})

it('lets one event object serve every dispatch, also one within another', () => {
  const [outer, inner] = [new EventDispatcher(), new EventDispatcher()]
  const event = new Event(Event.COMPLETE)
  const targets: unknown[] = []
  // Ends the inner dispatch only: `dispatchEvent` puts the outer `stopped` value back, so the
  // second outer listener still runs.
  inner.addEventListener(Event.COMPLETE, () => event.stopImmediatePropagation())
  outer.addEventListener(Event.COMPLETE, () => inner.dispatchEvent(event))
  outer.addEventListener(Event.COMPLETE, ({ target }: Event) => targets.push(target))
  outer.dispatchEvent(event)
  outer.dispatchEvent(event)
  expect(targets).toEqual([outer, outer])
})
