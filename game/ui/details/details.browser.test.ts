/*
 * Runs the detail boxes on a real game stage in the browser and checks which box opens for an
 * item, what it shows and what its buttons do. Every test starts from the same player of level 60
 * with typical equipment and an empty bag. Boxes are awaited by driving frames through the shared
 * finger, and taps are dispatched directly to the buttons. Requests for pieces and gems are
 * replaced where a test would send them, and their results are steered by hand.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { TouchEvent } from '../../../engine/display/touch'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { cache } from '../../../framework/data/cache'
import { on, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../framework/ui/uiComponent'
import type { List } from '../../../framework/ui/widgets/lists'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { OpenModule } from '../../core/openers/openModule'
import { getUserField } from '../../core/player/userField'
import { screens } from '../../core/session/screens'
import { changePlayer, playAs } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import { EquipPropModel } from '../../models/role/equipPropModel'
import { EquipSlot } from '../../models/role/equipSlot'
import * as requests from '../../models/role/pieceRequests'
import { gemId } from '../../shared/growth/ids'
import { typical } from '../../shared/growth/typical'
import '../registerViews'
import { propItemClick } from '../items/propItemClick'
import '../fillPorts'
import { openGameStage, thingTables } from '../testing'
import { EquipDetailPanel } from './equipDetailPanel'
import { GemDetailPanel } from './gemDetailPanel'

// With spy the module keeps its real functions, yet each can be given a result and have its calls
// counted.
vi.mock('../../models/role/pieceRequests', { spy: true })

/**
 * Set once in beforeAll and shared; entered uses it to move the stage forward.
 */
let finger: TestFinger

beforeAll(async () => {
  ;({ finger } = await openGameStage(
    ['main', 'ui', 'item', 'equip', 'base', 'unique', 'npc', 'shenbing'],
    thingTables,
  ))
})

beforeEach(() => {
  // Undoes the spies of the previous test before this one sets up its own, so their replaced
  // behaviour doesn't carry over.
  vi.restoreAllMocks()
  vi.spyOn(console, 'log').mockImplementation(() => {})
  UI.clearBox()
  changePlayer()
  const { i, equipList } = typical(60, 60)
  playAs({
    ...i,
    uId: 5,
    lv: 60,
    mlv: 60,
    sex: 1,
    group: 2,
    cShow: 0,
    skin: [1, 1, 1, 1, 1, 1, 1, 0, 1],
  } as any)
  // The worn pieces come from the same typical player as the fields above, so slots and equipment
  // list agree. A test that needs bag items overwrites the empty bag.
  cache.set('Equip.getList', { l: equipList })
  cache.set('Bag.getList', { l: [] })
  setServerTime(1000)
  // Every feature counts as unlocked, which the gem section of a worn piece depends on.
  vi.spyOn(FunUnlockManager.i, 'isOpen').mockReturnValue(true)
})

const boxes = () => UI.getUIComponentAll<UIComponent>(ComponentType.Box)

/**
 * Advances one frame per attempt until the box has both its skin and its entered state, then four
 * more so that lists can build their rows. Reading a list's children earlier could find none.
 */
async function entered<Box extends UIComponent>(box: Box): Promise<Box> {
  await vi.waitFor(() => {
    finger.frames(1)
    expect(box.isSetSkin && box.isEnter).toBe(true)
  })
  finger.frames(4)
  return box
}

/**
 * Gives the rendered rows of a list with loose types, so tests can read their skin parts and data
 * by name.
 */
const rows = (list: List) => list.children as unknown as Record<string, any>[]

// A name of undefined means that no box may open: the list of boxes is then empty and the
// destructured box undefined. This covers the request for a plain detail, an unknown id and an
// empty record.
test.each([
  ['EquipDetailPanel', { propId: 20136 }],
  ['EquipDetailPanel', { propId: 20134, coe: 90, qlty: 4, entries: [0] }],
  ['TitleRushTopBox', { propId: 100031 }],
  ['ArmSkinTipView', { propId: 80112 }],
  ['GemDetailPanel', { propId: gemId('atk', 3) }],
  ['GemDetailPanel', { propId: 101, toId: gemId('atk', 3) }],
  ['MijiTipView', { propId: 1510612 }],
  ['RelationshipCardBox', { propId: 508 }],
  [undefined, { propId: 20136, opts: { pbDetail: true } }],
  [undefined, { propId: 5_555_555 }],
  [undefined, {}],
])('%s opens for %j', async (name, record) => {
  // The panels report a missing table row through console.error, so a box that opens but lacks its
  // data fails here as well.
  const faults = vi.spyOn(console, 'error')
  propItemClick(record)
  const [box] = boxes()
  if (box) await entered(box)
  expect(box?.constructor.name).toBe(name)
  expect(faults).not.toHaveBeenCalled()
})

// The record with propId 1102 and toId 109 must reach the bag as 109, while the one with a cId
// goes to the book with its id and source.
test('what has no box of its own shows in the bag or the book, changed money as what it has become', () => {
  const [bag, book] = [vi.spyOn(OpenModule, 'openBag'), vi.spyOn(OpenModule, 'openArm')]
  for (const open of [bag, book]) open.mockResolvedValue(undefined)
  for (const record of [{ propId: 175 }, { propId: 1102, toId: 109 }, { cId: 140601, source: 2 }])
    propItemClick(record)
  expect(bag.mock.calls).toEqual([
    ['bagdetail', { propId: 175 }],
    ['bagdetail', { propId: 109 }],
  ])
  expect(book.mock.calls).toEqual([['detail', 140601, 2]])
})

