/*
 * Looks up, by an item's number, the path in the player's record where its amount is kept.
 */
import { PropId } from './propIds'
import type { RecordPath } from './userRecord'

/** Amounts that do not lie in the bag, and where the player's record has them. */
const fields = new Map<number, RecordPath>([
  [PropId.sc, 'sc'],
  [PropId.gc, 'gc'],
  [PropId.exp, 'exp'],
  [PropId.anc, 'anc'],
  [PropId.shaLuZhi, 'kill'],
  [PropId.tili, 'phyInfo.phy'],
  [PropId.bc, 'bc'],
  [PropId.tourPoint, 'tourPoint.point'],
  [PropId.guildContri, 'guildContri'],
  [PropId.neili, 'nl'],
  [PropId.jibuScore, 'bountyScore'],
  [PropId.btc, 'btc'],
  [PropId.jinlanbi, 'guildContri'],
  [PropId.respect, 'respect'],
  [PropId.rlc, 'smeltCurrency'],
  [PropId.fateCoin, 'hc'],
  [PropId.talentExp, 'talentExp'],
  [PropId.juexueLvUp, 'csc'],
  [PropId.invitePoint, 'invitePoint.point'],
])

/**
 * Undefined means that the table has no field for the item. Paths are not unique: `guildContri`
 * and `jinlanbi` both lead to 'guildContri', so a path cannot be turned back into one item.
 */
export function currencyField(itemId: number): RecordPath | undefined {
  return fields.get(itemId)
}
