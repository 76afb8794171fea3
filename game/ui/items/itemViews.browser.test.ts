/*
 * Checks the small views that draw item data: property rows, the divine weapon and the income
 * rows. The tests hang bare images and labels on a view by hand in place of a skin, give it data,
 * and read back picture names, texts, colours and visibility. All share one stage, which is made
 * before the first of them runs.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { getArmMasterLevel } from '../../models/arm/armDataManager'
import '../../../framework/ombrel'
import { DisplayContainer } from '../../../engine/display/displayContainer'
import { newTestStage } from '../../../engine/display/testStage'
import { Group } from '../../../engine/ui/group'
import { assetAdapter, Image } from '../../../engine/ui/image'
import { Movie } from '../../../framework/movie/movie'
import { UI } from '../../../framework/ui/ui'
import { Label } from '../../../framework/ui/widgets/labels'
import type { PropertyRowData } from '../../core/attributes/propertyRows'
import { itemPorts } from '../../core/items/itemPorts'
import { playAs, setTable, useTexts } from '../../core/testing'
import { IncomeRateBgItem, IncomeRateItem } from '../views/incomeRate'
import { showArmView } from './armView'
import { PropertyRowItem } from './propertyRowItem'

let stage: Awaited<ReturnType<typeof newTestStage>>

beforeAll(async () => {
  stage = await newTestStage()
  UI.setRoot(stage.root)
  // Pictures get no asset here, since the tests compare only the names in `source`.
  assetAdapter.getAsset = () => {}
  useTexts()
})

function newRow(): PropertyRowItem {
  const parts = {
    img_icon: new Image(),
    lbl_icon_name: new Label(),
    lbl_icon_num: new Label(),
    lbl_plus: new Label(),
  }
  return Object.assign(new PropertyRowItem(), parts)
}

// The fourth case has both `specStr` and `nextValue` and expects 12(+3), so the next value wins
// over the special text. Its custom name likewise wins over the name that goes with the key.
test.each<[string, string, Omit<PropertyRowData, 'key'>]>([
  ['攻击', '12', { num: 12 }],
  ['攻击:', '+12', { num: 12, opts: { addColonSign: true, addPlusSign: true, textColor: 0xff } }],
  ['攻击', '满级', { num: 12, specStr: '满级' }],
  [
    '内功',
    '12(+3)',
    { num: 12, specStr: '满级', custom: { name: '内功' }, opts: { nextValue: 3, nextTextColor: 1 } },
  ],
])('a row shows %s %s', (name, value, data) => {
  const row = newRow()
  row.onDataUpdate({ key: 'atk', ...data }, 'data')
  // An update without data must leave the row as it was; what follows is read after this call.
  row.onDataUpdate(null, 'data')
  expect([row.img_icon!.source, row.lbl_icon_name!.text, row.lbl_icon_num!.text]).toEqual([
    'icon_atk_png',
    name,
    value,
  ])
  const { textColor, nextTextColor } = data.opts ?? {}
  if (textColor !== undefined)
    expect([row.lbl_icon_num!.textColor, row.lbl_plus!.textColor]).toEqual([textColor, textColor])
  // The last run of the text carries the colour of the next value: 1 in the fourth case, none in
  // the others.
  expect(row.lbl_icon_num!.textFlow!.at(-1)!.style?.textColor).toBe(nextTextColor)
})

test('a row that is used again has the colour of its skin, unless the next one brings its own', () => {
  const row = newRow()
  const labels = [row.lbl_icon_name!, row.lbl_icon_num!, row.lbl_plus!]
  for (const label of labels) label.textColor = 0x111111
  const shown = [undefined, 0xff, 0xff00, undefined].map((textColor) => {
    row.onDataUpdate({ key: 'atk', num: 1, opts: { textColor } }, 'data')
    return labels.map((label) => label.textColor)
  })
  // The last update brings no colour right after 0xff00, yet expects 0x111111. The row therefore
  // has to keep the skin's colour from before it first sets its own.
  expect(shown).toEqual([0x111111, 0xff, 0xff00, 0x111111].map((colour) => [colour, colour, colour]))
})

test('a row without a name explains its icon for as long as it is there', () => {
  const row = newRow()
  row.lbl_icon_name = undefined
  row.btn_icon = Object.assign(new Group(), { img_icon: new Image() }) as any
  const release = vi.fn()
  // Only the first call gets this handle; the second goes through to the real `addTapTip`.
  const explain = vi.spyOn(itemPorts, 'addTapTip').mockReturnValueOnce({ dispose: release })
  for (const key of ['atk', 'def']) row.onDataUpdate({ key, num: 1 }, 'data')
  expect(explain.mock.calls.map(([, text]) => text.slice(0, 5))).toEqual(['攻击:出手', '防御:抵消'])
  stage.root.addChild(row)
  row.parent!.removeChild(row)
  // Binding again and leaving the stage may both end a tip, but the first one must end exactly
  // once.
  expect(release).toHaveBeenCalledTimes(1)
})

test('a divine weapon looks as its level or skin says, and moves from its second form on', () => {
  // The picture is named after `subIcon` and the movie after `icon`, so the second form gives
  // item_80001_12_png together with weapon_2_ske_json.
  const forms = [1, 2].map((icon) => ({ icon, subIcon: icon + 10 }))
  setTable('shenbing', { 80001: { quality: forms } })
  setTable('shenbing_master', { 10: {}, 20: {} })
  setTable('open_level', { 9: { id: 9, lv: 90 } })
  playAs({ lv: 1, arm: 1 })
  const movies = vi.spyOn(Movie, 'create')
  const view = Object.assign(new Group(), { img_arm: new Image(), anime: new DisplayContainer() })
  const look = () => [view.img_arm.source, movies.mock.calls.at(-1)?.[0], view.anime.numChildren]
  let handle = showArmView(view, 0)
  expect(look()).toEqual(['item_80001_11_png', undefined, 0])
  handle = showArmView(view, undefined, null, handle)
  expect(look()).toEqual(['item_80001_12_png', 'weapon_2_ske_json', 1])
  // The former handle goes in with each call. One child in `anime` afterwards means that the new
  // movie took the place of the old one.
  handle = showArmView(view, 0, { id: 80103 }, handle, false, false, true)
  expect(look()).toEqual(['item_skin_80103_fight_png', 'weapon_80103_fight_ske_json', 1])
  // Hiding the view gives back the same handle, which still has to be disposed of.
  expect([showArmView(view, 0, 0, handle, false, true), view.visible]).toEqual([handle, false])
  handle!.dispose()
  expect(view.anime.numChildren).toBe(0)
  // A level counts as the highest row of the table that it has reached: 19 gives 10, 50 gives 20,
  // and 9 gives 0.
  expect([9, 10, 19, 50].map((level) => getArmMasterLevel(level))).toEqual([0, 10, 10, 20])
})

test.each([
  [IncomeRateItem, { num: 1_500_000 }, '150万/分', false],
  [IncomeRateBgItem, { spNum: 0.3 }, '3/10分', true],
])('%o tells what %o brings', (Row, income, text, hasGround) => {
  setTable('item', { 101: { icon: 101 } })
  const row = Object.assign(new Row(), { lbl_num: new Label(), img_cash: new Image(), img_bg: new Image() })
  row.onDataUpdate({ propId: 101, ...income })
  expect([row.lbl_num.text, row.img_bg.visible]).toEqual([text, hasGround])
})