// State 4 stands for a piece with both strengthening and gems. Hole 4 comes after 7 in the
// expected order.
test('a worn piece shows its strength and its gems, the odd hole last, and can only be changed', async () => {
  const slot = EquipSlot.get(1)
  const panel = await entered(EquipDetailPanel.show(slot.propModel!))
  expect(panel.currentState).toBe('state_4')
  const grids = rows(panel.list_gem).map(({ data }) => data.grid)
  expect(grids).toEqual([1, 2, 3, 5, 6, 7, 4])
  const { btn_change, btn_wear, btn_melting, lbl_unlevel } = panel
  expect([btn_change, btn_wear, btn_melting, lbl_unlevel].map(({ visible }) => visible)).toEqual([
    true,
    false,
    false,
    false,
  ])
  expect(rows(panel.list_strengthen)[0]!.lbl_icon_num.text).toMatch(/^\d+\(\+\d+(\.\d+)?%\)$/)
})

// The player is level 60. The level 80 piece is refused when both entries are known, but an entry
// of 0, still to be identified, lifts the level check.
test.each([
  [40, [601, 602], true],
  [80, [601, 602], false],
  [80, [601, 0], true],
])('a found piece of level %i with the entries %j can be worn: %s', async (lv, entries, canWear) => {
  const eId = lv === 40 ? 20514 : 20814
  const piece = new EquipPropModel().init({ cId: 9, eId, coe: 100, qlty: 4, entries })
  const panel = await entered(EquipDetailPanel.show(piece, true, true, true))
  expect([panel.btn_wear.visible, panel.lbl_unlevel.visible]).toEqual([canWear, !canWear])
  const known = rows(panel.list_citiao).map(({ g_jianding }) => g_jianding.visible)
  expect(known).toEqual(entries.map((entry) => entry > 0))
  // What the mastery would add stands behind.
  expect(rows(panel.list_shuxing)[0]!.lbl_icon_num.text).toMatch(/^\d+\(\+\d+\)$/)
})

// Quality 3 is smelted even though the answer would be no, so it's never asked about; quality 6
// follows the answer.
test.each([
  [3, 'no', 1],
  [6, 'no', 0],
  [6, 'yes', 1],
] as const)('a piece of quality %i is smelted after the answer %s: %i times', async (qlty, answer, times) => {
  const smelt = vi.mocked(requests.smeltPieces).mockResolvedValue([])
  // Drops earlier calls, since the count below must cover this test alone.
  smelt.mockClear()
  const told = vi.fn()
  const listener = on('equip_break_succ', told)
  screens.confirm = async () => answer
  const piece = new EquipPropModel().init({ cId: 9, eId: 20513, coe: 100, qlty, entries: [] })
  const panel = await entered(EquipDetailPanel.show(piece, true, true, true))
  panel.btn_melting.dispatch(TouchEvent.TAP)
  await vi.waitFor(() => expect(smelt).toHaveBeenCalledTimes(times))
  // Without rewards nobody has to look again.
  expect(told).not.toHaveBeenCalled()
  listener.dispose()
})

// Two gems in the bag and the one in the hole make the 3/3 that is expected.
test('a set gem becomes the next one once, however often its button is tapped', async () => {
  const gem = EquipSlot.get(1).getGem(1)
  cache.set('Bag.getList', { l: [{ cId: gem, num: 2 }] })
  const merge = vi.mocked(requests.mergeGem)
  merge.mockClear()
  let finish = (_isMerged: boolean): void => {}
  // The promise stays open until finish is called, so the second tap lands while the first merge
  // is still running.
  merge.mockReturnValue(new Promise((resolve) => (finish = resolve)))
  const panel = await entered(GemDetailPanel.show(gem, { operable: true, pos: 1, grid: 1 }))
  const { g_merge, lbl_consume, btn_merge, lbl_quality } = panel
  expect([g_merge.visible, lbl_consume.text, btn_merge.tip.visible]).toEqual([true, '3/3', true])
  const before = lbl_quality.text
  for (let tap = 0; tap < 2; tap++) btn_merge.dispatch(TouchEvent.TAP)
  // The new gem is in place before the request resolves, because the panel reads the hole again
  // right after it.
  getUserField('equip')[1]!.gem1 = gem + 1
  finish(true)
  await vi.waitFor(() => expect(lbl_quality.text).not.toBe(before))
  expect(merge).toHaveBeenCalledTimes(1)
})

test('the box about a set gem goes when its hole is emptied', async () => {
  const panel = await entered(
    GemDetailPanel.show(EquipSlot.get(1).getGem(1), { operable: true, pos: 1, grid: 1 }),
  )
  getUserField('equip')[1]!.gem1 = 0
  // The panel is checked straight after this event, so it has to close within the event's handling
  // and not a frame later.
  put('equip_gem_change')
  expect(panel.parent).toBeNull()
})
