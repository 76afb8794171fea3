/*
 * Opens and closes each box many times and checks that the engine is not left with ever more
 * objects. One stage and one finger serve all tests, while player, clock and shop data are set
 * anew before each. For each opener the counts are taken after two visits and again after fifty
 * more, and only growth that keeps pace with the visits fails. Time passes only as the finger
 * steps through frames, so a visit needs no real waiting.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { engineCounts, type Stage } from '../../engine/display/stage'
import { tickNames } from '../../engine/time/frame'
import { pendingTimers } from '../../engine/time/timers'
import { activeTweenCount } from '../../engine/time/tween'
import { assetAdapter } from '../../engine/ui/image'
import type { TestFinger } from '../../engine/ui/testFinger'
import { cache } from '../../framework/data/cache'
import { UI } from '../../framework/ui/ui'
import { FunUnlockManager } from '../core/gates/funUnlock'
import { changePlayer } from '../core/testing'
import { setServerTime } from '../core/time/serverClock'
import { EquipPropModel } from '../models/role/equipPropModel'
import { EquipSlot } from '../models/role/equipSlot'
import { playTypical } from '../models/testing'
import { ChaseKind } from '../shared/fight'
import type { ShopRow } from '../shared/shops'
import './fillPorts'
import './registerViews'
import { EquipDetailPanel } from './details/equipDetailPanel'
import { GemDetailPanel } from './details/gemDetailPanel'
import { propItemClick } from './items/propItemClick'
import { RewardTipView } from './items/rewardTipView'
import { CommonRewardPanel } from './rewards/commonRewardPanel'
import { IdleRewardPanel } from './rewards/idleRewardPanel'
import { CashExchangeBox } from './shop/cashExchangeBox'
import { CommonBuyBox } from './shop/commonBuyBox'
import { CommonBuyCountPanel } from './shop/commonBuyCountPanel'
import { EquipShopBuyBox } from './shop/equipShopBuyBox'
import { ShopBuyBox } from './shop/shopBuyBox'
import { ShopItem } from './shop/shopItem'
import { ShopMainPanel } from './shop/shopMainPanel'
import { StaminaExchangeBox } from './shop/staminaExchangeBox'
import { TicketBuyBox } from './shop/ticketBuyBox'
import { openGameStage, thingTables } from './testing'
import { confirmRichText } from './views/confirms'
import { HelpBox } from './views/helpBox'
import { KillConfirmBox } from './views/killConfirmBox'

/**
 * Server time for all tests, in seconds; the other times here are set relative to it, so they lie
 * ahead whatever the real date is.
 */
const NOW = 1_800_000_000
let stage: Stage
let finger: TestFinger

// Done once, since the stage is shared; the counts are therefore compared within a test and never
// with a fixed number.
beforeAll(async () => {
  const texts = ['main', 'common', 'ui', 'item', 'equip', 'base', 'unique', 'npc', 'shenbing', 'gp']
  const tables = [
    ...thingTables,
    'level',
    'kill_title',
    'open_level',
    'vip',
    'count',
    'brother_contract_store',
    'param',
    'skill',
    'skill_master',
    'group_position',
    'cheer',
    'rule',
  ]
  ;({ stage, finger } = await openGameStage(texts, tables))
  // Pictures come when they like, and stay.
  assetAdapter.getAsset = () => {}
})

// Runs before each opener, so what one box changed in the player or the shops does not reach the
// next.
beforeEach(() => {
  for (const kind of ['log', 'warn'] as const) vi.spyOn(console, kind).mockImplementation(() => {})
  changePlayer()
  playTypical(60, {
    skin: [1, 1, 1, 1, 1, 1, 1, 0, 1],
    group: 2,
    tq2: { time: 0, awardTs: 0 },
    phyAd: 0,
    phyInfo: { phy: 20, nextTime: NOW + 100, phyCd: 300, payPhy: 0 },
  })
  setServerTime(NOW)
  vi.spyOn(FunUnlockManager.i, 'isOpen').mockReturnValue(true)
  // Both shops get the same four rows, which differ only in id, so the market and the smelter have
  // something to draw without a request.
  const l = [1, 2, 3, 4].map((id) => ({ id, itemId: 175, cost: 20, dl: 5, lv: 10 }))
  for (const type of ['normal', 'furnace'])
    cache.set(`${type}Shop.getList`, { i: { ext: NOW + 3600, ref: 0, refYb: 0 }, l })
})
afterAll(() => finger.dispose())

