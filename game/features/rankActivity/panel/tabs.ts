import { getUserField } from '../../../core/player/userField'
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

interface Offer extends RushTopTab {
  isThere(model: RushTopModel): boolean
  /** Something waits there for the player. */
  isDue(model: RushTopModel): Dot
}

/** A reward for the server's place waits apart from the player's own. */
const stateOf = ({ state, svState }: RushTopModel) => (svState === RushTopState.awdTime ? svState : state)

/** Whoever belongs to a guild chooses its best member while they compete. */
export const canVote = ({ id, state, vote }: RushTopModel): boolean =>
  state === RushTopState.noReceive && isGuildId(id) && getUserField('guildId') > 0 && vote <= 0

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
]

/** What a competition offers at this moment. */
export const tabsOf = (model: RushTopModel): RushTopTab[] => offers.filter(({ isThere }) => isThere(model))

/** The names of those tabs that have something for the player. */
export async function dueTabs(model: RushTopModel): Promise<Set<RushTopTabName>> {
  const due = await Promise.all(offers.map(({ isDue }) => isDue(model)))
  return new Set(offers.filter((_, at) => due[at]).map(({ name }) => name))
}
