import { beforeEach, describe, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import * as socket from '../../../framework/net/socket'
import { getLocalStorage } from '../../../framework/runtime/storage'
import '../platforms/platformBase'
import { SessionManager } from '../session/sessionManager'
import { applyEnterData, forgetEnterData, requestEnterData } from './enterData'

const request = vi.fn()

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(socket.getSocket(), 'request').mockImplementation(request)
  SessionManager.inst ??= {} as SessionManager
  request.mockReset()
  forgetEnterData()
})

const enter = async (reply: object) => {
  request.mockResolvedValue(reply)
  await requestEnterData(() => true)
  applyEnterData()
}

describe('the starting state', () => {
  test('fills a block for every list, also those that the server leaves out', async () => {
    await enter({
      i: { uId: 7, nowTime: 100, guildId: 0, zone: 9 },
      props: [{ cId: 1, num: 2 }],
      takePill: [3],
    })
    expect(cache.get('Bag.getList')).toEqual({ l: [{ cId: 1, num: 2 }] })
    expect([cache.get('TakePill.getList'), cache.get('Pharmacist.takePill')]).toEqual([
      { l: [3] },
      { l: [3] },
    ])
    expect([cache.get('Equip.getList'), cache.get('Sign.getInfo')]).toEqual([{ l: [] }, {}])
    expect(cache.has('guild_member.home')).toBe(false)
    getLocalStorage().setString('a', 'b')
    getLocalStorage().setPrefix('')
    expect(getLocalStorage().getString('sr-1_7-a')).toBe('b')
  })

  test('gives each key a list of its own: what comes under both comes once in each', async () => {
    await enter({ i: { uId: 7, guildId: 0 }, takePill: [] })
    const added = () => ({ l: { '@a': [{ cId: 1001, num: 1 }] } })
    cache.update({ 'Pharmacist.takePill': added(), 'TakePill.getList': added() })
    expect(cache.get('TakePill.getList', 'l')).toEqual([{ cId: 1001, num: 1 }])
  })

  test('is asked for and applied once in a session', async () => {
    await enter({ i: { uId: 7, guildId: 3 }, guildInfo: { lv: 1 } })
    expect(cache.get('guild_member.home')).toEqual({ lv: 1 })
    cache.set('Bag.getList', 'played on')
    await enter({ i: { uId: 8 } })
    expect([cache.get('Bag.getList'), request.mock.calls.length]).toEqual(['played on', 1])
  })

  test('that comes for a login given up meanwhile is dropped', async () => {
    cache.set('Bag.getList', 'before')
    request.mockResolvedValue({ i: { uId: 9 } })
    await requestEnterData(() => false)
    applyEnterData()
    expect(cache.get('Bag.getList')).toBe('before')
  })
})
