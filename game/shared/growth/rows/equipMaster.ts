/*
 * Turns each equipment tier into a step of mastery, which asks for six pieces and the level of
 * that tier.
 */
import { equipTiers } from './equip'
import { masteryBonus } from './table'

export interface EquipMasterRow {
  lv: number
  name: string
  /** How many positions wear what the tier asks, and the player's level. */
  task: [{ desc: string; value: number }, { desc: string; value: number }]
  award: string
  atkPer: number
  defPer: number
  hpPer: number
}

/**
 * Matched to the tiers by position, so a new tier needs a name here or its title begins with
 * "undefined".
 */
const names = ['初学', '入门', '熟手', '巧匠', '名匠', '大匠', '宗匠', '巨匠', '神匠', '天匠']

export const equipMaster: Record<string, EquipMasterRow> = Object.fromEntries(
  equipTiers.map(({ lv, material }, at) => {
    const tier = at + 1
    // Tier 3 awards 175~90|102~60.
    const row: EquipMasterRow = {
      lv: tier,
      name: `${names[at]}之甲`,
      task: [
        { desc: `穿戴六件${material}装备`, value: 6 },
        { desc: '角色等级', value: lv },
      ],
      award: `175~${30 * tier}|102~${20 * tier}`,
      ...masteryBonus(tier),
    }
    return [tier, row]
  }),
)
