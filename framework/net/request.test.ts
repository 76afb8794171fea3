/*
 * Checks how calls are addressed, signed and sent, how failures surface, and how replies reach the
 * cache and the hooks. A fake HttpRequest notes what is sent in service.calls and answers with
 * service.answer, so a test sets the answer, makes its call and then compares. Hooks, cache,
 * address and signing key are state shared by the modules, which is why they are set anew before
 * each test.
 */
import { createHash } from 'node:crypto'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { Event, IOErrorEvent } from '../../engine/events/event'
import { EventDispatcher } from '../../engine/events/eventDispatcher'
import { cache } from '../data/cache'
import { hooks } from '../runtime/hooks'
import { httputil } from './httputil'
import { request, requestCache, requestUrl } from './request'

/**
 * Vitest moves vi.mock above the imports, so the state its factory uses must be hoisted as well.
 * An answer of null stands for a broken connection.
 */
const service = vi.hoisted(() => ({ answer: '' as string | null, calls: [] as string[][] }))
vi.mock('../../engine/resource/resourceManager', () => ({ resources: { get: () => undefined } }))
vi.mock('../../engine/host/capabilities', () => ({ capabilities: { runtime: 'web' } }))
vi.mock('../../engine/net/httpRequest', async () => {
  return {
    HttpRequest: class extends EventDispatcher {
      response: unknown
      call: string[] = []
      open(url: string, method: string) {
        this.call = [method, url]
      }
      send(body?: string) {
        // A GET is noted as method and address, a POST with its body as a third item.
        service.calls.push(body === undefined ? this.call : [...this.call, body])
        this.response = service.answer
        // The event comes after send has returned, as it would from a real network.
        queueMicrotask(() =>
          service.answer === null
            ? this.dispatchEvent(new IOErrorEvent(Event.IO_ERROR))
            : this.dispatch(Event.COMPLETE),
        )
      }
    },
  }
})

const api = 'https://api.example/api.php'
const md5 = (text: string) => createHash('md5').update(text).digest('hex')

beforeEach(() => {
  service.answer = '{"s":0}'
  service.calls = []
  hooks.network.reset()
  cache.reset()
  httputil.setUrl(api)
  httputil.setSecurityKey('nine-text')
})

describe('a call', () => {
  test('of a route is signed over the text that travels', async () => {
    await request({ route: 'Share.toShare', p: { text: 'a&b#c%+ é' }, query: { v: 1 } })
    const data = '{"mod":"Share","do":"toShare","p":{"text":"a&b#c%+ é"}}'
    // The digest is taken over the plain JSON followed by the key, while the address carries the
    // same JSON escaped. The order of the fields matters here, because the whole address is
    // compared.
    const query = `v=1&s=${md5(`${data}nine-text`)}&data=${encodeURIComponent(data)}`
    expect(service.calls).toEqual([['GET', `${api}?${query}`]])
  })

  test('of several routes travels as one list', async () => {
    service.answer = '{"A":{"x":{"s":0}},"B":{"y":{"s":0}}}'
    await request(['A.x', { route: 'B.y', p: { n: 1 } }])
    const data = '[{"mod":"A","do":"x"},{"mod":"B","do":"y","p":{"n":1}}]'
    const query = `s=${md5(`${data}nine-text`)}&m=1&data=${encodeURIComponent(data)}`
    expect(service.calls).toEqual([['GET', `${api}?${query}`]])
  })

  test.each([
    ['https://c.example/x', 'https://c.example/x?a=1%202'],
    ['https://c.example/x?', 'https://c.example/x?a=1%202'],
    ['https://c.example/x?b=2', 'https://c.example/x?b=2&a=1%202'],
  ])('of %s adds its query as the caller wrote it', async (url, opened) => {
    // The value 1%202 must arrive as it is; escaping it again would give 1%25202.
    await request({ url, query: { a: '1%202' } })
    expect(service.calls).toEqual([['GET', opened]])
  })

  test('by POST sends the same fields as a form', async () => {
    await request({ url: 'https://c.example/x', query: { a: 1, b: 2 } }, { method: 'POST' })
    expect(service.calls).toEqual([['POST', 'https://c.example/x', 'a=1&b=2']])
  })

  test('that a monitor answers needs no network', async () => {
    httputil.setMonitor(() => ({ s: 0, from: 'monitor' }))
    expect(await request('A.x')).toMatchObject({ from: 'monitor' })
    // The text 'false' counts as no answer, so this second call does reach the network and is the
    // one counted below.
    httputil.setMonitor(() => 'false')
    await request('A.x')
    // beforeEach leaves the monitor alone, so it has to be removed here or it would answer the
    // calls of later tests.
    httputil.setMonitor(null)
    expect(service.calls).toHaveLength(1)
  })
})

