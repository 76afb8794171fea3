const STONES = [1, 2, 3, 5, 10, 20]

/** What a piece of equipment leaves in the furnace: coins of the smelters and strengthening stones. */
export function smeltYield(tier: number, grade: number): { coins: number; stones: number } {
  return { coins: (1 + tier) * (1 + grade), stones: STONES[grade - 1]! * tier }
}
