/*
 * Checks how a feature's parts are loaded together, when the player is shown the loading view,
 * when cached data is asked for again and what a failure tells the player. The loaders are
 * replaced by spies that write to one shared log, so a test can compare the exact order of loads,
 * "wait" and "go". Replies come from a mocked socket request and time from a test clock. Some
 * tests call ModuleOpener directly, others go through openFeature, which adds the messages to the
 * player.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ResourceError } from '../../../engine/resource/resourceError'
import { resources } from '../../../engine/resource/resourceManager'
import { cache } from '../../../framework/data/cache'
import { getLocale } from '../../../framework/data/locale'
import { res } from '../../../framework/data/resConfig'
import { errorHandler } from '../../../framework/net/errorHandler'
import { NetError } from '../../../framework/net/netError'
import { getSocket } from '../../../framework/net/socket'
import { put } from '../../../framework/runtime/events'
import { screens } from '../session/screens'
import { changePlayer, testClock, useTexts } from '../testing'
import type { PreRequest } from '../types/moduleOpenOptions'
import { openFeature } from './bundles'
import { ModuleOpener } from './moduleOpener'
import { openerPorts } from './openerPorts'

// Vitest lifts these mocks above the imports, so the engine's network modules are replaced before
// anything loads them.
vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

const events: string[] = []
/**
 * The entry is written during the call itself, before the promise settles, so the log shows when a
 * load was started and not when it ended.
 */
const loads = (owner: any, method: string, name: string) =>
  vi
    .spyOn(owner, method)
    .mockImplementation(async (...args: unknown[]) => void events.push(`${name} ${args[0]}`))
const loadGroup = loads(resources, 'loadGroup', 'group')
loads(getLocale(), 'init', 'texts')
loads(res, 'loadTheme', 'skins')
const ask = vi.spyOn(getSocket(), 'request')
vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)

const source = async () => 'bundle'

// The set of opened features lives in the opener's module and outlasts this reset, so a test that
// counts on a first opening needs a feature name of its own.
beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  changePlayer()
  cache.reset()
  ask.mockReset()
  ask.mockImplementation(async () => ({ s: 0 }) as any)
  testClock.set(1000)
  events.length = 0
  openerPorts.showLoading = (delay) => {
    events.push(`wait ${delay}`)
    return { dispose: () => events.push('go') }
  }
})

test('all parts are loaded at once, each file once', async () => {
  const opening = ModuleOpener({
    source,
    name: 'bag',
    locale: 'bag&main&bag_1&bag_12',
    theme: 'bag',
    resGroup: 'bag&icons',
  })
  // Checked before anything is awaited, which proves that no part waits for another. One
  // underscore with one digit is cut from each text name: "bag_1" becomes "bag", a duplicate that
  // is dropped, and "bag_12" becomes "bag2". Emptying the log here leaves just "go" for the next
  // check.
  expect(events.splice(0)).toEqual([
    'texts bag',
    'texts main',
    'texts bag2',
    'group bag',
    'group icons',
    'skins theme_bag_json',
    'wait 100',
  ])
  expect([await opening, events]).toEqual(['bundle', ['go']])
})

test('the player waits until a feature has opened once', async () => {
  const waits = async (noRecord: boolean) => {
    events.length = 0
    await ModuleOpener({ source, name: 'arm', noRecord, resGroup: 'arm' }).catch(() => events.push('failed'))
    return events.join()
  }
  // The one-time rejection replaces the logging spy, so no "group arm" appears. A failed opening
  // is not recorded either, which is why a later one still has to wait.
  loadGroup.mockRejectedValueOnce(new Error('offline'))
  expect(await waits(false)).toBe('wait 100,go,failed')
  const [shown, hidden] = ['group arm,wait 100,go', 'group arm']
  const isLoaded = vi.spyOn(resources, 'groupLoaded').mockReturnValue(true)
  // With noRecord the first opening waits and leaves no record. The second waits and is recorded,
  // the third is quick, and the fourth waits again because noRecord overrides the record.
  const seen = [await waits(true), await waits(false), await waits(false), await waits(true)]
  expect(seen).toEqual([shown, shown, hidden, shown])
  // The pictures were let go.
  isLoaded.mockReturnValue(false)
  expect(await waits(false)).toBe(shown)
})

