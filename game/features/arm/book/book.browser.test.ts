/*
 * Drives the book's views on a stage and checks both what they draw and which requests they send.
 * The data comes from cache blocks such as Booty.getList and Bag.getList, and the one spied socket
 * request stands for the server, so a test that expects a change after a request has to write it
 * to the cache in its own mock. Time moves when pass is called: it steps the test clock, the faked
 * timers and the rendered frames together. The spies are shared by all tests, so beforeEach resets
 * them along with the player and the boxes.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { TouchEvent } from '../../../../engine/display/touch'
import type { TestFinger } from '../../../../engine/ui/testFinger'
import { cache } from '../../../../framework/data/cache'
import { getSocket } from '../../../../framework/net/socket'
import { singleton } from '../../../../framework/runtime/singleton'
import { UI } from '../../../../framework/ui/ui'
import { OpenModule } from '../../../core/openers/openModule'
import { UserInfoService } from '../../../core/player/userInfoService'
import { setSessionValue } from '../../../core/session/sessionValues'
import { changePlayer, playAs, testClock } from '../../../core/testing'
import { FightType } from '../../../shared/fight'
import type { BookRecord } from '../../../shared/growth/holdings'
import { boxOf } from '../../../shared/growth/ids'
import { achievement } from '../../../shared/growth/rows/achievement'
import { PropItemSource } from '../../../ui/items/propItemData'
import { ArmMainPanel } from '../armMainPanel'
import { ArmBookDetailPanel } from '../detail/armBookDetailPanel'
import { ArmBookGuidePanel } from '../guide/armBookGuidePanel'
import { openArmStage } from '../testing'
import type { ArmBookItem } from './armBookItem'
import { ArmBookView } from './armBookView'

const [jade, pearl, crystal, inkstone, brush] = [140410, 140411, 140412, 140601, 140602]
let finger: TestFinger
const ask = vi.spyOn(getSocket(), 'request')
const openTreasure = vi.spyOn(OpenModule, 'openTreasure').mockResolvedValue(undefined)

beforeAll(async () => {
  finger = await openArmStage()
})

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  // Date is not in this list, so game time has to come from testClock, while delays wait for pass.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  changePlayer()
  UI.clearBox()
  // Dropping the implementation as well as the calls keeps one test's answers out of the next. The
  // default reply is an empty object, because callers take a falsy reply for a failure.
  ask.mockReset().mockResolvedValue({} as never)
  openTreasure.mockClear()
  testClock.set(1_700_000_000)
  playAs({ uId: 1, lv: 60, mlv: 60, arm: 0, armTs: 0 })
  cache.set('Bag.getList', { l: [] })
  cache.set('Achieve.getList', { l: [{ aId: 1, bId: 1, num: 0, awardIds: [] }] })
})

afterAll(() => finger.dispose())

/**
 * Runs in steps of a sixtieth of a second and rounds up: 50 ms makes 3 steps, 20 ms (1.2) makes 2.
 * In each step the clock moves first, then due timers fire, then a frame is drawn, so a frame sees
 * what the timers have done.
 */
async function pass(ms: number): Promise<void> {
  for (let frame = 0; frame < (ms * 60) / 1000; frame++) {
    testClock.ms += 1000 / 60
    await vi.advanceTimersByTimeAsync(1000 / 60)
    finger.frames(1)
  }
}

/**
 * A treasure at level 1 without chips, unless the test says otherwise.
 */
const own = (id: number, set: Partial<BookRecord> = {}): BookRecord => ({
  id,
  lv: 1,
  num: 0,
  special: 0,
  skip: 0,
  todayNum: 0,
  ...set,
})
const hold = (...entries: BookRecord[]) => cache.set('Booty.getList', { l: entries })
/** The server tells what a treasure has become. */
function change(id: number, set: Partial<BookRecord>): void {
  const fields = Object.entries(set).map(([name, value]) => [`@s.${name}`, value])
  cache.update({ 'Booty.getList': { l: { [`@f_id_@${id}`]: Object.fromEntries(fields) } } })
}
const asked = () => ask.mock.calls.map(([request]) => (request as { route: string }).route)

