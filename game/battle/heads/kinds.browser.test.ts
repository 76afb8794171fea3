/*
 * Checks the special kinds of heads: those with a time to run, full figures, and fighters of the
 * palace. The scene kit is loaded with the icon_adjust table, which full figures read their places
 * from. Timed heads get their whole length in milliseconds through the constructor and their end
 * as timeSpot in seconds, and the tests compare bars and texts at moments between the two.
 */
import { expect, test, vi } from 'vitest'
import type { Disposable } from '../../../framework/runtime/disposable'
import { on } from '../../../framework/runtime/events'
import { FightHeadType as Kind } from '../../shared/fight'
import type { Fighter } from '../fighter'
import { FightHead } from './fightHead'
import { FightHeadFull } from './full'
import { VCFightHead } from './palace'
import { NOW, testScene } from './testScene'
import { JSFightHead, TimeCountFightHead } from './timeCount'

const kit = testScene('icon_adjust')
const { pass, tips } = kit

function timed(ms: number, role: Partial<Fighter>, Head = TimeCountFightHead): TimeCountFightHead {
  // The scene is handed a class, not a finished head, so the length is fixed in a subclass whose
  // constructor takes no arguments.
  class Made extends Head {
    constructor() {
      super(ms)
    }
  }
  return kit.scene.add(role, 375, 600, Made)
}

test('a pick fills its bar until its time, however often it is drawn, and ends once', () => {
  const ended = vi.fn()
  const head = timed(4000, { type: Kind.PickMonster, timeSpot: NOW + 4 })
  head.pickEndFunc = ended
  const bar = head.progress_1!
  pass(2000)
  expect([bar.value, bar.labelDisplay.text]).toEqual([
    expect.closeTo(50, -1),
    expect.stringMatching(/^[45]\d%$/),
  ])
  // A redraw must not start the bar afresh: at 3900 of 4000 ms it stands near 97, where a restart
  // would leave it far below 90.
  head.refresh()
  pass(1900)
  expect(bar.value).toBeGreaterThan(90)
  pass(200)
  expect([ended.mock.calls.length, bar.value, bar.lbl_info.visible]).toEqual([1, 0, false])
  pass(2000)
  expect(ended).toHaveBeenCalledTimes(1)
  expect(timed(4000, { type: Kind.PickMonster }).progress_1!.lbl_info.visible).toBe(false)
})

test('who holds out has a bar as full as the time that has passed', () => {
  const head = timed(8000, { type: Kind.Monster_Npc, timeSpot: NOW + 4 })
  const width = () => Math.round(head.pro_hp.thumb_pre.width)
  // With 4 of 8 seconds left half the time has passed, so 84 of 168 are filled. Two seconds later
  // it is 6 of 8, or 126, and after the end the bar is empty.
  expect(width()).toBe(84)
  pass(2000)
  expect(width()).toBeGreaterThan(120)
  pass(2200)
  expect(width()).toBe(0)
})

test('others only count down, and can always be chosen', () => {
  const chosen = vi.fn()
  const listener = on('select_fighter', chosen)
  const ended = vi.fn()
  const head = timed(9000, { type: Kind.CommonNpc, timeSpot: NOW + 9, hp: undefined, maxHp: undefined })
  head.pickEndFunc = ended
  const other = timed(9000, { timeSpot: NOW + 70 }, JSFightHead)
  // The countdown follows timeSpot alone: the second head has a length of 9 seconds too, but 70
  // seconds to go.
  expect([head.lbl_countTime!.text, other.lbl_countTime!.text]).toEqual(['00:09', '01:10'])
  pass(10_000)
  expect([head.grp_countTime!.visible, ended.mock.calls.length]).toEqual([false, 1])
  head.getUserInfo!.hp = undefined
  head.onSelect()
  expect(chosen).toHaveBeenCalledTimes(1)
  listener.dispose()
  FightHead.recycle(head)
  expect(FightHead.create(TimeCountFightHead as never)).not.toBe(head)
})

test('a seat is taken over, held, worn out and rebuilt', () => {
  const seat = { type: Kind.PickCrossThread, hp: 0, maxHp: 100, icon: 4 }
  const head = timed(5000, { ...seat, timeSpot: NOW + 5 })
  const bars = () => [head.progress_1!.visible, head.pro_hp.visible]
  // A seat that nobody holds hides its health bar, yet the bar is filled to 168 in spite of hp 0.
  // Once it has a holder, hp counts: 50 of 100 gives 84.
  const share = () => Math.round(head.pro_hp.thumb_pre.width)
  expect([bars(), share(), head.grp_seattip.visible]).toEqual([[true, false], 168, true])
  head.setUserInfo({ holder: 5, hp: 50 })
  pass(300)
  expect([bars(), share(), head.grp_holdseat.visible]).toEqual([[false, true], 84, true])
  expect(head.pro_hp.lbl_name.text).toBe('耐久:50/100')

  head.setUserInfo({ hp: 0, nextTime: NOW + 2 * 86_400 + 3660 })
  pass(100)
  const portrait = () => head.cmp_playerhead.img_head.source
  expect([head.grp_dead2!.visible, portrait()]).toEqual([true, 'role_head_403_png'])
  head.onSelect()
  // The wait reads as days, hours and minutes: 2 * 86400 + 3660 seconds are 2 days, 1 hour and 1
  // minute. The moments already passed can bring the minutes down to 00, hence the loose last
  // digit.
  expect(tips).toEqual([expect.stringMatching(/^02:01:0\d后宝座耐久度重置$/)])
  head.setUserInfo({ hp: 100 })
  pass(100)
  expect([head.grp_dead2!.visible, portrait(), head.grp_head.filters]).toEqual([
    false,
    'role_head_4_png',
    null,
  ])
})

