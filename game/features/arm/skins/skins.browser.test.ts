/*
 * Runs the skin boxes and a skin cell on a stage in the browser, with the socket's requests and
 * the flying texts replaced by spies. The stage is opened once for the whole run, while player,
 * boxes and spies are set back before each test. Tests put their state into the cache, open a box
 * or cell, and check what is visible, enabled or sent.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { TouchEvent } from '../../../../engine/display/touch'
import type { TestFinger } from '../../../../engine/ui/testFinger'
import { cache } from '../../../../framework/data/cache'
import { getConfig } from '../../../../framework/data/tables'
import { getSocket } from '../../../../framework/net/socket'
import { UI } from '../../../../framework/ui/ui'
import { ComponentType, UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import { changePlayer, playAs } from '../../../core/testing'
import { ArmDataManager } from '../../../models/arm/armDataManager'
import { FlyPropItem } from '../../../ui/items/flyPropItem'
import { openArmStage } from '../testing'
import { ArmSkinDetailBox } from './armSkinDetailBox'
import { ArmSkinDurabilityBox } from './armSkinDurabilityBox'
import { ArmSkinItem } from './armSkinItem'

let finger: TestFinger
const ask = vi.spyOn(getSocket(), 'request')
const fly = vi.spyOn(FlyPropItem, 'show').mockImplementation(() => {})
const frost = 80111
/**
 * beforeAll gives this skin a limitScene, which makes it one for events.
 */
const event = 80114

beforeAll(async () => {
  finger = await openArmStage('box_panel_2_png', 'img_arm_god_middle_png')
  // None on sale is for one event only, but the game knows such.
  Object.assign(getConfig('shenbing_skin_json', event)!, { limitScene: 'tomb' })
})

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  changePlayer()
  UI.clearBox()
  // mockReset drops calls and answers alike, so a toNum from one test cannot reach the next.
  ask.mockReset().mockResolvedValue({} as never)
  // Clearing the calls is enough here, and it keeps the empty implementation that stops texts from
  // flying.
  fly.mockClear()
})

afterAll(() => finger.dispose())

/**
 * Makes the given skin the one skin the player owns, with du as its durability. An armSkin of 0
 * means that none is worn.
 */
function own(group: number, id: number, du: number, armSkin = 0): void {
  playAs({ uId: 1, lv: 60, arm: 7, group, armSkin })
  cache.set('ArmSkin.getList', { l: [{ id, du }] })
}

// Wearing takes at least the cost of one blow: 3 left against a cost of 4 fails, 1 against 1 is
// enough. The colour changes between 39 and 40.
test.each([
  ['a sect that needs four for a blow has three left', 1, frost, 3, { wear: false, good: false }],
  ['the sect that needs one has one left', 4, frost, 1, { wear: true, good: false }],
  ['it is nearly worn down', 1, frost, 39, { wear: true, good: false }],
  ['it is good enough', 1, frost, 40, { wear: true, good: true }],
])('a skin can be put on or not: %s', async (_, group, id, du, shown) => {
  own(group, id, du)
  const { btn_wear, lbl_num } = await ArmSkinDetailBox.show(id)
  expect({ wear: btn_wear.enabled, good: lbl_num.textColor === 0x58b431 }).toEqual(shown)
})

test('a skin for events can only be looked at here', async () => {
  own(1, event, 100)
  const { btn_durable_add, g_wear, grp_activity } = await ArmSkinDetailBox.show(event)
  expect([btn_durable_add.visible, g_wear.visible, grp_activity.visible]).toEqual([false, false, true])
})

test('means to mend a skin can be used as soon as they have been made', async () => {
  own(1, frost, 10)
  // The bag starts empty, so the first check must find no button enabled.
  cache.set('Bag.getList', { l: [] })
  const { list_naijiu } = ArmSkinDurabilityBox.show(frost)
  const canUse = () =>
    list_naijiu.children.some((row) => (row as unknown as { btn_use: Button }).btn_use.enabled)
  // The rows come some time after the box. Without this wait the check for false would pass on an
  // empty list and prove nothing.
  await vi.waitFor(() => expect(list_naijiu.numChildren).toBeGreaterThan(0))
  finger.frames(2)
  expect(canUse()).toBe(false)
  // The box asks by the skin's own type, so this relies on the frost skin being of type 1.
  const [means] = ArmDataManager.Instance.getNaiJiuByQuality(1)
  // The item arrives while the box is open, which therefore has to notice the change by itself.
  cache.update({ 'Bag.getList': { l: { '@a': [{ cId: means, num: 1 }] } } })
  finger.frames(2)
  expect(canUse()).toBe(true)
})

test('what is worn is taken off', async () => {
  own(1, frost, 100, frost)
  const box = await ArmSkinDetailBox.show(frost)
  expect([box.btn_wear.visible, box.btn_unwear.visible]).toEqual([false, true])
  // Two taps in a row must lead to a single request, and taking off is sent as id 0.
  for (let tap = 0; tap < 2; tap++) box.btn_unwear.dispatch(TouchEvent.TAP)
  expect(ask.mock.calls).toMatchObject([[{ route: 'arm.b', p: { id: 0 } }]])
})

test.each([
  [0, 1],
  [5, 2],
])('a skin from the bag is activated, and what %i more of it were worth is told', async (toNum, texts) => {
  playAs({ uId: 1, lv: 60, arm: 7, group: 1, armSkin: 0 })
  cache.set('ArmSkin.getList', { l: [] })
  cache.set('Bag.getList', { l: [{ cId: frost, num: 1 }] })
  ask.mockResolvedValue({ toNum } as never)
  // The cell stands in an opened box of its own, so that it is on the stage when it gets its data.
  const host = UI.openBox(new UIComponent())
  const cell = new ArmSkinItem()
  cell.skinName = 'ItemListArmSkinSecondarySkin'
  host.addChild(cell)
  cell.data = frost
  finger.frames(2)
  expect(cell.img_jihuo.visible).toBe(true)
  cell.img_click.dispatch(TouchEvent.TAP)
  // The texts fly after the reply has been dealt with, so waiting for them also covers the tip
  // opened before.
  await vi.waitFor(() => expect(fly).toHaveBeenCalled())
  expect(fly.mock.calls[0]![0]).toHaveLength(texts)
  // The tip was opened after the host, so it has to be the last of the boxes.
  expect(UI.getUIComponentAll(ComponentType.Box).at(-1)!.constructor.name).toBe('ArmSkinTipView')
})
