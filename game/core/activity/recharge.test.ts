/*
 * Checks when funds are recommended, using a small fund table and a player who is ready for some
 * of them. The mocked opener writes each recommended name into `opened`, while local storage
 * remembers which were tipped between calls, so both are emptied before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { put } from '../../../framework/runtime/events'
import { getLocalStorage } from '../../../framework/runtime/storage'
import { forgetOffer } from '../flow/missedOffers'
import { openerPorts } from '../openers/openerPorts'
import { changePlayer, playAs, setTable } from '../testing'
import { fundOffer, getRechargeRows, RechargeType, tryOpenFundTip } from './recharge'

vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))
/**
 * Mock factories run before the module's own constants exist, so the array they share with the
 * tests has to be hoisted too.
 */
const opened = vi.hoisted(() => [] as string[])
vi.mock('../openers/openModule', () => ({
  OpenModule: { openFundTip: (name: string) => void opened.push(name) },
}))

const fund = (id: number, push: string, pushValue: number | string, order: number) => ({
  [id]: { id, push, pushValue, order, activityName: push },
})
setTable('fund', {
  ...fund(1, 'lv', '20', 2),
  ...fund(2, 'equip', 10, 1),
  ...fund(3, 'skill', 10, 3),
  ...fund(4, 'kill', 5, 4),
})
setTable('recharge', { 91: { type: 11 }, 92: { type: 1 } })
// Only the weapon is still locked.
setTable('open_level', { 1: { id: 1 }, 9: { id: 9, lv: 90 }, 43: { id: 43 } })

/**
 * Ready for `lv` (20 of 20) and `equip` (10 of 10), one level short for `skill`; `gone` has no row
 * in the table and `none` no valid id.
 */
const player = {
  uId: 1,
  lv: 20,
  arm: 9,
  guide: 128,
  fund: { lv: 1, equip: 2, skill: 3, kill: 4, gone: 9, none: 0 },
  equip: { 1: { cId: 1, lv: 3 }, 6: { cId: 1, lv: 10 } },
  cards: { 1: { num: 1, lv: 9 } },
}

beforeEach(() => {
  for (const key of ['fundTip', 'waitingOffers']) getLocalStorage().removeItem(key)
  openerPorts.findBundle = () => async () => ({})
  // Emptied in place, since the mock holds this same array.
  opened.length = 0
  playAs(player)
  put('user_lv_change')
})

test('funds are recommended one by one when the player is ready for them, and never again', () => {
  // Four calls give two tips: `equip` has order 1 and `lv` order 2, and then nothing is left that
  // is due.
  for (let i = 0; i < 4; i++) tryOpenFundTip()
  expect(opened.splice(0)).toEqual(['equip', 'lv'])
  playAs({ ...player, cards: { 1: { num: 1, lv: 10 } } })
  tryOpenFundTip('lv')
  tryOpenFundTip('skill')
  expect(opened).toEqual(['skill'])
})

test('a fund that waited for its moment when the player left is recommended again, and once seen no more', () => {
  const playOn = () => {
    changePlayer()
    playAs(player)
    put('user_lv_change')
    opened.length = 0
    tryOpenFundTip()
    return opened[0]
  }
  tryOpenFundTip()
  expect(playOn()).toBe('equip')
  // Still marked as tipped but no longer as missed, `equip` now makes way for `lv`.
  forgetOffer(fundOffer('equip'))
  expect(playOn()).toBe('lv')
})

test('no fund is used up while nobody could look at it', () => {
  playAs({ ...player, guide: 127 })
  tryOpenFundTip()
  playAs(player)
  openerPorts.findBundle = () => undefined
  tryOpenFundTip()
  // Both early returns come before the tip is stored, so the key was never written.
  expect([opened, getLocalStorage().getItem('fundTip')]).toEqual([[], null])
  expect(getRechargeRows(RechargeType.FUND)).toEqual([{ type: 11 }])
})
