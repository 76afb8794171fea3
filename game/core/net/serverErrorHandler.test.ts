/*
 * Hands errors to `ServerErrorHandler` and compares what follows with a list of steps. The
 * replaced dialogs, session and platform write a line each into `log`, so both the steps and their
 * order are checked. The returned boolean tells whether the session ended. The last test goes
 * further and follows one status through a request, the cache and the models built on it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ResourceError } from '../../../engine/resource/resourceError'
import { cache } from '../../../framework/data/cache'
import { BaseModel } from '../../../framework/data/models/baseModel'
import { DataCenter } from '../../../framework/data/models/dataCenter'
import { ModelInfo } from '../../../framework/data/models/modelInfo'
import { formatError, OmbrelError } from '../../../framework/net/errorHandler'
import { getSocket } from '../../../framework/net/socket'
import { on } from '../../../framework/runtime/events'
import { platformPort } from '../../../framework/runtime/platformPort'
import { session } from '../session/currentSession'
import { type Answer, type ConfirmOptions, screens } from '../session/screens'
import { changePlayer } from '../testing'
import { ServerErrorHandler } from './serverErrorHandler'

vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))
vi.mock('../../../engine/host/capabilities', () => ({ capabilities: { runtime: 'web' } }))
vi.mock('../../../engine/resource/resourceManager', () => ({
  resources: {
    // Only these statuses have a text here; for others the expected steps show the error's own
    // message, as with 31.
    get: () => ({ 3: { msg: '账号在别处登录' }, 30: { msg: '等级不足' }, 10000: { msg: '网络连接错误' } }),
    destroy() {},
  },
}))

const log: string[] = []
/**
 * Settles the question asked last. `handle` calls it also when nothing new was asked, where it
 * changes nothing.
 */
let answer: (answer: Answer) => void = () => {}

beforeEach(() => {
  log.length = 0
  screens.tooltip = (text) => log.push(`tip ${text}`)
  screens.confirm = ({ text, no }: ConfirmOptions) => {
    log.push(`ask ${text}${no === '' ? '' : ' or not'}`)
    return new Promise((resolve) => {
      answer = resolve
    })
  }
  screens.closeConfirm = () => {}
  changePlayer()
  session.current = { getUrl: () => '', close: () => log.push('close') }
  session.reload = async (forget) => void log.push(`login ${forget}`)
  platformPort.getPlatComp = () => ({ reload: () => log.push('page') })
  platformPort.getConstant = () => undefined
})

async function handle(status: number | undefined, quiet = false, message = '原文'): Promise<boolean> {
  const ended = ServerErrorHandler(new OmbrelError(status, message), quiet)
  answer('yes')
  // A real timer, not a microtask: what follows the answer, such as the reload or a request, has
  // run by the time the steps are compared.
  await new Promise((done) => setTimeout(done))
  return ended
}

test.each([
  [3, ['close', 'ask 账号在别处登录', 'login true']],
  [4, ['close', 'ask 原文', 'login true']],
  [1023, ['close', 'ask 原文', 'login true']],
  [5, ['close', 'ask 原文', 'page']],
])('status %i ends the session, also when nobody wants to hear of it', async (status, steps) => {
  // Quiet is set, yet the question still appears: the end of a session is not kept from the
  // player.
  expect(await handle(status, true)).toBe(true)
  expect(log).toEqual(steps)
})

// The platform's own function takes the place of the login as the last step.
test('a platform with a log-out of its own does not go back to the login by itself', async () => {
  platformPort.getConstant = (name) => (name === 'sdkLogOut' ? () => log.push('sdk') : undefined)
  await handle(3)
  expect(log.at(-1)).toBe('sdk')
})

// Four errors come before the question is answered. The text is that of the first, 'x', and one
// answer leads to one login.
test('requests that fail together ask once', async () => {
  for (let i = 0; i < 3; i++) ServerErrorHandler(new OmbrelError(4, 'x'))
  await handle(4)
  expect(log.filter((line) => line !== 'close')).toEqual(['ask x', 'login true'])
})

test.each([
  [30, ['tip 等级不足']],
  [31, ['tip 原文']],
  [undefined, ['tip 原文']],
  [411, ['ask 原文']],
  [10000, ['tip 网络连接错误']],
  [10001, []],
])('status %s only tells', async (status, steps) => {
  expect(await handle(status)).toBe(false)
  expect(log).toEqual(steps)
  // The quiet repeat returns the same but must add no line, so the steps stay as they were.
  expect(await handle(status, true)).toBe(false)
  expect(log).toEqual(steps)
})

// The error is shown with the text of status 10000; neither the file's path nor its own number
// reaches the player.
test('a file that did not come is told in words, whichever it was', () => {
  ServerErrorHandler(formatError(new ResourceError(1002, 'skins/arm.json')))
  expect(log).toEqual(['tip 网络连接错误'])
})

test('a bag that differs from the server is fetched anew', async () => {
  class Item extends BaseModel {
    static info = new ModelInfo('Bag.getList', 'cId', 'cId as id', [], 'l', () => new Item())
  }
  const events: string[] = []
  const listeners = [on('Reset.Bag.getList', () => events.push('reset'))]
  cache.onChange('Bag.getList', () => events.push('change'), null, listeners)
  const request = vi.spyOn(getSocket(), 'request')
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  // Answers the fetch with the given items and tells whether the models are still the same object
  // afterwards.
  const resync = async (items: object[]) => {
    request.mockResolvedValue({ s: 0, i: items })
    const before = DataCenter.getData(Item)
    await handle(1054)
    return DataCenter.getData(Item) === before
  }
  cache.set('Bag.getList', { l: [{ cId: 1 }, { cId: 2 }] })
  // The same ids in another order keep the models.
  expect(await resync([{ cId: 2 }, { cId: 1 }])).toBe(true)
  // Id 3 has come in place of 2, so the models are disposed of and made anew at the next
  // `getData`.
  expect(await resync([{ cId: 3 }, { cId: 1 }])).toBe(false)
  expect(cache.get('Bag.getList', 'l')).toEqual([{ cId: 3 }, { cId: 1 }])
  // Each replaced bag gives one change and then one reset; filling the cache at the start gives
  // neither.
  expect(events).toEqual(['change', 'reset', 'change', 'reset'])
  expect(request).toHaveBeenCalledWith({ route: 'cm.d', p: { field: 'props' } })
  for (const listener of listeners) listener.dispose()
})
