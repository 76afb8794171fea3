/*
 * Checks what bindings report and when, on plain records, whose fields are watched directly, and
 * on Host, an event dispatcher whose setter announces each assignment, even of an equal value.
 * follow collects what a dotted path reports after binding, so the value present at the start is
 * not in its list. Reports come synchronously, which lets the tests check right after an
 * assignment; only the last one waits, for garbage collection.
 */
import { setFlagsFromString } from 'node:v8'
import { runInNewContext } from 'node:vm'
import { describe, expect, it, vi } from 'vitest'
import { EventDispatcher } from '../events/eventDispatcher'
import { Binding, batchChanges, dispatchPropertyChange } from './binding'

class Host extends EventDispatcher {
  private value: any = null
  get data(): any {
    return this.value
  }
  set data(value: any) {
    this.value = value
    dispatchPropertyChange(this, 'data')
  }
}

function follow(host: unknown, path: string): { seen: unknown[]; stop: () => void } {
  const seen: unknown[] = []
  const watcher = Binding.bindHandler(host, path.split('.'), (value) => seen.push(value))
  return { seen, stop: () => watcher.unwatch() }
}

describe('bindings on plain records', () => {
  it('leaves a watched record what it was for JSON, key walks and own-field tests', () => {
    const record: any = { lv: 1, name: 'a' }
    follow(record, 'lv')
    follow(record, 'missing')
    expect(JSON.stringify(record)).toBe('{"lv":1,"name":"a"}')
    expect(Object.keys(record)).toEqual(['lv', 'name'])
    expect({ ...record }).toEqual({ lv: 1, name: 'a' })
    const walked: string[] = []
    for (const key in record) walked.push(key)
    expect(walked).toEqual(['lv', 'name'])
    expect(Object.hasOwn(record, 'lv')).toBe(true)
    expect(Object.hasOwn(record, 'missing')).toBe(false)
  })

  it('reports real changes, not the installation and not an equal value', () => {
    const record = { lv: 1 }
    const { seen, stop } = follow(record, 'lv')
    record.lv = 1
    record.lv = 2
    stop()
    record.lv = 3
    expect(seen).toEqual([2])
  })

  it('notices a field that comes later', () => {
    const record: any = { a: 1 }
    const { seen } = follow(record, 'late')
    record.late = 5
    expect(Object.keys(record)).toEqual(['a', 'late'])
    record.late = 6
    expect(seen).toEqual([5, 6])
  })

  it('follows replaced objects on the path and gives null for a missing step', () => {
    const record: any = { a: { b: { c: 1 } } }
    const { seen } = follow(record, 'a.b.c')
    const old = record.a.b
    record.a.b = { c: 2 }
    // The last step has already moved to the new object, so this 9 goes unreported.
    old.c = 9
    // Without an object in a, the steps behind it let go and the chain reports a single null; the
    // next assignment attaches them again.
    record.a = null
    record.a = { b: { c: 3 } }
    record.a.b.c = 4
    expect(seen).toEqual([2, null, 3, 4])
  })

  it('holds notices back until a merge is complete, and drops those that came back to their value', () => {
    const record = { a: 1, b: 1, c: 1 }
    const seen: string[] = []
    Binding.bindHandler(record, ['a'], () => seen.push(`a with b ${record.b}`))
    Binding.bindHandler(record, ['c'], () => seen.push('c'))
    // The handlers run once the function is through, so the one for a reads 2 in b. The field c
    // goes from 1 to 7 and back to 1, and its handler is not called.
    const result = batchChanges(() => {
      record.a = 2
      record.c = 7
      record.c = 1
      record.b = 2
      return 'done'
    })
    expect(result).toBe('done')
    expect(seen).toEqual(['a with b 2'])
  })

  it('can read frozen records', () => {
    const target = { text: '' }
    Binding.bindProperty(Object.freeze({ name: 'x' }), ['name'], target, 'text')
    expect(target.text).toBe('x')
  })
})

describe('bindings on engine objects', () => {
  it('copies now and on every change of any step', () => {
    const host = new Host()
    const target = { text: 'old' as unknown }
    const watcher = Binding.bindProperty(host, ['data', 'label'], target, 'text')
    // While data is null the label has no value, and the binding writes that null over the old
    // text instead of leaving it.
    expect(target.text).toBeNull()
    host.data = { label: 'one' }
    expect(target.text).toBe('one')
    host.data.label = 'two'
    expect(target.text).toBe('two')
    const other = new Host()
    other.data = { label: 'three' }
    watcher.reset(other)
    expect(target.text).toBe('three')
  })

  it('counts an explicit event as a change', () => {
    const host = new Host()
    host.data = 1
    const { seen } = follow(host, 'data')
    dispatchPropertyChange(host, 'data')
    // The watcher hears this event too, but drops it because the name is not its own. The one
    // before counts although data is still 1.
    dispatchPropertyChange(host, 'other')
    expect(seen).toEqual([1])
  })

  it('joins several texts, and gives a single chain raw', () => {
    const host = new Host()
    host.data = { up: 5, name: 'sword' }
    const target: any = {}
    // Positions 1 and 3 are paths, the others literal. The absent data.none joins as an empty
    // text, which leaves the space after the 5; the single path below keeps 5 a number.
    Binding.bindTemplates(host, ['hp +', 'data.up', ' ', 'data.none'], [1, 3], target, 'text')
    Binding.bindTemplates(host, ['data.up'], [0], target, 'raw')
    expect(target).toEqual({ text: 'hp +5 ', raw: 5 })
    host.data.up = 6
    expect(target).toEqual({ text: 'hp +6 ', raw: 6 })
  })
})

it('a record does not hold those who have shown it', async () => {
  setFlagsFromString('--expose-gc')
  // The flag is set after the test's own context was made, so gc is taken from a new one.
  const collect = runInNewContext('gc')
  const record = { label: 'one' }
  // Building the host inside a function leaves the test no variable that would keep the second one
  // alive.
  const show = () => {
    const host = new Host()
    host.data = record
    const target: any = {}
    Binding.bindProperty(host, ['data', 'label'], target, 'text')
    return { host, target }
  }
  const shown = show()
  const gone = new WeakRef(show().host)
  await vi.waitFor(() => {
    collect()
    // A boolean goes to expect, so that it never holds the host. Reading a WeakRef keeps its
    // object until the current job ends, hence the repeated tries.
    expect(!gone.deref()).toBe(true)
  })
  record.label = 'two'
  expect(shown.target.text).toBe('two')
  // This use also keeps the first host reachable up to here: its watcher hangs on the host, as the
  // record holds the notice for label only weakly.
  expect(shown.host.data).toBe(record)
})
