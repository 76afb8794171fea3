/*
 * Checks how a badge's rule turns its row into a flag: when it asks, which answers count, and what
 * remains when the player leaves. Most tests build a rule from a small row, change the player's
 * record or the cache, put events, and read the flag or count the questions. Clock, frames and
 * timers are moved by hand. Each test starts with a fresh player and ends by letting him leave,
 * which puts its rules to sleep.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { runFrame } from '../../../engine/time/frame'
import { pendingTimers } from '../../../engine/time/timers'
import { cache } from '../../../framework/data/cache'
import { RedPointManager } from '../../../framework/data/redPoint/redPointManager'
import type { RedRule } from '../../../framework/data/redPoint/redRule'
import { put } from '../../../framework/runtime/events'
import { openerPorts } from '../../core/openers/openerPorts'
import { changePlayer, playAs, setTable, testClock } from '../../core/testing'
import { FunKey } from '../../shared/funKey'
import { PropId } from '../../shared/propIds'
import { dynamicRedPointGroup } from './kinds'
import { FunOpenRedRule, RedDotBase, type RedRow } from './redRow'

setTable('open_level', { [FunKey.friend]: { id: FunKey.friend, lv: 5 } })
setTable('item', { [PropId.sc]: { id: PropId.sc, type: 100 } })

const change = (fields: object) => cache.update({ 'User.getInfo': { i: fields } })

beforeEach(() => {
  testClock.set(1000)
  // Level 1 is below the 5 that the friend function needs, so a row with that function starts
  // closed.
  playAs({ uId: 1, lv: 1, sc: 0, moduleOff: '' })
})
// Without this, rules of an earlier test would stay awake and answer the events of the next one.
afterEach(changePlayer)

/**
 * init asks at once, even for a row with later; so each rule made here has one question behind it.
 */
function show(row: RedRow, name = 'a'): RedRule & { init(): void } {
  const rule = new FunOpenRedRule(name, row)
  rule.init()
  return rule
}

test('what happens within one frame is asked about once, what a test itself sets off in the frame after', () => {
  const ask = vi.fn(() => ask.mock.calls.length === 2 && put('user_arm_change'))
  show({ hears: ['user_arm_change', 'Bag.getList'], later: true, test: ask })
  for (let i = 0; i < 5; i++) put('user_arm_change')
  cache.set('Bag.getList', { l: [] })
  expect(ask).toHaveBeenCalledTimes(1)
  // The six changes above share one question, the second. That one puts the event itself, which is
  // due a frame later as the third; the last frame has nothing to ask.
  for (const calls of [2, 3, 3]) {
    runFrame(false)
    expect(ask).toHaveBeenCalledTimes(calls)
  }
})

describe('a badge of the server', () => {
  const flags = (friend?: object) => cache.set('RedDot.getInfo', { friend })

  test('shows only while its function and its switch are open', () => {
    const rule = show(RedDotBase('friend.state', { fun: FunKey.friend, open: 'friend' }))
    flags({ state: 1 })
    expect(rule.visible).toBe(false)
    // Changing the record is not enough here: the rule looks at its gate again when one of the
    // gate events is put.
    change({ '@s.lv': 5 })
    put('user_lv_change')
    expect(rule.visible).toBe(true)
    change({ '@s.moduleOff': `1${'0'.repeat(57)}` })
    put('fun_open_userInfo')
    expect(rule.visible).toBe(false)
    // The flag is still 1 when the gate opens again, so it is the update to 0 that hides the
    // badge.
    change({ '@s.moduleOff': '' })
    put('fun_open_userInfo')
    cache.update({ 'RedDot.getInfo': { friend: { '@s.state': 0 } } })
    expect(rule.visible).toBe(false)
    flags({ state: 2 })
    expect(rule.visible).toBe(true)
    flags()
    expect(rule.visible).toBe(false)
  })

  test('hides while its feature is not there', () => {
    const rule = show(RedDotBase('friend.state', { feature: 'newfriend' }))
    flags({ state: 1 })
    expect(rule.visible).toBe(false)
    const find = vi.spyOn(openerPorts, 'findBundle').mockReturnValue(async () => ({}))
    // Nothing tells a rule that a bundle has appeared, so it is started again; its events are not
    // followed a second time.
    rule.init()
    expect(rule.visible).toBe(true)
    find.mockRestore()
  })
})

