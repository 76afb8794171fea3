/*
 * Lights badges when the player can raise an art, its mastery or talents, advance an ultimate or
 * use a manual. The models answer for arts and mastery; the other rows compare what the player
 * holds with a price from a parameter or table. Rows with `counts` also name the items whose
 * number matters, and these have to match what their `test` reads.
 */
import { singleton } from '../../../../framework/runtime/singleton'
import { PropModel } from '../../../core/items/propModel'
import { getGameSetValue } from '../../../core/player/gameSet'
import { getUserField } from '../../../core/player/userField'
import { paramText } from '../../../core/util/param'
import { JueXueRules, type UltimateKind } from '../../../models/newWuxue/jueXueRules'
import { MijiModel } from '../../../models/newWuxue/mijiModel'
import { NewWuxueModel } from '../../../models/newWuxue/newWuxueModel'
import { WuxueMasterModel } from '../../../models/newWuxue/wuxueMasterModel'
import { FunKey } from '../../../shared/funKey'
import { parsePrizes } from '../../../shared/prizes'
import { PropId } from '../../../shared/propIds'
import type { RedRow } from '../redRow'

/** Martial arts, their mastery and talents, ultimates and secret manuals that can come further. */

const feature = 'newWuxue'

/**
 * Shared by levels and mastery, so both are looked at again on the same news.
 */
const cardEvents = [
  'user_lv_change',
  'user_group_change',
  'card_num_change',
  'wuxue_property_change',
] as const

export const WuxueLvRed: RedRow = {
  feature,
  hears: cardEvents,
  later: true,
  test: () => NewWuxueModel.canLvUp(),
}

export const WuxueMasterRed: RedRow = {
  feature,
  hears: cardEvents,
  later: true,
  test: () => singleton(WuxueMasterModel).canLvUp(),
}

/** How much of it a parameter asks for, which holds an exchange: so many of this for one of that. */
function priceIn(name: string): number {
  // Without a readable prize the price is infinite, so no amount reaches it and the badge stays
  // dark.
  return parsePrizes(paramText(name))[0]?.num ?? Number.POSITIVE_INFINITY
}

export const WuxueTalentRed: RedRow = {
  feature,
  // Fights and equipment bring points long before anybody can place them.
  fun: FunKey.jingmai,
  hears: ['user_lv_change', 'wuxue_property_change'],
  // A function, because the talents' items depend on the list of arts at the time it is called,
  // not when this module loads.
  counts: () => [PropId.talentExp, ...NewWuxueModel.getList().flatMap((art) => art.talentProps())],
  later: true,
  // Either is enough: a talent that can be raised now, or enough `talentExp` for one exchange.
  test: () =>
    NewWuxueModel.canTalentUp() || PropModel.getNum(PropId.talentExp) >= priceIn('talentExpConvert'),
}

export const JuexueExpRed: RedRow = {
  feature,
  fun: FunKey.juexue,
  hears: ['user_cardSkillExp_change'],
  later: true,
  test: () => getUserField('cardSkillExp') >= priceIn('uniqueSkillExp'),
}

/**
 * Level 10 can still advance to 11; at 11 there is no next step to look up.
 */
const TOP_LEVEL = 11
/** In the player's settings: this ultimate is to be advanced. */
const WANTED = 1

export const JuexueRule: RedRow = {
  feature,
  fun: FunKey.juexue,
  needs: 'group',
  hears: ['wuxue_property_change', 'group_pos_change', 'wuxue_juexue_select_tip'],
  counts: [PropId.juexueLvUp],
  later: true,
  test: () => (['atk', 'def'] as const).some(canBreakThrough),
}

/**
 * The place in the group has to keep up with the level: level 0 or 1 needs `pos` 1, level 3 needs
 * 3. From level 3 the cost is that of level 4.
 */
function canBreakThrough(kind: UltimateKind): boolean {
  const { cardSkill, pos, group } = getUserField()
  const level = cardSkill?.[kind] ?? 0
  // A player who never touched the setting counts as wanting it. The check of the level also keeps
  // `conf` from being asked for level 12.
  if (getGameSetValue(`${kind}JuexueRed`, WANTED) !== WANTED || level >= TOP_LEVEL) return false
  if (pos <= Math.max(0, level - 1)) return false
  const { cost } = singleton(JueXueRules).conf(group, level + 1, false, kind)
  // The first entry of the cost is what counts; an empty cost leaves the badge dark.
  const [price] = parsePrizes(cost)
  return !!price && PropModel.hasEnough(PropId.juexueLvUp, price.num)
}

/** Sold in no way and shown nowhere. */
const HIDDEN = 3

export const MijiRed: RedRow = {
  feature,
  fun: FunKey.zhaoshi,
  hears: ['cardEsoterica.getList'],
  counts: () => MijiModel.getConfList().map(({ propId }) => propId),
  later: true,
  // One manual in the bag is enough, if it is not hidden and its entry has no `p` yet. `show` goes
  // through `Number`, so a text "3" hides as well.
  test: () =>
    MijiModel.getConfList().some(
      ({ propId, show }) =>
        Number(show) !== HIDDEN && !MijiModel.get(propId)?.p && PropModel.getNum(propId) > 0,
    ),
}
