import { getCache } from '../../../framework/data/cache'
import { getConfig } from '../../../framework/data/tables'
import { pull } from '../../../framework/runtime/events'
import { getEventDesign } from '../../core/activity/activityConfigs'
import { ActivityManager } from '../../core/activity/activityManager'
import { getRankTables } from '../../core/activity/eventPages'
import type { AnswerTo } from '../../core/net/replies'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { isOver } from '../../core/time/gameDay'
import { capitalize } from '../../core/view/wording'
import { type GiftPack, loadPacks } from '../../models/rushTop/gifts'
import type { RankReward } from '../../shared/growth/rows/activityRank'
import type { EventDesign, EventRankRow } from '../../shared/growth/rows/eventRanks'
import type { ActivityRecord } from '../../shared/userRecord'
import type { RankKind } from '../../ui/rankBar/activityRankRow'

/** What a player has bought of an event's packs, and until when they are those. */
type GiftState = Partial<Pick<AnswerTo<'ac.xb'>, 'gifts' | 'giftsExpire'>>

/** An event as its page tells of it, with the rewards of the tab that is shown. */
type EventPage = Omit<EventRankRow, 'list'> & { rewards: readonly RankReward[] }

/** Where the design of a round has the rewards of a tab, if not under its own name. */
const rewardFields: Record<string, Partial<Record<RankKind, keyof EventDesign>> | undefined> = {
  palace: { locale: 'detail' },
  guildBattle: { guild: 'detail' },
  crossGuildBattle: { pGuild: 'personalRank' },
  tomb: { locale: 'personalRank', guild: 'detail' },
}
/** One list may serve both tabs. */
const sharesRewards = ['crossArena', 'crossTomb']

/** Under which the packs are kept. Only these events sell any. */
const giftKeys: Record<string, string | undefined> = {
  palace: 'VCGift.getList',
  crossPalace: 'VCGift.getList',
  practice: 'CEGift.getList',
  yumenPass: 'CTGift.getList',
  tomb: 'TOGift.getList',
  crossTomb: 'CrossTombGift.getList',
  crossArena: 'CrossArenaGift.getList',
}
/** Others have what was bought in the round's own record. */
const withInfo = ['palace', 'crossPalace', 'practice', 'yumenPass', 'tomb']

export const infoKey = (activity: string): string => `${capitalize(activity)}.getInfo`

/** The event, and the tab of its ranking, that the shared pages are about. */
export const CommActContext = {
  actType: '',
  actTab: 'personal' as RankKind,

  get actData(): ActivityRecord | undefined {
    return ActivityManager.getActivity(CommActContext.actType)
  },

  /** Whoever opens a page has loaded the event's tables. */
  getRankReward(): EventPage {
    const { actType, actTab } = CommActContext
    const row = getConfig<Record<string, EventRankRow>>(getRankTables(actType)[0] ?? '')?.[actType]
    const design = getEventDesign<EventDesign>(actType)
    const field = rewardFields[actType]?.[actTab] ?? (`${actTab}Rank` as keyof EventDesign)
    const own = design?.[field] ?? (sharesRewards.includes(actType) ? design?.detail : undefined)
    const { list, ...about } = row ?? { id: actType, name: '', desc: '', helpName: '', list: [] }
    return { ...about, rewards: (own as RankReward[] | undefined) ?? list[0]?.detail ?? [] }
  },

  async getGiftPacksData(): Promise<GiftState | undefined> {
    const { actType, actData } = CommActContext
    if (!withInfo.includes(actType)) return actData as GiftState | undefined
    const known = () => getCache<GiftState | undefined>(infoKey(actType))
    if (!known() || isOver(known()!.giftsExpire ?? 0))
      await pull(`on_reset_${actType}` as 'on_reset_practice')
    return known()
  },

  /** By their tabs: those for money and adverts, and those for ingots. */
  async getGiftPacksList(): Promise<GiftPack[][]> {
    const { actType } = CommActContext
    const state = await CommActContext.getGiftPacksData()
    const gifts = getEventDesign<EventDesign>(actType)?.gift ?? []
    const key = giftKeys[actType]
    if (!key || !gifts.length) return [[], []]
    const [first = [], second = []] = await loadPacks({
      key,
      gifts,
      expires: state?.giftsExpire,
      tabOf: ({ tab, type }) => tab ?? (String(type) === '2' ? 2 : 1),
    })
    return [first, second]
  },
}

/** On which day the player has last seen each pack for an advert. */
export const advertsSeen = new Map<number, number>()
onSessionEnd(() => advertsSeen.clear())