/**
 * Only the fields given here exist on the row; the cast hides this from the type check, so a box
 * that reads another one finds undefined.
 */
const goods = (itemId: number, type = 'normal') =>
  new ShopItem(type, () => ({ id: 1, itemId, cost: 20, dl: 5 }) as ShopRow)
const rewards = [101, 102, 172, 80112].map((propId) => ({ propId, num: 3 }))
const piece = { cId: 9, eId: 20136, coe: 110, qlty: 8, entries: [101, 0, 3002] }

/**
 * Each entry holds a function because the table is built when the module loads, before beforeAll
 * and beforeEach have run. EquipSlot.get(1) inside an opener thus meets the player of its own
 * test. The name fills the %s in the title.
 */
const openers: [name: string, open: () => unknown][] = [
  ['a worn piece', () => EquipDetailPanel.show(EquipSlot.get(1).propModel!)],
  ['a piece of the bag', () => EquipDetailPanel.show(new EquipPropModel().init(piece), true, true, true)],
  [
    'a gem that is set',
    () => GemDetailPanel.show(EquipSlot.get(1).getGem(1), { operable: true, pos: 1, grid: 1 }),
  ],
  ...[250001, 80112, 1510612, 508, 100031].map((propId): [string, () => unknown] => [
    `item ${propId}`,
    () => propItemClick({ propId }),
  ]),
  ['rewards', () => CommonRewardPanel.show(rewards)],
  ['rewards of training', () => IdleRewardPanel.show(rewards, 900, [{ propId: 105, num: 12 }])],
  ['a tip', () => RewardTipView.show(stage.root, rewards)],
  ['the market', () => UI.openBox(new ShopMainPanel(), 'normal')],
  ['the smelter', () => UI.openBox(new ShopMainPanel(), 'furnace')],
  ['a purchase', () => UI.openBox(new ShopBuyBox(), goods(175))],
  ['a purchase of sworn brothers', () => UI.openBox(new ShopBuyBox(), goods(175, 'brotherContract'))],
  ['a purchase of equipment', () => UI.openBox(new EquipShopBuyBox(), goods(20114))],
  ['a purchase without a shop', () => CommonBuyBox.show(80103)],
  ['stamina', () => CommonBuyCountPanel.show({ type: 'power' })],
  ['courage', () => CommonBuyCountPanel.show({ type: 'inspire', val: [1, 1, 29] })],
  ['stamina for adverts', () => UI.openBox(new StaminaExchangeBox())],
  ['coins', () => UI.openBox(new CashExchangeBox())],
  ['searches', () => TicketBuyBox.show(903)],
  ['rules', () => HelpBox.show('角色')],
  ['a chase', () => KillConfirmBox.ask('main_301', '慕容秋', ChaseKind.revenge)],
  ['a question with pictures', () => void confirmRichText('100[102]')],
]

/**
 * Half of this number is the limit for growth. One object left behind on each visit adds 50, which
 * is over 25 and fails; a handful of things made once stays below.
 */
const VISITS = 50

test.each(openers)('%s may be looked at again and again, and leaves nothing behind', async (_name, open) => {
  const visit = async (times: number) => {
    for (let i = 0; i < times; i++) {
      open()
      // Lets promises that are already settled go on, so that a box opened after an await can
      // appear before the frames run.
      await Promise.resolve()
      // A few frames with the box open start its layout and animations, so closing is tried on a
      // box at work; two more follow to let the closing take effect.
      finger.frames(4)
      UI.clearBox()
      finger.frames(2)
    }
    // Until what flies has arrived.
    finger.frames(600)
    // Read after the long run of frames, or tweens that are about to end would count as left
    // behind.
    const { textures, listeners, displayObjects } = engineCounts(stage)
    const [tweens, ticks] = [activeTweenCount(), tickNames().length]
    // Intervals alone are counted, as they go on until somebody stops them, whereas a timeout ends
    // by itself.
    const clocks = pendingTimers().filter(({ kind }) => kind === 'interval').length
    return { textures, listeners, displayObjects, tweens, ticks, clocks }
  }
  // The first visits fill what is made once and kept, so this lands in the baseline and not in the
  // growth.
  const before = await visit(2)
  const after = await visit(VISITS)
  // Pictures that all of them share may come meanwhile.
  const isLeft = (kind: keyof typeof after) => after[kind] - before[kind] > VISITS / 2
  // Compares names instead of a yes or no, so a failure tells which kinds have grown, such as
  // listeners or tweens.
  expect((Object.keys(after) as (keyof typeof after)[]).filter(isLeft)).toEqual([])
})