async function openBook(): Promise<{ view: ArmBookView; page: ArmBookItem }> {
  const panel = ArmMainPanel.show(1)
  const find = () => panel.grp_main.children.find((page) => page instanceof ArmBookView)
  // What the page waits for comes in its own time, not in that of the test.
  do await pass(1400)
  while (!find())
  const view = find() as ArmBookView
  return { view, page: view.vs_cm.getChildAt(0) as ArmBookItem }
}

const rows = ({ list }: ArmBookItem) =>
  list.dataProvider!.source.map(({ type, all, models }) => [
    type,
    all,
    models.map(({ id }: BookRecord) => id),
  ])

test('the book lists what the player has, or everything', async () => {
  // The jade has level 0 but 5 chips, which is enough to be listed as something the player has.
  // The brush is expected before the inkstone although it is held after it.
  hold(own(inkstone), own(jade, { lv: 0, num: 5 }), own(brush, { lv: 2 }))
  const { view, page } = await openBook()
  expect(rows(page)).toEqual([
    [3, 4, [brush, inkstone]],
    [4, 3, [jade]],
  ])
  // The flag is set by code, so the change event that makes the view list anew is sent by hand.
  view.btn_filter.selected = false
  view.btn_filter.dispatch('change')
  expect(rows(page).map(([type, all]) => [type, all])).toEqual([
    [1, 1],
    [2, 3],
    [3, 4],
    [4, 3],
  ])
})

test('blows of a fight behind the book leave it alone; finds do not', async () => {
  hold(own(inkstone))
  const { page } = await openBook()
  // Each call of replaceAll is one redraw of the list, so counting calls tells whether a change
  // got through.
  const drawn = vi.spyOn(page.list.dataProvider!, 'replaceAll')
  setSessionValue('in_fight', { cId: 201, fightType: () => FightType.worldboss })
  change(inkstone, { special: 10 })
  await pass(50)
  expect(drawn).not.toHaveBeenCalled()
  // The first change must have stayed silent for the count of 1 below to belong to this one.
  change(inkstone, { num: 3 })
  await pass(50)
  expect(drawn).toHaveBeenCalledTimes(1)
})

test('one tap opens all boxes and spends all chips, and further ones wait', async () => {
  // The inkstone has chips to spend and the jade has a box to open, so both requests of the tap
  // have work to do.
  hold(own(inkstone, { num: 10 }), own(jade))
  cache.set('Bag.getList', { l: [{ cId: boxOf(jade), num: 1 }] })
  const { view } = await openBook()
  expect([view.btn_level_up.visible, view.btn_getway.visible]).toEqual([true, false])
  ask.mockImplementation(async ({ route }: any) => {
    if (route === 'bt.f') {
      // The opened box leaves the bag before the reply arrives, as the views would see it from a
      // server.
      cache.update({ 'Bag.getList': { l: { '@d_cId_@142410': 1 } } })
      return { awds: [{ propId: jade, num: 1 }] } as never
    }
    return { ids: [inkstone], awds: [] } as never
  })
  view.btn_level_up.dispatch(TouchEvent.TAP)
  await pass(100)
  // Boxes go first, since what they bring may be spent by the second request. The lock on levels
  // and power must be off again once both are done.
  expect(asked()).toEqual(['bt.f', 'bt.e'])
  expect(singleton(UserInfoService).isLockChange).toBe(false)
})

test('without boxes and chips it leads to where they come from', async () => {
  hold(own(inkstone))
  const { view } = await openBook()
  view.btn_getway.dispatch(TouchEvent.TAP)
  await pass(20)
  // With an empty bag and no chips no request may go out; the tap ends in openTreasure alone.
  expect([asked(), openTreasure.mock.calls.length]).toEqual([[], 1])
})

