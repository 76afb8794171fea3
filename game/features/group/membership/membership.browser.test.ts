/*
 * Plays the two boxes for joining and leaving a sect against canned answers. Each test sets up a
 * player, opens a box, lets time pass and taps, then compares the requests gathered in told and
 * whether the box still stands.
 */
import { beforeEach, expect, test } from 'vitest'
import { put } from '../../../../framework/runtime/events'
import { screens } from '../../../core/session/screens'
import { playAs } from '../../../core/testing'
import { serverNow, setServerTime } from '../../../core/time/serverClock'
import { tapOn, testFeature } from '../../../ui/featureTest'
import { GroupAttendConfirm } from './groupAttendConfirm'
import { GroupQuitConfirm } from './groupQuitConfirm'

const { answers, told, pass } = testFeature(null, ['group'], ['group', 'item'])

beforeEach(() => {
  setServerTime(1000)
  screens.confirm = async () => 'no'
})

const wait = (seconds: number, gc = 100) =>
  playAs({ uId: 5, lv: 20, group: 0, gc, groupTime: { ts: serverNow() + seconds, cost: 20 } })

test('whoever cannot wait for his next sect pays for each hour that has begun', async () => {
  // One second over an hour counts as two hours, so 40 is asked at first and 20 two seconds later.
  wait(3601)
  answers['gp.p'] = () => ({})
  answers['gp.a'] = () => ({})
  const box = await GroupAttendConfirm.show(2)
  await pass(100)
  expect(box.lbl_ingot.text).toBe('40')
  await pass(2000)
  expect(box.lbl_ingot.text).toBe('20')
  tapOn(box.btn_yes)
  tapOn(box.btn_yes)
  await pass(100)
  expect(told).toEqual(['gp.p {}', 'gp.a {"gId":2}'])
  expect(box.isEnter).toBe(false)
})

test('without the diamonds nothing happens, and after the time nothing is paid', async () => {
  // One second left still costs a whole hour, 20, and the player has 19.
  wait(1, 19)
  answers['gp.a'] = () => ({})
  const box = await GroupAttendConfirm.show(2)
  await pass(100)
  tapOn(box.btn_yes)
  await pass(100)
  expect([told, box.isEnter]).toEqual([[], true])
  await pass(1500)
  tapOn(box.btn_yes)
  await pass(100)
  expect(told).toEqual(['gp.a {"gId":2}'])
})

test('who leaves his sect is asked once more, and the box goes however he has left', async () => {
  playAs({ uId: 5, lv: 20, group: 3 })
  const box = GroupQuitConfirm.show()
  await pass(100)
  tapOn(box.btn_yes)
  await pass(100)
  // No answer is set for gp.c, so quit() stops before it closes anything; the event alone takes
  // the box away.
  expect([told, box.isEnter]).toEqual([['gp.c {"gId":3}'], true])
  put('user_group_change')
  await pass(100)
  expect(box.isEnter).toBe(false)
})
