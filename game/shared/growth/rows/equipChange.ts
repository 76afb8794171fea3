import { smeltYield } from '../smelting'
import { equip, equipKind } from './equip'

const SMELT_COIN = 186
const BEST_GRADES = 5

/** Only the best grades are exchanged for the same of another position, for twice what the furnace would give. */
export const equipChange: Record<string, { cost: string }> = Object.fromEntries(
  Object.keys(equip).flatMap((id) => {
    const { tier, grade } = equipKind(Number(id))
    const cost = `${SMELT_COIN}~${2 * smeltYield(tier, grade).coins}`
    return grade < BEST_GRADES ? [] : [[id, { cost }]]
  }),
)