test('of answers that come late only the newest counts, and none of a former player', async () => {
  const answers: ((flag: boolean) => void)[] = []
  const rule = show({ hears: ['user_arm_change'], test: () => new Promise((done) => answers.push(done)) })
  put('user_arm_change')
  // init asked for answer 0 and the event for answer 1. The newer one comes first, and the older
  // true must not overwrite it.
  answers[1](false)
  answers[0](true)
  await Promise.resolve()
  expect(rule.visible).toBe(false)
  put('user_arm_change')
  // Leaving raises the rule's count of questions, so answer 2 no longer matches the newest and is
  // dropped.
  changePlayer()
  answers[2](true)
  await Promise.resolve()
  expect(rule.visible).toBe(false)
})

test('a test that fails hides its badge and costs nobody else anything', () => {
  // Keeps the expected error out of the output and lets the test see that it was reported.
  const report = vi.spyOn(console, 'error').mockReturnValue(undefined)
  let works = true
  const rule = show({
    hears: ['user_arm_change'],
    test: () => {
      if (works) return true
      throw new Error('broken')
    },
  })
  expect(rule.visible).toBe(true)
  works = false
  put('user_arm_change')
  expect(rule.visible).toBe(false)
  expect(report).toHaveBeenCalled()
  report.mockRestore()
})

test('tells its followers when only its kind changes', () => {
  const kinds: string[] = []
  let kind = 'task_fight'
  const rule = new FunOpenRedRule('kind', { hears: ['main_task_change'], test: () => kind })
  // The rule is not started by hand here; its first follower wakes it.
  rule.addCallback(() => kinds.push(rule.redType))
  put('main_task_change')
  // The flag stays true, so the followers hear of this only because the rule compares the kinds as
  // well.
  kind = 'task_info'
  put('main_task_change')
  // An empty text hides the badge and sets its kind back to common.
  kind = ''
  put('main_task_change')
  expect(kinds).toEqual(['task_fight', 'task_info', 'common'])
})

test('asks again at the time it was told, the earliest of them', () => {
  vi.useFakeTimers()
  // at returns false, so both times are set in one question. The alarm keeps 1010 and rings after
  // 10 seconds; the second question sets no time, and 1030 is never asked about.
  const ask = vi.fn((red) => testClock.ms > 0 || red.at(1030) || red.at(1010))
  const rule = show({ test: ask })
  testClock.ms = 10_000
  vi.advanceTimersByTime(10_000)
  expect(rule.visible).toBe(true)
  vi.advanceTimersByTime(60_000)
  expect(ask).toHaveBeenCalledTimes(2)
  testClock.ms = 0
  vi.useRealTimers()
})

test('the next player finds nothing of the former one, and what is counted is theirs', () => {
  const ask = vi.fn((red) => red.at(5000) || cache.get('User.getInfo', 'i.sc', 0) >= 10)
  const rule = show({ counts: [PropId.sc], hears: ['user_arm_change'], test: ask })
  const group = new dynamicRedPointGroup('group')
  group.addDynamicRule(rule)
  const other = show({ hears: ['user_arm_change'], test: () => group.visible }, 'other')
  change({ sc: 10 })
  put('user_arm_change')
  expect([rule.visible, group.visible, other.visible]).toEqual([true, true, true])

  const timers = pendingTimers().length
  changePlayer()
  expect([rule.visible, group.visible, other.visible]).toEqual([false, false, false])
  // The one timer that goes is the alarm for 5000.
  expect(pendingTimers()).toHaveLength(timers - 1)
  ask.mockClear()
  put('user_arm_change')
  playAs({ uId: 2, lv: 1, sc: 0 })
  expect(ask).not.toHaveBeenCalled()
  // Only init wakes the rule, and it watches the currency in the new player's record. The group
  // kept its link to the rule and needs no new start.
  rule.init()
  expect(group.visible).toBe(false)
  change({ sc: 12 })
  expect(group.visible).toBe(true)
})

test('a group takes rules before anybody follows it', () => {
  const member = show({ test: () => true }, 'member')
  // Registered by name first, so that the group can find it as its member.
  RedPointManager.injection(member)
  const group = new dynamicRedPointGroup('late', 'member')
  group.addDynamicRule(show({ test: () => false }, 'b'))
  expect(group.visible).toBe(false)
  const told = vi.fn()
  group.addCallback(told)
  expect(group.visible).toBe(true)
})