test('a standing figure bears its name below, and its words at its face', () => {
  const head = kit.scene.add({ type: Kind.CommonNpc, cId: 29, name: '雷捕头' }, 375, 600, FightHeadFull)
  expect([head.lbl_name.text, head.grp_npcName.visible, head.grp_playername.visible]).toEqual([
    '雷捕头',
    true,
    false,
  ])
  expect([head.refreshAdjustPos(), head.g_level]).toEqual([29, undefined])
  pass(100)
  expect(head.img_click!.parent).toBe(kit.scene.layer_containerAfterLabel)
  head.pause()
  head.oneTalk('main@mmxk', 'right')
  // The words begin while the head is paused, so bubble and sign have to cope with being placed
  // between pause() and resume().
  pass(50)
  head.resume()
  const man = kit.scene.add({ uId: 900_001, cId: 900_001, sex: 1 }, 200, 600, FightHeadFull)
  expect([man.refreshAdjustPos(), man.lbl_playername.text]).toEqual([10000, '叶知秋'])
  kit.scene.grp_1.removeChild(head)
  // The bubble lies in a layer of the scene, not in the head, so it does not leave with the head
  // by itself and has to be taken out.
  expect(head.grp_talk!.parent).toBe(null)
})

test('somebody with a sign over his head is chosen by it, too', () => {
  const chosen = vi.fn()
  const listener = on('select_fighter', chosen)
  const head = kit.scene.add({ type: Kind.CommonNpc, cId: 29 }, 375, 600, FightHeadFull)
  head.showRedType('common')
  pass(100)
  // The sign bobs and has been shifted to the face, so its place is asked for right before the
  // tap.
  const { x, y } = head.tip1!.toGlobal(28, 20)
  kit.finger.tap(x, y)
  expect(chosen).toHaveBeenCalledTimes(1)
  listener.dispose()
})

test('fighters of the palace vanish from one place and come to another', () => {
  const head = kit.scene.add({ uId: 9, status: 0 }, 100, 100, VCFightHead)
  head.sceneId = 'activity_3_1'
  const clouds: Disposable[] = []
  const go = (x: number, state: number) => head.onUpDatePos({ x, y: 50 }, state, clouds)
  go(300, 0)
  // The first position is taken at once, without walking and without clouds; the next one in the
  // same state is walked to, so after 100 ms the head is still on its way.
  expect([head.x, clouds.length]).toEqual([300, 0])
  go(400, 0)
  pass(100)
  expect([head.x > 300 && head.x < 400, clouds.length]).toEqual([true, 0])
  go(700, 2)
  // A change of state jumps and adds two clouds to the caller's list, which the caller has to
  // dispose of. The heads' layer is drawn at 0.65, so a scale of 0.8 / 0.65 makes the head appear
  // at 0.8.
  expect([head.x, clouds.length, head.scaleX]).toEqual([700, 2, expect.closeTo(0.8 / 0.65)])
  go(100, 0)
  expect([head.scaleX, clouds.length]).toEqual([1, 4])
  for (const cloud of clouds) cloud.dispose()
})

test('in the palace nobody sees the level of others, and the fallen wait where they stood', () => {
  const head = kit.scene.add({ uId: 9 }, 100, 300, VCFightHead)
  head.sceneId = 'visitPalace_1'
  head.setUserInfo({ hp: 100, maxHp: 100, status: 1, boxKey: 1, openDoor: 1 })
  pass(60)
  expect([head.lbl_level.text, head.getUserInfo!.lv, head.img_key!.visible, head.img_guaji!.visible]).toEqual(
    ['???', '???', true, true],
  )
  head.setUserInfo({ hp: 0, nextTime: NOW + 30 })
  pass(60)
  // Unlike ordinary heads, which hide the figure when it falls, this one keeps it visible beside
  // the sign of death.
  expect([head.grp_head.visible, head.grp_dead!.visible, head.img_dead!.visible]).toEqual([true, true, false])
  expect(head.getUserInfo!.openDoor).toBe(undefined)
  head.setUserInfo({ hp: 100 })
  pass(60)
  expect([head.grp_dead!.visible, head.grp_head.filters]).toEqual([false, null])

  const chosen = vi.fn()
  const listener = on('select_fighter', chosen)
  pass(200)
  kit.finger.tap(100, 250)
  kit.finger.tap(100, 300)
  expect(chosen).toHaveBeenCalledTimes(1)
  listener.dispose()
})
