/*
 * Checks GameSettings against a fixed set of settings that the mocked request hands out. The tests
 * go through the static methods and so share one instance, which beforeEach loads again with
 * emptied counts. They cover chains, limits, references between settings and the typed getters.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { GameSettings } from './gameSettings'

const settings = vi.hoisted(() => ({
  chain: 'share:3,video:2,close',
  limited: 'share:1,video:1',
  closed: 'close,share',
  plain: 5,
  other: 'share@plain',
  again: 'share@other',
  round: 'share@trip',
  trip: 'share@round',
  yes: 'true',
  no: '0',
}))
vi.mock('../../../framework/net/request', () => ({
  requestUrl: async () => settings,
  request: async () => ({}),
}))

const counts: Record<string, number> = {}

// Needs an instance of its own, since beforeEach has already loaded the shared one when this test
// runs.
test('nothing is known before the settings came', () => {
  expect(() => new GameSettings().getLeftNum('plain')).toThrow('在调用该方法前，请先load')
})

beforeEach(async () => {
  // Emptied in place, because the instance writes into this same object and the tests read it.
  for (const key of Object.keys(counts)) delete counts[key]
  await GameSettings.load('http://x/settings.json', counts)
})

const offers = (key: string, times: number): (string | undefined)[] =>
  Array.from({ length: times }, () => {
    const offer = GameSettings.getActionType(key)
    GameSettings.doAction(key)
    return offer
  })

test.each([
  ['chain', ['share', 'share', 'share', 'video', 'video', 'timeout', 'timeout'], 'video'],
  ['limited', ['share', 'video', undefined], undefined],
  ['closed', ['close', 'close'], 'close'],
  ['other', ['share', 'share', 'share', 'share', 'share', 'timeout'], 'share'],
  ['missing', ['close'], 'close'],
])('%s offers one thing after the other, and with force the last again', (key, expected, forced) => {
  expect(offers(key, expected.length)).toEqual(expected)
  expect(GameSettings.getActionType(key, true)).toBe(forced)
})

test('what refers to another setting counts there, and circles end', () => {
  // "again" leads to "other" and that to "plain", so both calls raise the count of "plain", from 0
  // to 2.
  GameSettings.doAction('again')
  GameSettings.doAction('plain')
  expect([GameSettings.getCurrentNum('other'), counts]).toEqual([2, { plain: 2 }])
  // The circle ends at "trip", which is neither a number nor a chain with limits, so nothing is
  // counted.
  GameSettings.doAction('round')
  expect(GameSettings.getCurrentNum('trip')).toBe(0)
})

test('values come in the form that is asked for', () => {
  expect([GameSettings.int('none', 3), GameSettings.int('plain'), GameSettings.float('no')]).toEqual([
    3, 5, 0,
  ])
  expect([
    GameSettings.boolean('yes'),
    GameSettings.boolean('no'),
    GameSettings.boolean('none', true),
  ]).toEqual([true, false, true])
})
