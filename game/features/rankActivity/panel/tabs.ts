import { getUserField } from '../../../core/player/userField'
import { canBuyDoubleBuff } from '../../../models/rushTop/doubleBuffs'
import type { GiftPack } from '../../../models/rushTop/gifts'
import { type RushTopModel, RushTopState } from '../../../models/rushTop/rushTopModel'
import { isGuildId } from '../kinds'

/** What the page of a competition shows. The first one has always been spelled so. */
export type RushTopTabName = 'awrad' | 'rechargeGift' | 'yuanbaoGift' | 'doubleBuff' | 'achievement'

export interface RushTopTab {
  name: RushTopTabName
  icon_up: string
  tip_up: string
  tip_down: string
}

type Dot = boolean | Promise<boolean>
/** By their tabs. */
type Packs = (GiftPack[] | undefined)[]

interface Offer extends RushTopTab {
  isThere(model: RushTopModel, packs: Packs): boolean
  /** Something waits there for the player. */
  isDue(model: RushTopModel): Dot
}

/** A reward for the server's place waits apart from the player's own. */
const stateOf = ({ state, svState }: RushTopModel) => (svState === RushTopState.awdTime ? svState : state)

/** Whoever belongs to a guild chooses its best member while they compete. */
export const canVote = ({ id, state, vote }: RushTopModel): boolean =>
  state === RushTopState.noReceive && isGuildId(id) && getUserField('guildId') > 0 && vote <= 0

const isRunning = ({ state }: RushTopModel) => state === RushTopState.noReceive

/** Packs are sold, and ask to be taken, while there is still something to win by them. */
const packTab = (at: number, name: RushTopTabName, picture: string): Offer => ({
  name,
  icon_up: `rushtop_icon_${picture}_png`,
  tip_up: `rushtop_tip_${picture}_up_png`,
  tip_down: `rushtop_tip_${picture}_down_png`,
  isThere: (model, packs) => !!packs[at]?.length && isRunning(model),
  isDue: (model) => stateOf(model) === RushTopState.noReceive && model.getGiftRed(at).catch(() => false),
})

const offers: Offer[] = [
  {
    name: 'awrad',
    icon_up: 'rushtop_icon_rankawd_png',
    tip_up: 'rushtop_tip_rankawd2_png',
    tip_down: 'rushtop_tip_rankawd1_png',
    isThere: () => true,
    isDue: (model) =>
      (stateOf(model) === RushTopState.awdTime && (model.canAwd || model.svAwd)) || canVote(model),
  },
  packTab(0, 'rechargeGift', 'rechargelibao'),
  packTab(1, 'yuanbaoGift', 'yuanbaolibao'),
  {
    name: 'doubleBuff',
    icon_up: 'rushtop_icon_double_png',
    tip_up: 'rushtop_tip_double_up_png',
    tip_down: 'rushtop_tip_double_down_png',
    isThere: (model) => model.canDoubleBuff,
    isDue: canBuyDoubleBuff,
  },
  {
    name: 'achievement',
    icon_up: 'rushtop_icon_xianshi_png',
    tip_up: 'rushtop_tip_xianshi_up_png',
    tip_down: 'rushtop_tip_xianshi_down_png',
    isThere: (model) => model.awdsAchieve.length > 0,
    isDue: (model) => model.getAchieveRed(),
  },
]

/** What a competition offers at this moment. Where its packs are not known it sells none. */
export async function tabsOf(model: RushTopModel): Promise<RushTopTab[]> {
  const packs = await model.getGiftPacksData().catch(() => [])
  return offers.filter(({ isThere }) => isThere(model, packs))
}

/** The names of those tabs that have something for the player. */
export async function dueTabs(model: RushTopModel): Promise<Set<RushTopTabName>> {
  const due = await Promise.all(offers.map(({ isDue }) => isDue(model)))
  return new Set(offers.filter((_, at) => due[at]).map(({ name }) => name))
}
