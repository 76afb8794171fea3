/**
 * A way to more of an item: a row in `game/shared/growth/rows/getway.ts` says what players read, a line below where it
 * leads.
 */

import { getConfig } from '../../framework/data/tables'
import { errorHandler } from '../../framework/net/errorHandler'
import { pull, put } from '../../framework/runtime/events'
import { tooltipTR } from '../../framework/ui/tooltip'
import { UI } from '../../framework/ui/ui'
import { ActivityManager } from '../core/activity/activityManager'
import type { SwitchName } from '../core/const/switches'
import { openScene } from '../core/fight/fightScene'
import { funOpen } from '../core/gates/funOpen'
import { FunUnlockManager } from '../core/gates/funUnlock'
import { openFeature } from '../core/openers/bundles'
import type { ModuleWay } from '../core/openers/modules'
import { OpenModule } from '../core/openers/openModule'
import {
  BagTab,
  DailyWelfareType,
  EquipOpenType,
  FirstRechargeType,
  WelfareType,
} from '../core/openers/viewTypes'
import { checkCondition } from '../core/player/conditions'
import { getUserField } from '../core/player/userField'
import { getLowestDailyBoss } from '../core/scenes/bosses'
import { setSessionValue } from '../core/session/sessionValues'
import { DailyBossType } from '../models/rankDataCache'
import { FightType } from '../shared/fight'
import { FunKey } from '../shared/funKey'
import { PropId } from '../shared/propIds'
import { RechargeDayType } from '../shared/purchases'
import type { ShopType } from '../shared/shops'
import { CashExchangeBox } from '../ui/shop/cashExchangeBox'
import { ShopMainPanel } from '../ui/shop/shopMainPanel'
import { TicketBuyBox } from '../ui/shop/ticketBuyBox'
import { UIOpen } from '../ui/views/uiOpen'
import { openEventPage } from './events/eventPages'
import { MapTabView } from './maps/mapTabView'
import { talkToZhangMen } from './talk/sectMenus'

declare module '../../framework/runtime/events' {
  interface BusEvents {
    double_buff_item_getway: true
    heroLand_item_getway: true
  }
}

/**
 * The result is `unknown` because it is merely awaited: a way may return a promise, and
 * `GetWayJump` then catches its failure as well. Only 19 and 45 make use of the item id.
 */
type Way = (itemId: number) => unknown

// What a way waits for. Whoever takes it too early hears what is missing.

const unlocked =
  (key: FunKey, go: Way): Way =>
  (itemId) =>
    FunUnlockManager.i.isOpen(key, true) && go(itemId)

/**
 * The switch is read when the way is taken, not when the table is built, so the table never goes
 * stale. Way 42 nests `unlocked` inside, which puts the question of the switch before that of the
 * key.
 */
const switchedOn =
  (name: SwitchName, go: Way): Way =>
  (itemId) =>
    funOpen.isOpen(name) ? go(itemId) : tooltipTR('main@activityTip4')

const inGuild =
  (go: Way): Way =>
  (itemId) =>
    getUserField('guildId') > 0 ? go(itemId) : tooltipTR('main@nojoinjianlan1')

const shop =
  (type: ShopType): Way =>
  () =>
    ShopMainPanel.show(type)
const lottery = () => OpenModule.openLottery(getUserField('group'))

