/*
 * Drives rules and groups through real cache changes and events, and compares every state a badge
 * was told with an expected list. The length of a list counts as much as its values: a repeated
 * value shows that a report got through, a shorter list that it was held back. Rules registered by
 * name stay in the manager from test to test, so their names must differ.
 */
import { afterEach, describe, expect, it, vi } from 'vitest'
import { put } from '../../runtime/events'
import { cache } from '../cache'
import { BaseModel } from '../models/baseModel'
import { DataCenter } from '../models/dataCenter'
import { ModelInfo } from '../models/modelInfo'
import { RedPointManager } from './redPointManager'
import { RedBaseRule, RedPointGroup, type RedRule } from './redRule'
import { RedPropRule, RedProxyListRule, RedProxyPropertyRule, RedVisitRule } from './redRules'

/** What a badge sees at each call. */
function follow(rule: RedRule): boolean[] {
  // Following calls back at once, so the first entry is the state at that moment and not a change.
  const seen: boolean[] = []
  rule.addCallback(() => seen.push(rule.visible))
  return seen
}

class Flag extends RedBaseRule {
  /**
   * The inherited `init` reports nothing here, which would leave `visible` undefined.
   */
  override init() {
    this.updateVisible(false)
  }
}

afterEach(() => {
  DataCenter.reset()
  cache.reset()
})

describe('a rule', () => {
  it('begins with its first badge and tells changes, and again after its mark was cleared', () => {
    const rule = new Flag('a')
    const init = vi.spyOn(rule, 'init')
    const seen = [follow(rule), follow(rule)]
    expect(init).toHaveBeenCalledTimes(1)
    // Equal to the current state, so no badge hears of it.
    rule.updateVisible(false)
    rule.updateVisible(true)
    // With the mark cleared, the second true gets through although nothing changed; it is the
    // third entry of each list.
    rule.__inited__ = false
    rule.updateVisible(true)
    expect(seen).toEqual([
      [false, true, true],
      [false, true, true],
    ])
  })

  it('keeps one callback once, while a group keeps and calls it every time', () => {
    const callback = vi.fn()
    const [rule, group] = [new Flag('b'), new RedPointGroup('g')]
    for (const each of [rule, rule, group, group]) each.addCallback(callback)
    // One call from the rule and two from the group. A single removal then takes both entries of
    // the group.
    expect(callback).toHaveBeenCalledTimes(3)
    rule.removeCallback(callback)
    group.removeCallback(callback)
    rule.doCallback()
    group.updateValue()
    expect(callback).toHaveBeenCalledTimes(3)
  })
})

it('a rule or badge that fails costs no other badge its state', () => {
  class Broken extends Flag {
    override init() {
      super.init()
      throw new Error('broken rule')
    }
  }
  const report = vi.spyOn(console, 'error').mockReturnValue(undefined)
  const rule = new Broken('broken')
  const fail = () => {
    throw new Error('broken badge')
  }
  // Both steps throw here, and the error of `init` is the one that arrives. The badge is kept
  // nevertheless, so it fails again at the next change.
  expect(() => rule.addCallback(fail)).toThrow('broken rule')
  const seen = follow(rule)
  expect(() => rule.updateVisible(true)).toThrow('broken badge')
  expect(seen).toEqual([false, true])
  report.mockRestore()
})

it('a group shows when any member does, whether rule or group, and skips unknown names', () => {
  const [one, two] = [new Flag('one'), new Flag('two')]
  const all = [
    one,
    two,
    new RedPointGroup('inner', 'two', 'nobody'),
    new RedPointGroup('outer', 'one', 'inner'),
  ]
  // Members are looked up by name when a group gets its first follower, so all must be registered
  // before that.
  all.forEach(RedPointManager.injection)
  const seen = follow(RedPointManager.getRule('outer')!)
  // Reaches "outer" by way of "inner". Groups do not compare with their last state, so the next
  // two changes each tell true again while one member is still visible.
  two.updateVisible(true)
  one.updateVisible(true)
  two.updateVisible(false)
  one.updateVisible(false)
  expect(seen).toEqual([false, true, true, true, false])
})

it('names with ":" are made by their factory at every look-up', () => {
  const make = vi.fn((argument: string) => new Flag(argument))
  RedPointManager.dynamic('bag', make)
  expect(RedPointManager.getRule('bag:3')).not.toBe(RedPointManager.getRule('bag:3'))
  expect(make).toHaveBeenCalledWith('3')
  expect(RedPointManager.getRule('gone:3')).toBeNull()
})

describe('ready-made rules', () => {
  it('follow a thing the player has', () => {
    class Prop extends BaseModel<{ num: number }> {
      /**
       * The record's `cId` is matched with the row's `id`, and each row has one model, which
       * exists even without a record.
       */
      static info = new ModelInfo('Bag.getList', 'cId', 'cId as id', [], 'l', (id) => rows[id])
      get num() {
        return this.getValue('num', 0)
      }
    }
    const rows: Record<string, object> = { 1: { id: 1 }, 2: { id: 2 } }
    cache.set('Bag.getList', { l: [] })
    const seen = follow(new RedPropRule('prop', () => 1, Prop))
    const change = (l: object) => cache.update({ 'Bag.getList': { l } })
    // Another row than the watched one, so this change adds no entry.
    change({ '@a': [{ cId: 2, num: 1 }] })
    change({ '@a': [{ cId: 1, num: 1 }] })
    change({ '@f_cId_@1': { '@s.num': 0 } })
    change({ '@f_cId_@1': { '@s.num': 3 } })
    // The store sets the count to 0 before it tells of the removal, which turns 3 into the last
    // false.
    change({ '@d_cId_@1': 1 })
    expect(seen).toEqual([false, true, false, true, false])
  })

  it('follow the list of a block', () => {
    const seen = follow(new RedProxyListRule('list', 'Mail.getList'))
    // An empty list still counts as the first report, hence the second false.
    cache.set('Mail.getList', { l: [] })
    cache.update({ 'Mail.getList': { l: { '@a': [{ id: 1 }] } } })
    cache.set('Mail.getList', {})
    expect(seen).toEqual([false, false, true, false])
  })

  it('follow values of a block, also once it is stored anew', () => {
    const seen = follow(
      new RedProxyPropertyRule('lv', 'User.getInfo', ['i.lv', 'vip'], (lv, vip) => lv > 5 || vip),
    )
    cache.set('User.getInfo', { i: { lv: 1 }, vip: false })
    // A plain number in a change is added: 1 + 5 = 6 passes `lv > 5`, which 5 alone would not.
    cache.update({ 'User.getInfo': { i: { lv: 5 } } })
    cache.set('User.getInfo', { i: { lv: 1 }, vip: false })
    cache.update({ 'User.getInfo': { vip: true } })
    // Before the block is stored, `visible` is still undefined.
    expect(seen.map(Boolean)).toEqual([false, false, true, false, true])
  })

  it('show until something was visited, also in the next entry into the game', () => {
    const rule = new RedVisitRule('new', 'shop_opened')
    const seen = follow(rule)
    put('shop_opened' as string)
    // Imitates a new entry into the game. Without clearing the mark, the repeated false would be
    // dropped and the list would end after two.
    rule.__inited__ = false
    rule.init()
    expect(seen).toEqual([true, false, false])
  })
})