describe('failures', () => {
  // In the batch, module A fails first with 1 and module B with 2. The last failing module speaks,
  // with its first failure, so 2 is expected and not 1 or 3.
  test.each([
    ['a route without a dot', 'Share', '', 2000, 'illegal route'],
    ['another scheme', { url: 'ftp://x' }, '', 2001, 'illegal url'],
    ['no JSON', 'A.x', '<html>', 2002, 'illegal json'],
    ['JSON without a record', 'A.x', 'null', 2002, 'illegal json'],
    ['no connection', 'A.x', null, 2003, 'ioError'],
    ['a refusal', 'A.x', '{"s":7,"msg":"{lv} more","mp":{"lv":5}}', 7, '5 more'],
    ['a refusal without words', 'A.x', '{"s":404}', 404, 'error code:404'],
    [
      'several in a batch',
      ['A.x', 'B.x'],
      '{"A":{"a":{"s":0},"b":{"s":1}},"B":{"a":{"s":2},"b":{"s":3}}}',
      2,
      'error code:2',
    ],
  ])('%s', async (_, route, answer, status, message) => {
    service.answer = answer
    const log: unknown[] = []
    hooks.network.register({
      onError: (_, error) => log.push(error.status),
      onComplete: (_, error) => log.push(error.status),
    })
    await expect(request(route)).rejects.toMatchObject({ status, message })
    // The same error goes to onError and then to onComplete, even where the route was illegal and
    // nothing was sent.
    expect(log).toEqual([status, status])
  })

  test('a missing status counts as one, unless the caller looks itself', async () => {
    // Without the field s the status is undefined, which isSuccess does not accept; requestUrl
    // turns that check off.
    service.answer = '{"loginUrl":"x"}'
    await expect(request('A.x')).rejects.toThrow()
    expect(await requestUrl('https://c.example/x')).toEqual({ loginUrl: 'x' })
  })

  test('do not show what the address and the data keep secret', async () => {
    service.answer = null
    const url = 'https://c.example/login.php?email=a&password=geheim'
    // One item gives the address and the other the data, so the error's url shows both and both
    // must be masked.
    const error = await request([{ url }, { route: 'A.x', p: { token: 'geheim', n: 1 } }]).catch((e) => e)
    expect(error.url).toContain('email=a&password=***')
    expect(error.url).toContain('"n":1')
    expect(error.url).not.toContain('geheim')
  })

  test('without any address the page itself is not asked', async () => {
    httputil.setUrl('')
    // beforeEach sets the address again, so the empty one does not leak into later tests.
    await expect(request('A.x')).rejects.toMatchObject({ status: 2001 })
    expect(service.calls).toEqual([])
  })
})

test('replies feed the cache', async () => {
  cache.set('User.getInfo', { lv: 1 })
  service.answer = '{"A":{"x":{"s":0,"n":1}},"B":{"y":{"s":0,"c":{"User.getInfo":{"lv":2}}}}}'
  await request(['A.x', 'B.y'], { cache: true })
  // The reply of B.y changes another block than its own: lv was 1, the change says 2, and the sum
  // 3 is cached.
  expect([cache.get('A.x', 'n'), cache.get('User.getInfo', 'lv')]).toEqual([1, 3])
  expect(await requestCache('A.x')).toMatchObject({ n: 1 })
  // The requestCache above was served from the cache, so the batch remains the one call.
  expect(service.calls).toHaveLength(1)
})

test('a hook may put something else in the place of the reply', async () => {
  // A hook that returns null leaves the reply as it was, so the next one still wraps { s: 0 }.
  hooks.network.register({ onChain: () => null })
  hooks.network.register({ onChain: async (_, reply) => ({ wrapped: reply }) })
  expect(await request('A.x')).toEqual({ wrapped: { s: 0 } })
})
