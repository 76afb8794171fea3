/*
 * Checks how failures are turned into one error type and handed on, and when the loading view
 * appears for running requests. The mask tests share a hand-driven clock and a plain object as the
 * view; network entries are fed in through the hooks or made by real sockets. State in the
 * imported modules outlives each test, so every test ends the requests it began.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { IOErrorEvent } from '../../engine/events/event'
import { setClock } from '../../engine/time/clock'
import { runFrame } from '../../engine/time/frame'
import { hooks, invokeHook, type NetworkEntry } from '../runtime/hooks'
import { errorHandler, formatError, OmbrelError } from './errorHandler'
import { loadingMask, quietly, setMaskViewFactory, startMaskView } from './loadingMask'
import { NetError } from './netError'
import { ports } from './ports'
import { getSocket } from './socket'

// Vitest hoists these mocks above the imports, so the engine's network, resource and host modules
// are never really loaded.
vi.mock('../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../engine/net/httpRequest', () => ({}))
vi.mock('../../engine/resource/resourceManager', () => ({ resources: {} }))
vi.mock('../../engine/host/capabilities', () => ({ capabilities: { runtime: 'web' } }))
vi.mock('../data/locale', () => ({ tr: (key: string) => key }))

test.each([
  ['text', { message: 'text' }],
  [new NetError(2003).setUrl('http://x/y'), { status: 2003, message: 'ioError\nURL:http://x/y' }],
  [new NetError(5, 'no').setRoute('a.b'), { status: 5, message: 'no', info: 'a.b' }],
  [new IOErrorEvent('ioError'), { message: 'ioError' }],
  [Object.assign(new Error('odd'), { status: 9 }), { status: 9, message: 'odd' }],
  [{ s: 5 }, { status: 5, message: 'error code:5' }],
  [
    { s: 5, msg: '{lv}/{max}', mp: { lv: 3, max: 4 } },
    { status: 5, message: '3/{max}' },
  ],
  [{ err: 7 }, { status: 7, message: 'err code:7' }],
  [
    { errCode: 8, errMsg: '' },
    { status: 8, message: 'error code:8' },
  ],
])('%o becomes one kind of error', (value, expected) => {
  const error = formatError(value)
  expect(error).toBeInstanceOf(OmbrelError)
  // Compares only the listed fields, so a row does not notice extra ones.
  expect(error).toMatchObject(expected)
})

test.each([5, null, undefined, true, {}])('%o is no error', (value) => {
  expect(formatError(value)).toBeUndefined()
})

// The order matters: a sink once set stays for the module, so the default display has to be tested
// before it.
test('errors are shown until somebody takes them over', () => {
  const show = vi.spyOn(ports, 'showTooltip').mockImplementation(() => {})
  expect(errorHandler('first')).toBe(false)
  expect(errorHandler('silent', true)).toBe(false)
  expect(show.mock.calls).toEqual([['first']])
  const sink = vi.fn((error: OmbrelError, _silent: boolean) => error.status === 4)
  errorHandler(sink)
  // The number 5 is not an error, so it gives false without reaching the sink; that is why only
  // two silent flags are recorded below.
  expect([errorHandler({ s: 4 }, true), errorHandler({ s: 5 }), errorHandler(5)]).toEqual([
    true,
    false,
    false,
  ])
  expect(sink.mock.calls.map(([, silent]) => silent)).toEqual([true, false])
  expect(show).toHaveBeenCalledOnce()
})

let time = 0
const view = { visible: false }
setMaskViewFactory(() => view)

/**
 * Moves the clock on, runs one frame so that the view can react, and tells whether it is showing.
 */
function shownAfter(ms: number): boolean {
  time += ms
  runFrame(false)
  return view.visible
}

beforeEach(() => {
  setClock(() => time)
  startMaskView()
  shownAfter(0)
})

/**
 * Every entry has the same reqId, so the tests hold only if entries are told apart by something
 * other than that number.
 */
const call = (mask?: boolean | number): NetworkEntry => ({
  reqId: 1,
  route: { route: 'a.b', p: {} },
  opts: { mask },
  time: 5,
})
const begin = (entry: NetworkEntry) => invokeHook(hooks.network, 'onRequest', entry)
const end = (entry: NetworkEntry) => invokeHook(hooks.network, 'onComplete', entry)

test('only slow requests show the loading view', () => {
  const slow = call()
  // Another socket counts from 1 as well.
  const quick = call()
  begin(slow)
  begin(quick)
  expect(shownAfter(400)).toBe(false)
  end(quick)
  // The slow call has now run for 501 ms, and the quick one ended at 400 ms, so the slow one alone
  // brings up the view.
  expect(shownAfter(101)).toBe(true)
  end(slow)
  expect(shownAfter(1)).toBe(false)
})

test('a caller may ask for the loading view at once, or for none', () => {
  const hidden = call(0)
  const urgent = call(true)
  begin(hidden)
  // A mask of 0 keeps the view away even after a full second, unlike a call without a mask.
  expect(shownAfter(1000)).toBe(false)
  begin(urgent)
  expect(shownAfter(1)).toBe(true)
  // Switching the view off must not keep a running call in it for good.
  loadingMask.showNetworkLoading = false
  end(urgent)
  loadingMask.showNetworkLoading = true
  expect(shownAfter(1)).toBe(false)
})

test('what a view asks by itself darkens nothing; what is asked after it does', () => {
  quietly(() => begin(call()))
  expect(shownAfter(1000)).toBe(false)
  const awaited = call()
  begin(awaited)
  expect(shownAfter(1000)).toBe(true)
  end(awaited)
})

test('a reconnect lets go of the calls that this socket had before it, not of others', async () => {
  const [main, cross] = [getSocket(), getSocket('cross')]
  await Promise.resolve()
  const http: NetworkEntry = { httpIdx: 1, request: { url: '' } }
  main.request('a.b', { mask: true })
  const other = cross.request('a.b', { mask: true })
  begin(http)
  // Runs the connect hook directly, with no real connection. It lets go of the main socket's call,
  // while the other socket's urgent call keeps the view up.
  main.hook('onConnect')
  expect(shownAfter(1)).toBe(true)
  cross.postMessage({ d: { reqId: 1, s: 0 } })
  await other
  // Both urgent calls are gone; the plain HTTP request is just 2 ms old and does not show the view
  // yet.
  expect(shownAfter(1)).toBe(false)
  // At 502 ms the HTTP request brings the view back, which proves that the reconnect did not let
  // go of it.
  expect(shownAfter(500)).toBe(true)
  end(http)
})
