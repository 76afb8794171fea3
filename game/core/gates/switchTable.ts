/*
 * Builds the table that says, for each named feature, how to find out whether it is open now. An
 * entry holds a question that is put afresh at each call, and often the data block whose changes
 * should make watchers ask again. Modules and refusals read the player's record, windows read the
 * activities, and the composed entries combine these with entrances and payment. Composed entries
 * reach other features through the `isOpen` handed to `switchTable`, so the registry's own
 * switches count there too.
 */
import { platformPort } from '../../../framework/runtime/platformPort'
import { type ModuleSwitch, ModuleSwitchId } from '../../shared/moduleSwitches'
import { firstRecharges } from '../../shared/offers/firstRecharge'
import { packSellers } from '../../shared/packLimit'
import { findActivity, findRunningActivity } from '../activity/activityList'
import type { ActivitySwitch, ComposedSwitch, Refusal, SwitchName } from '../const/switches'
import { getBlock } from '../net/getBlock'
import type { RoundOf } from '../net/replies'
import { getGameSetValue } from '../player/gameSet'
import { getUserField } from '../player/userField'
import { isGmMode } from '../session/accountFlags'
import { isOver, isToday } from '../time/gameDay'
import { isWindowOpen, type WindowOptions } from './activityWindow'
import { isEntranceOpen, isPayVisible } from './entrances'
import { getRefuseEnd, isModuleOff, isRefused } from './moduleSwitches'

/**
 * An entry without `block` gives `watch` nothing to listen to: its target is told once and not
 * again.
 */
export interface SwitchEntry {
  /**
   * May return a record or nothing instead of a boolean, so callers go by truthiness.
   */
  isOpen: () => unknown
  /** The block whose changes may change the answer. */
  block?: 'User.getInfo' | 'Activity.getList'
  /** The activities that it stands for. */
  funName?: string | string[]
}

/** What the first recharge's offers say; their rules stand above the core services. */
export const firstRechargePorts = {
  /** The page to open on, or nothing when all has been received. */
  getDefaultPage: (): unknown => undefined,
  // Decides alone when no time of the first recharge is stored, so the daily offer stays closed
  // under this default.
  isFirstDayReceived: (): boolean => false,
}

/**
 * Watchers of these wait for `fun_open_userInfo`, which `installFunOpen` puts when `refuse` or
 * `moduleOff` has a new value.
 */
const byPlayer = (isOpen: () => unknown): SwitchEntry => ({ isOpen, block: 'User.getInfo' })
const byActivities = (isOpen: () => unknown): SwitchEntry => ({ isOpen, block: 'Activity.getList' })

// Modules

/** What earns money goes with the recharge. */
const soldModules = new Set<ModuleSwitch>([
  ...(['firstRechargeOnoff', 'privilegeCard', 'timePushGift', 'knightOrderOnoff', 'yuanbaopu'] as const),
  ...(['dailyGiftOnoff', 'weeklyGiftOnoff', 'monthlyGiftOnoff'] as const),
  ...(['ingotFund', 'killFund', 'skillFund', 'levelFund', 'equipFund'] as const),
])

const done = 2

/** Modules that are there only while they have something to do. */
const needed: Partial<Record<ModuleSwitch, () => boolean>> = {
  // A missing field differs from `done` too, so the module stays until the record says 2.
  verify: () => getUserField('certification') !== done,
  bindAccount: () => getUserField('account') !== done,
  question: () => {
    // An empty or missing list counts as open; states 2 and 2 close the module, 2 and 1 keep it.
    const surveys = getBlock('Common.getSurveyList')?.l ?? []
    return !surveys.length || surveys.some(({ state }) => state !== done)
  },
}

/**
 * The order matters: the first three checks hold even in GM mode, which then skips the server's
 * switches and the rules in `needed`.
 */
function isModuleOpen(name: ModuleSwitch): boolean {
  if (name === 'levelGift') return false
  // Only an explicit `false` closes it; a platform without this constant changes nothing.
  if (name === 'exchange' && platformPort.getConstant('duihuanma')?.() === false) return false
  if (name === 'yuanbaopu' && !isEntranceOpen('recharge')) return false
  if (isGmMode()) return true
  if (isModuleOff(name) || (soldModules.has(name) && isModuleOff('recharge'))) return false
  // `??` fills in for modules without a rule and lets a rule's `false` stand, which `||` would
  // turn into `true`.
  return needed[name]?.() ?? true
}

