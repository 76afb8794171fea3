import { ResourceError } from '../../../engine/resource/resourceError'
import { tr } from '../../../framework/data/locale'
import { errorHandler } from '../../../framework/net/errorHandler'
import { netStatus } from '../../../framework/net/errorTexts'
import { NetError } from '../../../framework/net/netError'
import type { BlockLost } from '../net/requests'
import { screens } from '../session/screens'
import type { ModuleOpenOptions } from '../types/moduleOpenOptions'
import { ModuleOpener } from './moduleOpener'
import { type Exports, openerPorts } from './openerPorts'

/** What each feature gives to those who open it. */
export interface Bundles {
  achievement: typeof import('../../features/achievement')
  arena: typeof import('../../features/arena')
  arm: typeof import('../../features/arm')
  bag: typeof import('../../features/bag')
  bloodybattle: typeof import('../../features/bloodybattle')
  chat: typeof import('../../features/chat')
  commActPart: typeof import('../../features/commActPart')
  cook: typeof import('../../features/cook')
  create: typeof import('../../features/create')
  crosstoken: typeof import('../../features/crosstoken')
  dailyboss: typeof import('../../features/dailyboss')
  dailyWelfare: typeof import('../../features/dailyWelfare')
  diceDraw: typeof import('../../features/diceDraw')
  dxzl: typeof import('../../features/dxzl')
  equipTreasure: typeof import('../../features/equipTreasure')
  escort: typeof import('../../features/escort')
  fateFind: typeof import('../../features/fateFind')
  firstRecharge: typeof import('../../features/firstRecharge')
  fund: typeof import('../../features/fund')
  group: typeof import('../../features/group')
  groupAudience: typeof import('../../features/groupAudience')
  groupMap: typeof import('../../features/groupMap')
  groupTaskLottery: typeof import('../../features/groupTaskLottery')
  groupWar: typeof import('../../features/groupWar')
  guide: typeof import('../../features/guide')
  guildBattle: typeof import('../../features/guildBattle')
  heroLand: typeof import('../../features/heroLand')
  home: typeof import('../../features/home')
  info: typeof import('../../features/info')
  limitActivity: typeof import('../../features/limitActivity')
  lottery: typeof import('../../features/lottery')
  mail: typeof import('../../features/mail')
  newfriend: typeof import('../../features/newfriend')
  newjinlan: typeof import('../../features/newjinlan')
  newRank: typeof import('../../features/newRank')
  newTower: typeof import('../../features/newTower')
  newWuxue: typeof import('../../features/newWuxue')
  partner: typeof import('../../features/partner')
  police: typeof import('../../features/police')
  position: typeof import('../../features/position')
  rankActivity: typeof import('../../features/rankActivity')
  recharge: typeof import('../../features/recharge')
  rewardPreview: typeof import('../../features/rewardPreview')
  role: typeof import('../../features/role')
  settle: typeof import('../../features/settle')
  sevendaytask: typeof import('../../features/sevendaytask')
  systempreview: typeof import('../../features/systempreview')
  teach: typeof import('../../features/teach')
  tequanPush: typeof import('../../features/tequanPush')
  timepush: typeof import('../../features/timepush')
  title: typeof import('../../features/title')
  token: typeof import('../../features/token')
  tomb: typeof import('../../features/tomb')
  vip: typeof import('../../features/vip')
  visitCapital: typeof import('../../features/visitCapital')
  welfare: typeof import('../../features/welfare')
  xslNew: typeof import('../../features/xslNew')
  /** Named by the game, but in no build yet. */
  friend: Exports
  /** Scenes lie above those who open them, each kind with a road that knows them. */
  [scenes: `scenes/${string}`]: Exports
}

/** What a feature needs; the name it is known by is the bundle's unless it has another one. */
export interface Feature<Name extends keyof Bundles> extends Omit<ModuleOpenOptions, 'source' | 'name'> {
  bundle: Name
  name?: string
}

/** A part of the game that this build does not have. */
class FeatureMissing extends Error {
  /** The player has been told, and nobody else needs to be. */
  readonly err = 400
  readonly status = this.err

  constructor(readonly bundle: string) {
    super(`This build has no feature "${bundle}"`)
  }
}

export const tellMissing = (): void => screens.tooltip(tr('main@notYet'))

/**
 * The bundle's loader. Where this build has none the player hears it and the opener ends here, so openers ask before
 * they change anything.
 */
export function bundleLoader<Name extends keyof Bundles>(bundle: Name): () => Promise<Bundles[Name]> {
  const loader = openerPorts.findBundle(bundle)
  if (loader) return loader
  tellMissing()
  throw new FeatureMissing(bundle)
}

const always = () => true
let isWanted = always

/** What is opened here shows nothing once it is no longer wanted: its opener goes on to nothing, as after a session. */
export function openWhile<T>(wanted: () => boolean, open: () => T): T {
  isWanted = wanted
  try {
    return open()
  } finally {
    isWanted = always
  }
}

export async function openFeature<Name extends keyof Bundles>(
  feature: Feature<Name>,
): Promise<Bundles[Name]> {
  const { bundle, ...needs } = feature
  const wanted = isWanted
  const opening = ModuleOpener({ name: bundle, ...needs, source: bundleLoader(bundle) })
  const module = await opening.catch((error) => {
    if (wanted() && isLost(error)) errorHandler(new NetError(netStatus.timeout))
    throw error
  })
  return wanted() ? module : new Promise(() => {})
}

/** A file or an answer that did not come, of which the player has heard nothing yet. */
const isLost = (error: unknown): boolean =>
  error instanceof ResourceError || (error as BlockLost | undefined)?.isUnanswered === true
