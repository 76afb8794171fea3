/*
 * Tests how models follow cached lists of server records: which events they send and when, what
 * the indexes find, and when a removed record is let go. Most tests look up a model first, which
 * makes the store of its class, then send a change through cache.update and compare what the bus
 * listener wrote into heard. Without a store, a change sends no model events.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { runFrame } from '../../../engine/time/frame'
import { type Boardcast, bus } from '../../runtime/events'
import { cache } from '../cache'
import { BaseModel } from './baseModel'
import { DataCenter } from './dataCenter'
import { ModelInfo } from './modelInfo'
import { NotificationKey } from './notificationKey'

const rows: Record<string, any> = { 1: { id: 1, type: 5 }, 2: { id: 2, type: 6 }, 3: { id: 3, type: 0 } }
const row = (id: string | number) => rows[id]

class Prop extends BaseModel {
  static info = new ModelInfo('Bag.getList', 'cId', 'cId as id', ['type'], 'l', row)
  disposed = false
  override dispose() {
    this.disposed = true
  }
}
class Equip extends Prop {
  static override info = new ModelInfo('Equip.getList', 'cId', 'eId as id', [], 'l', row, null, true)
}

const find = (field: string, value: unknown) => DataCenter.get(Prop, field, value)
const change = (l: object) => cache.update({ 'Bag.getList': { l } })
let heard: [string, ...unknown[]][]
let listener: ReturnType<Boardcast['on']>

beforeEach(() => {
  heard = []
  cache.set('Bag.getList', {
    l: [
      { cId: 2, num: 4 },
      { cId: 1, num: 1 },
    ],
  })
  listener = bus.on('*', (event, models) => {
    // An entry holds the event, the num of the models it tells of, and the length of the cached
    // list at that moment, which shows whether a record has joined or is still there.
    const nums = [models].flat().map((model) => model.p.num)
    heard.push([event, ...nums, cache.get('Bag.getList', 'l').length])
  })
})
afterEach(() => {
  listener.dispose()
  DataCenter.reset()
  cache.reset()
})

it('nothing is found by a record where an id belongs', () => {
  // String() throws a TypeError on this object, as its own toString is a number and valueOf gives
  // no primitive. A lookup must find nothing instead of failing.
  const odd = JSON.parse('{"toString":1}')
  change({ '@a': [{ cId: odd, num: 1 }] })
  expect([find('id', odd), DataCenter.getMultiple(Prop, 'id', odd)]).toEqual([null, []])
})

describe('models of a cached list', () => {
  it('join records and rows, one for each row, also for what the player lacks', () => {
    expect(DataCenter.getList(Prop).map((model) => model.c)).toEqual([rows[2], rows[1]])
    expect(find('id', 1)).toBe(find('cId', '1'))
    // Row 3 has no record, yet its id finds a model with a null p. The record that comes later
    // must join this same model.
    const lacking = find('id', 3)!
    expect([lacking.c, lacking.p]).toEqual([rows[3], null])
    expect([find('id', 9), find('nothing', 1), find('type', 0)]).toEqual([null, null, null])
    const record = { cId: 3, num: 7 }
    change({ '@a': [record] })
    expect(find('id', 3)).toBe(lacking)
    expect(lacking.p).toBe(record)
    expect(heard).toEqual([
      [NotificationKey.ADD_MODEL(Prop), 7, 3],
      [NotificationKey.UPDATE_NUM(Prop), 7, 3],
    ])
  })

  it('tell of a removal while the record is there, and let it go with the next frame', () => {
    const model = find('cId', 1)!
    change({ '@d_cId_@1': 1 })
    expect(heard).toEqual([
      [NotificationKey.DELETE_MODEL(Prop), 0, 2],
      [NotificationKey.UPDATE_NUM(Prop), 0, 2],
    ])
    runFrame()
    // The indexes by cId and type drop the model, but id belongs to the row, so it is still found
    // there without a record.
    expect([model.p, find('cId', 1), find('type', 5), find('id', 1)]).toEqual([null, null, null, model])
  })

  it('keep a record that comes back before the frame', () => {
    const model = find('cId', 1)!
    // The release waits for the frame, so by then it must respect that the model has a new record.
    change({ '@d_cId_@1': 1, '@a': [{ cId: 1, num: 9 }] })
    runFrame()
    expect(model.p.num).toBe(9)
    expect(find('cId', 1)).toBe(model)
  })

  it('tell of fields that are set, not of those that are added to, and move in the indexes', () => {
    const model = find('cId', 1)!
    change({ '@f_cId_@1': { num: 1, '@s.type': 8 } })
    expect(heard.splice(0)).toEqual([[NotificationKey.UPDATE_MODEL(Prop, 'type'), 2, 2]])
    expect([find('type', 5), find('type', 8)]).toEqual([null, model])
    change({ '@f_cId_@1': { '@s.num': 5 } })
    expect(heard.map(([event]) => event)).toEqual([
      NotificationKey.UPDATE_MODEL(Prop, 'num'),
      NotificationKey.UPDATE_NUM(Prop),
    ])
  })

  it('miss no record when a view of theirs is broken', () => {
    const model = find('cId', 1)
    const broken = bus.on(NotificationKey.UPDATE_MODEL(Prop, 'num'), () => {
      throw new Error('broken view')
    })
    const delta = { '@f_cId_@1': { '@s.num': 9, '@s.type': 8 }, '@a': [{ cId: 3, num: 7 }] }
    // The error reaches the caller of update, but the rest of the change is still taken in: type 8
    // is indexed and record 3 has its model.
    expect(() => change(delta)).toThrow('broken view')
    broken.dispose()
    expect([find('cId', 3)?.p.num, find('type', 8)]).toEqual([7, model])
  })

  it('stand for their records though one of them fails itself', () => {
    class Fragile extends Prop {
      protected override onInitProxy() {
        if (this.p?.cId === 2) throw new Error('no such hero')
      }
    }
    const report = vi.spyOn(console, 'error').mockReturnValue(undefined)
    // The p setter stores the record before it calls onInitProxy, so the failing model still holds
    // its record and keeps its place in the list.
    expect(DataCenter.getList(Fragile).map(({ p }) => p.cId)).toEqual([2, 1])
    expect(report).toHaveBeenCalledOnce()
    report.mockRestore()
  })

  it('follow a list that the server sets as a whole', () => {
    const [gone, kept] = [find('cId', 2)!, find('cId', 1)!]
    cache.update({
      'Bag.getList': {
        '@s.l': [
          { cId: 3, num: 3 },
          { cId: 1, num: 8 },
        ],
      },
    })
    // The removal comes first, with num already 0, then the addition, then the new count of the
    // model that stays.
    expect(heard).toEqual([
      [NotificationKey.DELETE_MODEL(Prop), 0, 2],
      [NotificationKey.UPDATE_NUM(Prop), 0, 2],
      [NotificationKey.ADD_MODEL(Prop), 3, 2],
      [NotificationKey.UPDATE_NUM(Prop), 3, 2],
      [NotificationKey.UPDATE_NUM(Prop), 8, 2],
    ])
    runFrame()
    expect([gone.p, kept.p.num, find('cId', 1)]).toEqual([null, 8, kept])
  })

  it('lose records that a list stored anew lacks', () => {
    const model = find('cId', 1)!
    // Unlike a removal through update, this lets the record go at once: no frame is run before the
    // check.
    cache.set('Bag.getList', { l: [{ cId: 2, num: 1 }] })
    expect([model.p, find('type', 5), DataCenter.getList(Prop).length]).toEqual([null, null, 1])
  })
})

it('with a model for each record, rows can be shared', () => {
  cache.set('Equip.getList', {
    l: [
      { cId: 10, eId: 1 },
      { cId: 11, eId: 1 },
    ],
  })
  const [first, second] = DataCenter.getMultiple(Equip, 'id', 1)
  expect([first.c, second.c, first === second]).toEqual([rows[1], rows[1], false])
  cache.update({ 'Equip.getList': { l: { '@d_cId_@10': 1 } } })
  expect(DataCenter.getMultiple(Equip, 'id', 1)).toEqual([second])
})

it('a reset ends every model, also after one that fails, and the next use begins anew', () => {
  const [failing, owned, lacking] = [find('id', 2)!, find('id', 1)!, find('id', 3)!]
  failing.dispose = () => {
    throw new Error('broken model')
  }
  expect(() => DataCenter.reset()).toThrow('broken model')
  expect([owned.disposed, lacking.disposed]).toEqual([true, true])
  // The old store no longer follows the cache and no new one is made yet, so nothing is heard and
  // the former model stays empty.
  change({ '@a': [{ cId: 3, num: 1 }] })
  expect([heard, lacking.p]).toEqual([[], null])
  expect(find('cId', 3)).not.toBe(lacking)
})

it('the next player too finds injected models ahead of everybody who watches their records', () => {
  class Token extends Prop {
    static override info = new ModelInfo('Token.getList', 'cId', 'cId as id', [], 'l', row)
  }
  DataCenter.injectionModel(Token)
  DataCenter.reset()
  cache.set('Token.getList', { l: [] })
  const counts: number[] = []
  // The reset has already made the store again, so it subscribed before this watcher. Were it made
  // only by the getList in here, it would subscribe later and could still count 1 at the second
  // change.
  const watch = cache.onChange('Token.getList', () => counts.push(DataCenter.getList(Token).length))
  for (const cId of [1, 2]) cache.update({ 'Token.getList': { l: { '@a': [{ cId }] } } })
  watch.dispose()
  expect(counts).toEqual([1, 2])
})