/** Where things come from, by the numbers that the item table names. */
const ways: Record<number, Way | undefined> = {
  1: switchedOn('dailyTask', () => OpenModule.openAchievement()),
  3: unlocked(FunKey.wb4, () => OpenModule.jumpToWb(99901)),
  5: unlocked(FunKey.escort, () => OpenModule.openEscort()),
  8: unlocked(FunKey.dayanta, () => backTo('NewTowerPanel') || OpenModule.openNewTower()),
  9: unlocked(FunKey.arena, () => backTo('ArenaPanel') || OpenModule.openArena()),
  10: shop('normal'),
  11: unlocked(FunKey.arena, shop('pvp')),
  12: unlocked(FunKey.wuxueShop, lottery),
  13: unlocked(FunKey.chouka1, lottery),
  14: unlocked(FunKey.shop, shop('brotherContract')),
  16: openSynthesis,
  17: unlocked(FunKey.bukuai, shop('rewardBar')),
  19: (itemId) => TicketBuyBox.show(itemId),
  20: () => UIOpen.openBox(new CashExchangeBox()),
  21: unlocked(FunKey.guaji, enterTraining),
  26: unlocked(
    FunKey.guild,
    inGuild(() => OpenModule.openNewJinLan('build')),
  ),
  28: unlocked(FunKey.equip, () => OpenModule.openEquip(EquipOpenType.break)),
  29: () => OpenModule.jumptoMap(furthestMap()),
  30: unlocked(FunKey.youli, () => OpenModule.openFateFind()),
  31: () => MapTabView.show(),
  32: unlocked(FunKey.groupTask, goToSectMaster),
  37: unlocked(FunKey.tujian, () => OpenModule.openTreasure()),
  39: unlocked(FunKey.dailyBoss, dailyBosses(DailyBossType.wuxue)),
  40: unlocked(FunKey.dailyBoss, dailyBosses(DailyBossType.shaqi)),
  41: unlocked(FunKey.dailyBoss, dailyBosses(DailyBossType.jingyan)),
  42: switchedOn(
    'dice',
    unlocked(FunKey.diceDraw, () => OpenModule.openDiceDraw()),
  ),
  43: switchedOn('freeBuy', () => OpenModule.openWelfare(WelfareType.freeBuy)),
  44: switchedOn('firstRecharge', () =>
    OpenModule.openFirstRecharge({ pageType: FirstRechargeType.THIRD, dayType: RechargeDayType.FIRST }),
  ),
  45: (itemId) => {
    const activity = giftOf(itemId)
    return activity && openEventPage('gift', activity)
  },
  46: switchedOn('rechargeMonth', () => OpenModule.openDailyWelfare(DailyWelfareType.rechargeMonth)),
  47: () => FunUnlockManager.i.isOpen(FunKey.dailyBoss) && leaveFor('dailyBossList', true),
  48: unlocked(FunKey.guild, inGuild(goToGuildBosses)),
  49: () => put('double_buff_item_getway'),
  51: () => put('heroLand_item_getway'),
  52: shop('boss'),
}

/** Takes a way to more of an item. Those that this game does not know lead nowhere. */
export function GetWayJump(way: number, itemId = 0): void {
  // The async wrapper turns a synchronous throw into a rejection too, so the one `catch` below
  // covers both kinds of failure. A number without a row, such as 2, gives undefined through `?.`
  // and ends quietly.
  const go = async () => ways[way]?.(itemId)
  go().catch((error) => errorHandler(error))
}

/** What has to open before a way counts as open. Taking it may ask for something else. */
export const WayFunKeyTable: Record<number, FunKey | undefined> = {
  3: FunKey.wb4,
  5: FunKey.escort,
  8: FunKey.dayanta,
  9: FunKey.arena,
  10: FunKey.shop,
  52: FunKey.shop,
  11: FunKey.arena,
  12: FunKey.wuxueShop,
  13: FunKey.chouka1,
  14: FunKey.guild,
  17: FunKey.bukuai,
  21: FunKey.guaji,
  26: FunKey.guild,
  28: FunKey.equip,
  30: FunKey.youli,
  32: FunKey.groupTask,
  37: FunKey.tujian,
  39: FunKey.dailyBoss,
  40: FunKey.dailyBoss,
  41: FunKey.dailyBoss,
  48: FunKey.guild,
}

/**
 * `isWayOpen` looks here only after finding no key in `WayFunKeyTable`, so a way listed in both
 * would never have its switch read. That is why the key of 42 is asked for in `isWayOpen` and not
 * listed there.
 */
export const WaySwitchTable: Record<number, SwitchName | undefined> = {
  1: 'dailyTask',
  42: 'dice',
  43: 'freeBuy',
  44: 'firstRecharge',
  46: 'rechargeMonth',
  51: 'heroLand',
}

/**
 * Neither number has a row in the tables above, and a way without a row counts as open, so they
 * have to be ruled out by name.
 */
const neverOpen = [2, 38]
/** Nobody can go there: it stands where no other way is known. */
export const CHANCE = 50