/** Names that belong to a feature of its own, so that their switch has another one. */
const renamed: Partial<Record<ModuleSwitch, SwitchName>> = {
  recharge: 'rechargeOnoff',
  freeBuy: 'freeBuyOnoff',
}
/**
 * No module entry is made for these, though `isVipServiceOpen` still reads the server's switch for
 * `vipService`.
 */
const withoutEntry = new Set<ModuleSwitch>(['rename', 'regist', 'vipService'])

/**
 * The question keeps the module's own name while the entry may have another. Under plain `freeBuy`
 * it would be replaced by the activity window of that name; as `freeBuyOnoff` it is what
 * `isOpen1('freeBuy')` asks in addition.
 */
const modules = (Object.keys(ModuleSwitchId) as ModuleSwitch[])
  .filter((name) => !withoutEntry.has(name))
  .map((name): [string, SwitchEntry] => [renamed[name] ?? name, byPlayer(() => isModuleOpen(name))])

// Refusals

function isAllowed(kind: Refusal): boolean {
  if (!isRefused(kind)) return true
  // Only the bag reopens by time. An end of 0 (unknown) or -1 (none) fails the test below, so the
  // bar holds for as long as the server sets it.
  const end = kind === 'bag' ? getRefuseEnd(kind) : 0
  return end > 0 && isOver(end)
}

const refusals: Record<'bag1' | 'wldh' | 'arena', SwitchEntry> = {
  bag1: byPlayer(() => isAllowed('bag')),
  wldh: byPlayer(() => isAllowed('wldh')),
  arena: byPlayer(() => isAllowed('arena')),
}

// Activities

const window = <const Id extends string>(id: Id, options?: WindowOptions<Id>) =>
  byActivities(() => isWindowOpen(id, options))

/** The daily offer begins on the day after the first recharge's first reward, and ends with its third. */
function hasDailyWelfare({ state }: RoundOf<'dailyWelfare'>): boolean {
  if (state && state.awardNum.length >= 3) return false
  const since = getGameSetValue<number>('firstRecharge_done_time')
  // A stored time of today gives `false`, one of yesterday `true`.
  return since ? !isToday(since) : firstRechargePorts.isFirstDayReceived()
}

const received = 2

/**
 * The `Awd` entries ask about the same activity as their plain counterparts, but with
 * `untilAwards` and an `endKey` of their own.
 */
const windows: Record<ActivitySwitch, SwitchEntry> = {
  dailyRecharge: window('dailyRecharge'),
  rechargeDay: window('rechargeDay'),
  totalRecharge: window('totalRecharge'),
  rechargeMonth: window('rechargeMonth'),
  giftShop: window('giftShop'),
  dailyWelfare: window('dailyWelfare', { condition: hasDailyWelfare }),
  knightOrder: window('knightOrder', { untilAwards: true }),
  sign: window('sign'),
  sevenDayLogin: window('sevenDayLogin'),
  limitRecharge: window('limitRecharge'),
  limitCost: window('limitCost'),
  sevenDayTaskAgain: window('sevenDayTaskAgain'),
  sevenDayTask: window('sevenDayTask'),
  cardBossBuff: window('cardBossBuff'),
  equipBossBuff: window('equipBossBuff'),
  fateBossBuff: window('fateBossBuff'),
  freeBuy: window('freeBuy', {
    untilAwards: true,
    // Before the end the items do not matter. Afterwards statuses 2 and 1 keep it open, while 2
    // and 2, or no items at all, close it.
    condition: ({ end, l }) => !isOver(end) || !(l ?? []).every(({ status }) => status === received),
  }),
  leagueRename: window('leagueRename'),
  leagueAssemble: window('leagueAssemble'),
  practice: window('practice'),
  yumenPass: window('yumenPass'),
  tomb: window('tomb'),
  crossTomb: window('crossTomb'),
  heroLand: window('heroLand'),
  dice: window('dice'),
  practiceAwd: window('practice', { untilAwards: true, endKey: 'practiceAwd' }),
  tombAwd: window('tomb', { untilAwards: true, endKey: 'tombAwd' }),
  // Listeners know it by this spelling.
  crossTombAwd: window('crossTomb', { untilAwards: true, endKey: 'corssTombAwd' }),
}

