import { FunKey } from '../../shared/funKey'
import type { OpenModule } from '../openers/openModule'

/** One of the large events that come round, as everything outside its own screens knows it. */
export interface EventRow {
  /** Its name in the schedule and in the strip of icons. */
  type: string
  activity: string
  isCross: boolean
  /** Its group of badges. */
  red: string
  icon: string
  /** Its picture in the list of events, where that is not named like the icon. */
  picture?: string
  /** The function that it belongs to. */
  key?: FunKey
  /** Where those without the function find it all the same: among the icons, or on the list. */
  freeIn?: readonly ('strip' | 'list')[]
  /** Nobody sees it before it has begun. */
  fromStart?: true
  /** The server names its winners once it is decided. */
  hasWinners: boolean
  /** The table of the chests that open with stamina spent there. */
  chests?: string
  open(openers: typeof OpenModule): unknown
}

/** In the order in which they are announced and listed. */
export const events: readonly EventRow[] = [
  {
    type: 'visitCapital',
    activity: 'palace',
    isCross: false,
    red: '夜探汴京',
    icon: 'visitcapital',
    key: FunKey.visitCapital,
    fromStart: true,
    hasWinners: true,
    chests: 'visit_capital_buy_json',
    open: (openers) => openers.openVisitCapital('begin', 'palace'),
  },
  {
    type: 'crossVisitCapital',
    activity: 'crossPalace',
    isCross: true,
    red: '跨服夜探汴京',
    icon: 'visitcapital',
    key: FunKey.visitCapital,
    fromStart: true,
    hasWinners: true,
    chests: 'visit_cross_capital_buy_json',
    open: (openers) => openers.openVisitCapital('begin', 'crossPalace'),
  },
  {
    type: 'crossGuildBattle',
    activity: 'crossGuildBattle',
    isCross: true,
    red: '跨服武林大会',
    icon: 'guildBattle',
    picture: 'crossguildbattle',
    hasWinners: true,
    open: (openers) => openers.openGuildBattle('begin', 'crossGuildBattle'),
  },
  {
    type: 'crossArena',
    activity: 'crossArena',
    isCross: true,
    red: '跨服论剑',
    icon: 'crossArena',
    key: FunKey.crossArena,
    freeIn: ['list'],
    hasWinners: true,
    chests: 'cross_pvp_buy_json',
    open: (openers) => openers.openArena('cross'),
  },
  {
    type: 'bloodyBattle',
    activity: 'practice',
    isCross: true,
    red: '血战极意门',
    icon: 'bloodybattle',
    hasWinners: true,
    chests: 'cross_experience_buy_json',
    open: (openers) => openers.openBloodyBattle(),
  },
  {
    type: 'crossToken',
    activity: 'yumenPass',
    isCross: true,
    red: '跨服令牌本',
    icon: 'yumenpass',
    key: FunKey.crossToken,
    hasWinners: true,
    chests: 'yumen_pass_cross_buy_json',
    open: (openers) => openers.openCrossToken('begin'),
  },
  {
    type: 'heroLand',
    activity: 'heroLand',
    isCross: true,
    red: '侠客岛',
    icon: 'heroLand',
    hasWinners: false,
    open: (openers) => openers.openHeroLand(),
  },
  {
    type: 'tomb',
    activity: 'tomb',
    isCross: false,
    red: '古墓禁地',
    icon: 'tomb',
    key: FunKey.tomb,
    freeIn: ['strip', 'list'],
    hasWinners: true,
    open: (openers) => openers.openTomb(),
  },
  {
    type: 'crossTomb',
    activity: 'crossTomb',
    isCross: true,
    red: '跨服古墓禁地',
    icon: 'tomb',
    key: FunKey.tomb,
    freeIn: ['strip', 'list'],
    hasWinners: true,
    open: (openers) => openers.openTomb(),
  },
]

const ofActivity = (activity: string) => events.find((event) => event.activity === activity)

/** The function that opens it. */
export function getActFunKey(activity: string): FunKey | undefined {
  return ofActivity(activity)?.key
}

export function getActBuyTable(activity: string): string | null {
  return ofActivity(activity)?.chests ?? null
}
