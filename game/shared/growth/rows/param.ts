import { DICE_COST } from '../../dice'
import { RIDE, SWEEP_FROM, SWEEP_PRICE, VISIT_TIME } from '../../events/palace'
import { BONE_SWORD } from './shenbingSkin'

/** Single figures by name. Some hold an item and its count, others two of a kind. */
const values = {
  // What a doubled reward costs to renew, how many it adds, and how many may wait.
  doubleExp: 20,
  doubleExpCost: '140,1',
  doubleExpLimit: 100,
  doubleSkillCoin: 20,
  doubleSkillCoinCost: '140,1',
  doubleSkillCoinLimit: 100,
  doubleKillCoin: 20,
  doubleKillCoinCost: '140,1',
  doubleKillCoinLimit: 100,
  doubleEquipStone: 20,
  doubleEquipStoneCost: '140,1',
  doubleEquipStoneLimit: 100,
  randomPartnerTimes: 5,
  diceCost: DICE_COST,
  // Ingots for a day that was not signed.
  complementSign: 20,
  // So much experience becomes one point, or one book.
  talentExpConvert: '922~500|166~1',
  uniqueSkillExp: '922~5|923~1',
  // Stamina for an advert, and how many bought portions an advert stands for.
  ad: 5,
  adphy: 10,
  pvpFreeNum: 5,
  pvpFreeTime: 1800,
  // A duel beyond the free ones, and one with somebody who was chosen.
  pvpCost: '925~1',
  pvpChallenge: '921~1',
  // The throne between servers: its bonus, the hours in which it counts, seconds to take it.
  crossThreadPosition: 0.2,
  crossThreadPositionRefresh: '10|22',
  crossThreadPositionTime: 5,
  dailyFbBeKillAddCd: 60,
  // After so many hunts without one a treasure is sure.
  bootyDrawGuaranteed: 30,
  bootySeniorDrawGuaranteed: 20,
  shenbingSkinGuideId: BONE_SWORD,
  // A night in the palace and the cart that leads there, in seconds; after how many nights one can be bought, and its price.
  visitCapitalActivityTimes: VISIT_TIME,
  visitCapitalRideCd: RIDE,
  visitCapitalRush: SWEEP_FROM,
  visitCapitalRushCost: SWEEP_PRICE,
}

export const param: Record<string, { value: string }> = Object.fromEntries(
  Object.entries(values).map(([name, value]) => [name, { value: String(value) }]),
)