test('a treasure is raised once for two taps, and its effects show when the box has closed over it', async () => {
  // Ten chips are just what level 1 costs, hence 10/10 and a single star.
  hold(own(inkstone, { num: 10 }))
  const box = await ArmBookDetailPanel.show(inkstone, PropItemSource.ARM_BOOK)
  await pass(50)
  expect([box.lbl_piece.text, box.com_book.list_star.dataProvider!.length]).toEqual(['10/10', 1])
  ask.mockImplementation(async () => {
    change(inkstone, { lv: 2, num: 0 })
    return {} as never
  })
  box.btn_level_up.dispatch(TouchEvent.TAP)
  // This tap comes while the first is still being worked on, so it must not send a second bt.a.
  box.btn_level_up.dispatch(TouchEvent.TAP)
  await pass(50)
  expect([asked(), singleton(UserInfoService).isLockChange]).toEqual([['bt.a'], true])
  // The star movie is still running here and holds the lock. Closing the box has to end that wait,
  // or the release in the panel's finally block would not be reached.
  UI.remove(box)
  await pass(50)
  expect(singleton(UserInfoService).isLockChange).toBe(false)
})

test('the new star comes, even when its movie does not', async () => {
  hold(own(inkstone, { num: 10 }))
  const box = await ArmBookDetailPanel.show(inkstone, PropItemSource.DEFAULT)
  await pass(50)
  ask.mockImplementation(async () => {
    change(inkstone, { lv: 2, num: 0 })
    return {} as never
  })
  box.btn_level_up.dispatch(TouchEvent.TAP)
  // The treasure was active before, so two movies are waited for in turn. These 492 steps leave
  // time to get past both, even if neither plays.
  await pass(8200)
  expect(box.com_book.list_star.dataProvider!.length).toBe(2)
  expect([box.lbl_piece.text, singleton(UserInfoService).isLockChange]).toEqual(['0/20', false])
})

// A chip hides the stars and shows the piece mark, a box looks like the treasure itself. Without a
// source the treasure is not shown as the player's own, so its controls stay hidden although the
// player has it.
test.each([
  ['a chip', inkstone + 1000, PropItemSource.BAG, { open: true, stars: false, piece: true }],
  ['a box', boxOf(inkstone), PropItemSource.BAG, { open: true, stars: true, piece: false }],
  ['won somewhere', inkstone, undefined, { open: false, stars: true, piece: false }],
])('%s shows the treasure', async (_, id, source, shown) => {
  hold(own(inkstone, { lv: 3 }))
  const { g_open, com_book } = await ArmBookDetailPanel.show(id, source)
  await pass(50)
  const { g_star, img_piece } = com_book
  expect({ open: g_open.visible, stars: g_star.visible, piece: img_piece.visible }).toEqual(shown)
})

test('what was claimed makes way for what still can be', async () => {
  const deeds = Object.values(achievement).map(({ aId, branch: bId }) => ({
    aId,
    bId,
    num: 130,
    awardIds: [],
  }))
  cache.set('Achieve.getList', { l: deeds })
  hold(own(jade), own(pearl), own(crystal))
  const panel = ArmBookGuidePanel.show()
  await pass(600)
  // Rows are sorted by their height on the panel, because the order of the children need not be
  // the order on screen.
  const names = () =>
    panel.grp.children
      .filter((row) => 'btn_get' in row)
      .sort((a, b) => a.y - b.y)
      .map((row: any) => [row.entryId, row.btn_get.visible])
  expect(names()).toEqual([
    [crystal, true],
    [pearl, true],
    [jade, true],
  ])
  ask.mockImplementation(async () => {
    // The claim is written to the cache by the mock; the panel has to notice it there, move the
    // crystal below the others and hide its button.
    change(crystal, { special: 100, todayNum: 1 })
    return {} as never
  })
  const [first] = panel.grp.children.filter((row: any) => row.entryId === crystal) as any[]
  first.btn_get.dispatch(TouchEvent.TAP)
  await pass(500)
  expect([asked(), names()]).toEqual([
    ['bt.h'],
    [
      [pearl, true],
      [jade, true],
      [crystal, false],
    ],
  ])
})
