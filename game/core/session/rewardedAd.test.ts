/*
 * Pins down which outcome playRewardedAd tells, and when. Each test chooses how the advert ends
 * and whether the socket is connected, and the outcomes told are collected in one list that is
 * emptied before every test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { getSocket } from '../../../framework/net/socket'
import { put } from '../../../framework/runtime/events'
import { platformPort } from '../../../framework/runtime/platformPort'
import { playRewardedAd } from './rewardedAd'

const outcomes: string[] = []
const told = (outcome: string) => outcomes.push(outcome)
const connected = vi.spyOn(getSocket(), 'connected', 'get')

function withAdvert(outcome?: string): void {
  // Answers properly for type 2 alone, the default. Any other type gives a text that counts as a
  // fail, so a wrong default would break the success cases.
  const advert = async (type: number) => (type === 2 ? outcome : 'wrong type')
  vi.spyOn(platformPort, 'getConstant').mockImplementation((name) => (name === 'AD' ? advert : undefined))
}

beforeEach(() => {
  outcomes.length = 0
  connected.mockReturnValue(true)
})
// The optional call is needed because the first test leaves getConstant unmocked, and a plain
// function has no mockRestore.
afterEach(() => vi.mocked(platformPort.getConstant).mockRestore?.())

test('editions without adverts reward at once', () => {
  // Not awaited on purpose: without an advert the outcome is told before the function first waits.
  void playRewardedAd(null, told)
  expect(outcomes).toEqual(['success'])
})

test.each([
  ['success', 'success'],
  ['fail', 'fail'],
  [undefined, 'fail'],
])('an advert that ends with %s is a %s', async (outcome, expected) => {
  withAdvert(outcome)
  await playRewardedAd(undefined, told)
  expect(outcomes).toEqual([expected])
})

test('one that breaks is a fail, and nobody waits for it', async () => {
  const advert = async () => {
    throw new Error('no video')
  }
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(platformPort, 'getConstant').mockReturnValue(advert)
  await playRewardedAd(null, told)
  expect(outcomes).toEqual(['fail'])
})

test('the reward waits for the connection, and comes once', async () => {
  withAdvert('success')
  connected.mockReturnValue(false)
  // An adType of 0 falls back to the default 2 as well.
  await playRewardedAd({ adType: 0 }, told)
  // The promise has settled although the reward is still outstanding.
  expect(outcomes).toEqual([])
  put('socket_connected')
  // The listener removed itself at the first event, so the second finds nobody.
  put('socket_connected')
  expect(outcomes).toEqual(['success'])
})

test('another player gets no reward for it', async () => {
  withAdvert('success')
  connected.mockReturnValue(false)
  await playRewardedAd(undefined, told)
  // Ends the session the callback was bound to. The listener still runs on reconnecting, but its
  // outcome is dropped.
  put('dispose_game')
  put('socket_connected')
  expect(outcomes).toEqual([])
})