test('a feature does not open for a player who has left', async () => {
  const opened = vi.fn()
  // Not awaited, because the session ends before this opening can deliver its module.
  void ModuleOpener({ source, name: 'slow' }).then(opened)
  put('dispose_game')
  // The view that keeps the player waiting goes along.
  expect(events).toEqual(['wait 100', 'go'])
  // Asked for after the session has ended, so no loading view is shown and the log stays as it
  // was.
  void ModuleOpener({ source, name: 'late' }).then(opened)
  expect(events).toEqual(['wait 100', 'go'])
  changePlayer()
  // Waiting for a whole opening in the new session gives the two earlier ones time to call back
  // wrongly.
  await ModuleOpener({ source, name: 'slow' })
  expect(opened).not.toHaveBeenCalled()
})

test('data is fetched when it is missing or old', async () => {
  const requests = async (invalid: number | (() => boolean) | undefined, name: string) => {
    ask.mockClear()
    const getInfo = { route: name, cache: `Test.${name}`, invalid, p: { id: 1 } }
    await ModuleOpener({ source, name: 'data', getInfo: getInfo as object as PreRequest })
    return ask.mock.calls.length
  }
  expect([await requests(undefined, 'once'), await requests(undefined, 'once')]).toEqual([1, 0])
  expect([await requests(() => true, 'always'), await requests(() => true, 'always')]).toEqual([1, 1])

  // A block without a known expiry counts as fresh when first met: at 1000 it is given 1000 + 300
  // = 1300. The request at 1300 moves the limit to 1600, so 1599 is still served from the cache
  // and 1600 asks again. Reading at 1200 must not extend the limit.
  cache.set('Test.timed', {})
  const seen: number[] = []
  for (const time of [1000, 1200, 1299, 1300, 1599, 1600]) {
    testClock.set(time)
    seen.push(await requests(300, 'timed'))
  }
  expect(seen).toEqual([0, 0, 0, 1, 0, 1])

  ask.mockResolvedValue(null as any)
  await expect(requests(undefined, 'nothing')).rejects.toEqual({ err: 400 })
})

test('a feature that this build does not have says so and loads nothing', async () => {
  useTexts()
  const tips: string[] = []
  screens.tooltip = (text) => tips.push(text)
  // Depends on the default findBundle, which finds nothing. The next test puts another in its
  // place for good, so this one has to run before it.
  await expect(openFeature({ bundle: 'friend', locale: 'main', resGroup: 'x' })).rejects.toThrow('friend')
  expect([tips, events]).toEqual([['该功能尚未开放'], []])
})

test('a player who waits in vain for a feature hears so once, but not again what the server has told him', async () => {
  const told: unknown[] = []
  errorHandler(({ status }) => told.push(status))
  openerPorts.findBundle = () => async () => ({}) as any
  const again = { invalid: () => true }
  const getInfo: PreRequest[] = [
    { route: 'e.i', cache: 'Equip.getDrawInfo', ...again },
    { route: 'cdn.d', cache: 'Card.getDrawInfo', ...again },
  ]
  const failure = { bundle: 'mail', getInfo } as const
  const hears = async (error: Error) => {
    told.length = 0
    ask.mockRejectedValue(error)
    await expect(openFeature(failure)).rejects.toMatchObject({ err: 400 })
    return told
  }
  // The sink says nothing of 10001.
  expect(await hears(new NetError(10001))).toEqual([10001, 10001, 10000])
  expect(await hears(new NetError(30))).toEqual([30, 30])

  told.length = 0
  loadGroup.mockRejectedValueOnce(new ResourceError(1002, 'mail.png'))
  await expect(openFeature({ bundle: 'mail', resGroup: 'mail' })).rejects.toThrow('mail.png')
  expect(told).toEqual([10000])
})