/**
 * A key decides first, then a switch, and a way with neither is open. So 39 follows the key
 * `dailyBoss`, 43 the switch `freeBuy`, and 19 is open at once. Guild membership is not looked at:
 * 26 can count as open and still answer with the tooltip of `inGuild`.
 */
export function isWayOpen(way: number): boolean {
  if (neverOpen.includes(way)) return false
  const key = WayFunKeyTable[way]
  if (key) return FunUnlockManager.i.isOpen(key)
  const name = WaySwitchTable[way]
  if (!name) return true
  // Way 42 needs three things: the key and `dice1` here, then `dice` in the last line.
  if (way === 42 && !(FunUnlockManager.i.isOpen(FunKey.diceDraw) && funOpen.isOpen('dice1'))) return false
  return funOpen.isOpen(name)
}

/** Whoever came from there only has to see it again. */
function backTo(view: string): boolean {
  // False sends the caller on to the right side of `||`, which opens the view afresh. The filter
  // below matches each box except the one of that name.
  if (!UI.getUIComponent(view)) return false
  UI.clearBox((box) => box.name !== view)
  return true
}

function leaveFor(...way: ModuleWay): void {
  // Boxes go first, so that one opened in answer to the event is not swept away with the old ones.
  UI.clearBox()
  put('goto_module', ...way)
}

function openSynthesis(): Promise<void> {
  setSessionValue('defBag', BagTab.hecheng)
  return OpenModule.openBag()
}

/** The room in which the player trains while he is away. */
export async function enterTraining(): Promise<void> {
  // The group is checked here because way 21 only waits for the key `guaji`, and this function is
  // exported as well.
  if (!(getUserField('group') > 0)) return tooltipTR('main@AttendGroupFirst')
  const { TrainRoomPanel } = await openFeature({ bundle: 'group', locale: 'group' })
  // `hangId` is read after the bundle has loaded, so a room changed during the wait is the one
  // entered.
  TrainRoomPanel.enter(getUserField('hangId'))
}

/** The last chapter that the player may enter; the second is open to everybody. */
function furthestMap(): number {
  const maps = Object.values(getConfig('map_json') ?? {})
  const open = maps.filter(
    ({ type, entTaskId }) => type === 1 && checkCondition({ taskId: entTaskId }, false),
  )
  // With open ids 1, 2 and 5 this is 5; with none, or with no table at hand, it is 2.
  return Math.max(2, ...open.map(({ id }) => id))
}

function goToSectMaster(): void {
  const scene = openScene() as (ReturnType<typeof openScene> & { groupId?: number }) | null
  // Being in some group's scene is not enough: it has to be the player's own. Without a scene the
  // first comparison already fails, which is what lets `scene` be used unguarded after it.
  const isAtHome = scene?.fightType() === FightType.group && scene.groupId === getUserField('group')
  if (isAtHome && scene.isIn()) {
    talkToZhangMen()
    return
  }
  // The flag is set before the menu changes, so that it is there when the group's page comes up.
  setSessionValue('open_zhangmen', 1)
  put('select_bottom_menu', 'group')
}

function dailyBosses(type: DailyBossType): Way {
  // `type` is fixed when the table is built, but the boss is looked up when the way is taken. If
  // no boss is found or its condition fails, nothing is opened.
  return () => {
    const lowest = getLowestDailyBoss(type)
    if (lowest && checkCondition(lowest)) leaveFor('dailyBossMain', true, { type })
  }
}

function giftOf(itemId: number): string | undefined {
  // The cross variant wins while its activity is present; otherwise the way leads to the plain
  // one.
  if (itemId === PropId.vCticket) return ActivityManager.getActivity('crossPalace') ? 'crossPalace' : 'palace'
  if (itemId === PropId.vkey) return ActivityManager.getActivity('crossTomb') ? 'crossTomb' : 'tomb'
  if (itemId === PropId.bBticket) return 'practice'
  return itemId === PropId.cBticket ? 'yumenPass' : undefined
}

function goToGuildBosses(): unknown {
  if (pull('cur_module_select') === 'guild') return OpenModule.openNewJinLan('boss')
  return put('goto_module', 'guild', true, 'boss')
}