// What follows from others

type IsOpen = (name: string) => unknown

/** Open while one of its features is and the player may enter at all. */
export function groupEntry(names: string[], isOpen: IsOpen, entrance?: string): SwitchEntry {
  // An empty list of names is closed, since `some` finds nothing. `some` also passes an index and
  // the array, so `isOpen` must go by its first argument alone.
  return {
    ...byActivities(() => (!entrance || isEntranceOpen(entrance)) && names.some(isOpen)),
    funName: names,
  }
}

function isFirstRechargeOpen(): boolean {
  if (!isPayVisible() || !isEntranceOpen('firstRecharge')) return false
  const listed = firstRecharges.filter((id) => findActivity(id))
  // The offers count only as a complete set; a partial one is logged and treated as closed, and
  // none at all is closed silently.
  if (listed.length === firstRecharges.length) return !!firstRechargePorts.getDefaultPage()
  if (listed.length) console.error(`Only some of ${firstRecharges} are listed: ${listed}`)
  return false
}

function isVipServiceOpen(): boolean {
  const { vip, vipExclusive } = getUserField() ?? {}
  // Without a record `vipExclusive` is undefined and the comparison is not reached. With `show` at
  // 5, vip 4 is refused and 5 admitted.
  return !isModuleOff('vipService') && !!vipExclusive && vip >= vipExclusive.show
}

/**
 * Asks only for payment and a running activity; the module switch, such as `dailyGiftOnoff`, is
 * added by `isOpen1`.
 */
const gift = (id: string): SwitchEntry => ({ isOpen: () => isPayVisible() && findRunningActivity(id) })

const soldFunds = ['ingotFund', 'killFund', 'skillFund'] as const

/**
 * Calls to `windows` go straight to the activity and leave out a feature's `Onoff` switch, which
 * `isOpen` takes into account.
 */
const composed = (isOpen: IsOpen): Record<ComposedSwitch, SwitchEntry> => ({
  rechargeWelfare: byActivities(
    () =>
      isPayVisible() &&
      ['dailyRecharge', 'rechargeDay', 'totalRecharge', 'rechargeMonth'].some(isOpen) &&
      !windows.dailyWelfare.isOpen(),
  ),
  firstRecharge: byActivities(isFirstRechargeOpen),
  welfare: { isOpen: () => isEntranceOpen('welfare') },
  dailyGift: gift('dailyGift'),
  weeklyGift: gift('weeklyGift'),
  monthlyGift: gift('monthlyGift'),
  rechargeMain: groupEntry(
    [
      'yuanbaopu',
      'privilegeCard',
      'knightOrder',
      'ingotFund',
      'skillFund',
      'killFund',
      'giftShop',
      ...packSellers,
    ],
    isOpen,
  ),
  bossBuff: groupEntry(['cardBossBuff', 'equipBossBuff', 'fateBossBuff'], isOpen),
  fund: {
    // One module that is on and one truthy value in `fund` are enough, and they need not belong to
    // the same fund.
    isOpen: () =>
      isPayVisible() &&
      soldFunds.some(isModuleOpen) &&
      Object.values(getUserField('fund') ?? {}).some(Boolean),
  },
  vipServer: byPlayer(isVipServiceOpen),
  activity: byActivities(() => windows.leagueRename.isOpen() || windows.leagueAssemble.isOpen()),
})

/** The features that are always there. `isOpen` asks the registry, with the features' own switches. */
export function switchTable(isOpen: IsOpen): Map<string, SwitchEntry> {
  // With equal names the later group wins. `isOpen` must not be called while this runs, because
  // `FunOpen` assigns its map only from the result.
  return new Map([
    ...modules,
    ...Object.entries(refusals),
    ...Object.entries(windows),
    ...Object.entries(composed(isOpen)),
  ])
}
