/*
 * Pins down who is called, and in which order, when a listener or hook fails, leaves or joins
 * during a pass. Listeners leave their mark in an array, whose order then shows the order of the
 * calls. The throttle cases run on fake timers and a clock read from a local variable, so the two
 * must advance together.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { setClock } from '../../engine/time/clock'
import type { Disposable } from './disposable'
import { Boardcast } from './events'
import { functions, throttle } from './functions'
import { Hook, invokeHook, invokeHookAsync } from './hooks'

describe('the event bus', () => {
  it('calls by priority, then "*" with the name, and takes a list or a number in an earlier place', () => {
    const bus = new Boardcast()
    const heard: string[] = []
    const list: Disposable[] = []
    const context = { tag: 'ctx' }
    bus.on('*', (name, value) => heard.push(`*${name}${value}`))
    bus.on('go', () => heard.push('first'), list)
    bus.on('go', () => heard.push('second'))
    // 800 stands in the disposal list's place and is taken as the priority, which puts this
    // listener ahead of those with 0.
    bus.on('go', () => heard.push('high'), null, 800)
    bus.on(
      'go',
      function (this: any) {
        heard.push(this.tag)
      },
      context,
      list,
    )
    bus.put('go', 1)
    for (const handle of list) handle.dispose()
    bus.put('go', 2)
    expect(heard).toEqual(['high', 'first', 'second', 'ctx', '*go1', 'high', 'second', '*go2'])
  })

  it('keeps to the listeners that stood when a pass began', () => {
    const bus = new Boardcast()
    const heard: string[] = []
    const later = () => heard.push('later')
    bus.on('go', () => {
      // The handle is declared further down, which works because this body runs only on put.
      handle.dispose()
      bus.on('go', later)
    })
    const handle = bus.on('go', () => heard.push('removed on the way'))
    bus.put('go')
    // The disposed listener is still called in this pass, and later would be heard only from the
    // next put.
    expect(heard).toEqual(['removed on the way'])
  })

  it('lets listeners replace a value, null included', () => {
    const bus = new Boardcast()
    const seen: unknown[] = []
    expect(bus.pull('ask', 5)).toBe(5)
    bus.on('ask', () => undefined)
    bus.on('ask', (value) => {
      seen.push(value)
      return null
    })
    // The first listener's undefined leaves 5 standing for the second, whose null then replaces
    // it.
    expect(bus.pull('ask', 5)).toBeNull()
    expect(seen).toEqual([5])
  })

  it('costs no listener anything when another one fails', () => {
    const bus = new Boardcast()
    const heard: string[] = []
    bus.on('go', () => {
      throw new Error('broken view')
    })
    bus.on('go', () => heard.push('next'))
    bus.on('*', (name) => heard.push(name))
    expect(() => bus.put('go')).toThrow('broken view')
    expect(heard).toEqual(['next', 'go'])
  })

  it('refuses to remove a listener without its context, while a used handle stays harmless', () => {
    const bus = new Boardcast()
    const refresh = () => {}
    const [a, b] = [{}, {}]
    const handle = bus.on('go', refresh, a)
    bus.on('go', refresh, b)
    // Here refresh stands only with contexts a and b; asking without one throws instead of
    // silently removing nothing.
    expect(() => bus.lists.get('go')!.remove(refresh)).toThrow('same context')
    handle.dispose()
    // The second call no longer finds its entry, so the one of b, which has the same callback,
    // stays.
    handle.dispose()
    expect(bus.lists.get('go')!.items.map((entry) => entry.context)).toEqual([b])
  })
})

describe('hooks', () => {
  it('are all asked, and only false is a veto', async () => {
    const asked: string[] = []
    const registry = new Hook<{ ask?(n: number): unknown }>()
    const answer = (name: string, value: unknown) => () => {
      asked.push(name)
      return value
    }
    expect(invokeHook(registry, 'ask', 1)).toBe(true)
    registry.register({ ask: answer('a', 0) })
    registry.register({})
    expect(invokeHook(registry, 'ask', 1)).toBe(true)
    registry.register({ ask: answer('b', false) })
    registry.register({ ask: answer('c', 7) })
    registry.register({ ask: answer('d', 8) })
    expect(invokeHook(registry, 'ask', 1)).toBe(false)
    expect(await invokeHookAsync(registry, 'ask', 7)).toBe(7)
    // The empty registry asks nobody, then a is asked alone. The veto of b does not stop c and d,
    // giving abcd; the async pass ends at 7, the first truthy answer, giving abc.
    expect(asked.join('')).toBe('aabcdabc')
  })

  it('are asked though an earlier one fails', () => {
    const registry = new Hook<{ ask?(): unknown }>()
    const ask = vi.fn()
    registry.register({
      ask() {
        throw new Error('broken hook')
      },
    })
    registry.register({ ask })
    expect(() => invokeHook(registry, 'ask')).toThrow('broken hook')
    expect(ask).toHaveBeenCalled()
  })

  it('skip nobody when one leaves during the pass, and take newcomers in', () => {
    const asked: string[] = []
    const registry = new Hook<{ ask?(): unknown }>()
    const own = registry.register({
      ask() {
        asked.push('leaves')
        own.dispose()
        registry.register({ ask: () => asked.push('joins') })
      },
    })
    registry.register({ ask: () => asked.push('next') })
    invokeHook(registry, 'ask')
    // Disposing moves the pass's position from 1 back to 0, where the next hook now stands; the
    // newcomer was appended and comes last.
    expect(asked).toEqual(['leaves', 'next', 'joins'])
  })
})

describe('throttle', () => {
  let time = 0
  beforeEach(() => {
    time = 0
    vi.useFakeTimers()
    setClock(() => time)
  })
  afterEach(() => {
    setClock(null)
    vi.useRealTimers()
  })
  const at = (ms: number, call: () => void) => {
    vi.advanceTimersByTime(ms - time)
    time = ms
    call()
  }
  // Without options, 1999 is only 999 after the run at 1000 and is dropped. With immediate, 400 is
  // put off and 500 replaces it, running at 1000 but counted from 500, so 1600 is 1100 later and
  // runs at once. With debounce each call restarts the wait, leaving 900.
  const cases: [object, number[], number[]][] = [
    [{}, [0, 500, 1000, 1999], [0, 1000]],
    [{ immediate: true }, [0, 400, 500, 1600], [0, 500, 1600]],
    [{ debounce: true, immediate: true }, [0, 500, 900], [900]],
  ]
  it.each(cases)('with %j, called at %j, runs for %j', (options, calls, runs) => {
    const ran: number[] = []
    const tap = throttle((n: number) => ran.push(n), 1000, options)
    for (const ms of calls) at(ms, () => tap(ms))
    // Gives a pending call time to run, such as the debounced one due at 1900.
    at(4000, () => {})
    expect(ran).toEqual(runs)
  })
})

it('once keeps its first result', () => {
  const double = functions.once((n: number) => n * 2)
  expect([double(1), double(5)]).toEqual([2, 2])
})
