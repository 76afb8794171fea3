/*
 * Checks the statistic reports and the upload of errors with a faked HTTP class that sends
 * nothing. `calls` keeps method, address and body of each request, and `publisher` what is handed
 * to the platform's `colletSpot`. The tests set login values and cached data, trigger a report and
 * read its fields back from the address or the body.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { setOption } from '../../../framework/runtime/options'
import { platformPort } from '../../../framework/runtime/platformPort'
import { session } from '../session/currentSession'
import { setLoginResult } from '../session/loginResult'
import { setSessionValue } from '../session/sessionValues'
import { ModuleClickEvent, SpotStatEvent } from './statEvents'
import { levelSpotStat, setStatConfig, spotStat, statClick, statEvent } from './statReport'
import { uploadLog } from './uploadLog'

/**
 * Vitest moves `vi.mock` above the imports, so whatever its factories use has to be hoisted as
 * well.
 */
const calls = vi.hoisted(() => [] as string[][])
vi.mock('../../../engine/net/httpRequest', () => ({
  HttpRequest: class {
    call: string[] = []
    addEventListener() {}
    setRequestHeader() {}
    open(url: string, method: string) {
      this.call = [method, url]
    }
    /**
     * Recording happens here and not in `open`, so a request that is opened but never sent does
     * not count.
     */
    send(body?: string) {
      calls.push(body ? [...this.call, body] : this.call)
    }
  },
}))

const publisher: unknown[] = []
const tables = vi.hoisted(() => ({ get: () => ({ 500: { name: '荒山 & 野岭' } }), destroy() {} }))
vi.mock('../../../engine/resource/resourceManager', () => ({ resources: tables }))

beforeEach(() => {
  calls.length = publisher.length = 0
  cache.reset()
  setStatConfig({ open: 1, jsUrl: 'http://stat.example/x', appId: 'jh' })
  platformPort.getConstant = (name) =>
    name === 'colletSpot' ? (event: unknown) => publisher.push(event) : undefined
  session.current = { getUrl: (path) => `http://centre.example/${path}`, close() {} }
})

/**
 * Keeps the order of the fields but decodes their values, so it cannot show whether they were
 * escaped.
 */
const fields = (url: string) => [...new URL(url).searchParams]

test('a report names its fields in the order of its readers', () => {
  setLoginResult({ device_model: 'A&B 1', os: 'Android' })
  setSessionValue('accountCreateId', 'acc')
  cache.set('game_user_id', 7)
  statClick(500)
  const [[method, url]] = calls
  expect(method).toBe('GET')
  // Looks at the raw address: an unescaped `&` would end the name early and begin another field.
  expect(url).toContain('eventName=荒山%20%26%20野岭')
  expect(fields(url).filter(([name]) => name !== 'eventTime')).toEqual([
    ['appId', 'jh'],
    ['eventType', '3'],
    ['eventId', '10500'],
    ['isFirstRole', '1'],
    ['resourceV', ''],
    ['programV', ''],
    ['idfv', ''],
    ['roleId', '7'],
    ['userId', 'acc'],
    ['eventName', '荒山 & 野岭'],
    ['deviceV', ''],
    ['deviceModel', 'A&B 1'],
    ['deviceSystem', 'Android'],
    ['sourceId', ''],
    ['idfa', ''],
    ['deviceId', ''],
  ])
})

test('a closed switch holds back the funnel, not the clicks', () => {
  setStatConfig({ open: 0, jsUrl: 'http://stat.example/x', appId: 'jh' })
  for (const type of [300, 21, 25]) statEvent({ type })
  statClick(ModuleClickEvent.liangongfang)
  // The second field is `eventType`. Of three events and one click, one event and the click are
  // requested.
  expect(calls.map(([, url]) => fields(url)[1][1])).toEqual(['1', '3'])
  expect(publisher).toEqual([{ type: 300 }])
  setStatConfig(undefined)
  statEvent({ type: 300 })
  expect(calls).toHaveLength(2)
})

test('spots count once for each role, unless they are made to be repeated', () => {
  const { joinBanghuiClick, signDay1, firstWuxue, wuxueGuide1 } = SpotStatEvent
  const types = [joinBanghuiClick, signDay1, firstWuxue, wuxueGuide1]
  for (const uId of [1, 2]) {
    cache.set('User.getInfo', { i: { uId } })
    for (let i = 0; i < 2; i++) for (const type of types) spotStat({ type })
    put('dispose_game')
  }
  // Each role reports four types twice. The second round lets only these two through, which makes
  // six for each role.
  const each = [...types, signDay1, firstWuxue]
  expect(publisher).toEqual([...each, ...each].map((type) => ({ type })))
})

test('levels passed on the way are told one by one', () => {
  levelSpotStat(29, 46)
  // Level 30 is where this step starts and not one it reaches, so nothing is added.
  levelSpotStat(30, 31)
  expect(publisher).toEqual([{ type: -1, name: 'LV_30' }, { type: 91, name: 'LV_40' }, { type: 92 }])
})

/**
 * Reads the body as a form, where `&` and `+` in a message survive only if they were escaped.
 */
const sent = () => calls.map(([, , body]) => new URLSearchParams(body).get('logStr')!.split('\n'))

test('each error is uploaded once, with the login that led to it', async () => {
  setOption('clientVer', '1.2')
  setSessionValue('socket_error', '1onErrorX')
  const error = { message: 'a & b + c', stack: 'at http://x/?token=geheim&n=1' }
  // The second equals the first and is left out; the third has the same message but another stack
  // and counts as a new error.
  for (const each of [error, error, { ...error, stack: 'elsewhere' }]) await uploadLog(each)
  expect(calls[0].slice(0, 2)).toEqual(['POST', 'http://centre.example/client/uploadLog'])
  const [first, second] = sent()
  expect(calls).toHaveLength(2)
  expect(first[0]).toMatch(/^NEWERR \w{3}, \d\d \w{3} \d{4} [\d:]{8} GMT$/)
  expect(first).toEqual(expect.arrayContaining(['VER 1.2', 'PF zorbit', 'msg 1onErrorX', 'ERRMSG a & b + c']))
  expect(first).toContain('ERRSTACK at http://x/?token=***&n=1')
  expect(first.at(-1)).toBe('ENDERR')
  // The socket error goes with the first upload only.
  expect(second).not.toContain('msg 1onErrorX')
})

test('what comes before the centre is known, and what only took too long, is not uploaded', async () => {
  session.current = null
  await uploadLog('early')
  session.current = { getUrl: () => 'http://centre.example/x', close() {} }
  await uploadLog('请求超时 u.b')
  cache.set('User.getInfo', { i: { uId: 9 } })
  // The same text as at the start: the try without a session must not count as sent, or this one
  // would pass for a repeat.
  await uploadLog('early')
  // Cut inside a character.
  put('android_decode_error', '{"江😀'.slice(0, -1))
  await Promise.resolve()
  // 😀 takes two UTF-16 units and `slice` cut one off. The half that is left must not get into the
  // log; `encodeURIComponent`, for one, throws on it.
  expect(sent().map((lines) => lines.slice(6))).toEqual([
    ['early', 'ENDERR'],
    ['decode{"江', 'ENDERR'],
  ])
})
