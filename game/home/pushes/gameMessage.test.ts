/*
 * Tests GameMessage by calling execute directly, without a socket. A listener for all events
 * writes what the bus carries into heard, and each test starts at 1000 seconds as player 5 with
 * that record empty.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { on } from '../../../framework/runtime/events'
import { screens } from '../../core/session/screens'
import { playAs, testClock, useTexts } from '../../core/testing'
import { getLeaveLockLeft } from '../../world/router/leaveLocks'
import { GameMessage } from './gameMessage'

vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

const heard: unknown[][] = []
const message = new GameMessage()

on('*', (...event: unknown[]) => heard.push(event))

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  useTexts()
  testClock.set(1000)
  playAs({ uId: 5 })
  // Emptied last, so that events from the set-up are not counted.
  heard.length = 0
})

test('blows are stamped, and told before they are played', () => {
  const push = { logs: [] }
  message.execute(push, '2002')
  expect(heard).toEqual([
    ['fight_info_change', push],
    ['fight_push_fight', push],
  ])
  // The clock stands at 1000 seconds and the stamp is in milliseconds, hence 1,000,000.
  expect(push).toMatchObject({ pushTime: expect.closeTo(1_000_000, 0) })
})

test('before the player is in the game nothing is told', () => {
  cache.set('User.getInfo', { i: {} })
  message.execute({ logs: [] }, '2002')
  expect(heard).toEqual([])
})

test('only who is hunted is told so; everybody sees it', () => {
  const tips: string[] = []
  screens.tooltip = (text) => void tips.push(text)
  const bounty = { expire: 1030, map: 'main_201', name: '燕', btype: 1 }
  message.execute({ fUid: 7, ...bounty }, '2102')
  expect([tips, cache.get('User.getInfo', 'i.bounty')]).toEqual([[], undefined])
  // Now fUid is the player's own uId, 5, so the bounty is stored and one tip shown; the stored
  // copy lacks fUid.
  message.execute({ fUid: 5, ...bounty }, '2102')
  expect([tips.length, cache.get('User.getInfo', 'i.bounty')]).toEqual([1, bounty])
  expect(heard.at(-1)).toEqual(['player_property_change', { uId: 5, bountyTs: 1030 }, 'uId'])
  message.execute({ cd: 1010 }, '2103')
  // The lock ends at 1010 and the clock stands at 1000, so 10 seconds are left.
  expect(getLeaveLockLeft()).toBe(10)
})

test('pushes without a place of their own go to whoever listens for them', () => {
  const got: unknown[] = []
  const first = GameMessage.addListener(2004, (push) => got.push(push))
  GameMessage.addListener('2004', () => got.push('second'))
  message.execute({ a: 1 }, '2004')
  first.dispose()
  // A second dispose must find nothing and leave the other listener in place, which the last push
  // proves.
  first.dispose()
  message.execute({ a: 2 }, '2004')
  expect(got).toEqual([{ a: 1 }, 'second', 'second'])
})
