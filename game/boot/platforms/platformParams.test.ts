/*
 * Checks how platform records are merged, read and turned into shares. Before each test a new
 * PlatformParams is tied to a new adapter by init; getParam needs that tie, since it looks up the
 * record by the adapter's name, here xiaoyouxi.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { PlatformBase } from './platformBase'
import { setPlatformInfo } from './platformInfo'
import { PlatformParams } from './platformParams'
import { setPlatform } from './registry'
import { BaiduParams, XiaoyouxiParams } from './shareParams'

let params: PlatformParams

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  setPlatformInfo({ name: 'xiaoyouxi' })
  const adapter = new PlatformBase()
  setPlatform(adapter)
  params = new PlatformParams()
  adapter.init(params)
})

test('records of one platform are laid over each other, field by field', () => {
  params.expand({ xiaoyouxi: { payment: { env: 0, balanceRoute: 'pay.b' }, list: [1] } })
  // The xyx fields lie under the record of the same call, so env 1 beats 7. Merging into the first
  // call's record then keeps balanceRoute, while the list is replaced whole.
  params.expand({ xyx: { shared: 1, payment: { env: 7 } }, xiaoyouxi: { payment: { env: 1 }, list: [2] } })
  expect(params.getParam()).toEqual({ payment: { env: 1, balanceRoute: 'pay.b' }, list: [2], shared: 1 })
  expect([params.getValue('payment.balanceRoute'), params.getValue('payment.no.way')]).toEqual([
    'pay.b',
    undefined,
  ])
})

test('a platform without a record gets the usual one, whose functions keep it', () => {
  // Called without its record, the function still has its `this`, because getValue binds it.
  const getShareData = params.getValue('getShareData')
  expect(getShareData({ type: 'active', title: 'a' })).toEqual({ title: 'a' })
  expect(getShareData({ query: 'b=1' })).toEqual({ query: 'b=1' })
})

test('shares take their occasion’s text, their own fields, and who shares', () => {
  cache.set('User.getInfo', { i: { uId: 7 } })
  params.setShareData({ base: { title: 'base', query: 'a=1' }, gift: [{ title: 'gift', shareid: 3 }] })
  const share = new XiaoyouxiParams()
  expect(share.getShareData({ type: 'gift', imageUrl: 'https://x/y.png' })).toEqual({
    title: 'gift',
    shareid: 3,
    imageUrl: 'https://x/y.png',
    query: 'sharefrom=7&shareid=3',
  })
  // No entry is called else, so base gives the query, while the share's own title beats base's.
  expect(share.getShareData({ type: 'else', title: 'own' })).toMatchObject({
    title: 'own',
    query: 'a=1&sharefrom=7',
  })
  expect(() => new BaiduParams().getShareData({ type: 'gift' })).toThrow('imageUrl')
})
