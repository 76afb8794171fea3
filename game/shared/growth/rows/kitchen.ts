import { byId } from './table'

/** From this level on players cook. */
export const KITCHEN_LEVEL = 37

/** Dishes of private banquets, and what a table costs: things, or else ingots. */
export const cookPrivateBanquet = byId(
  [
    { food: 7201, establishBanquetCost: '941~1', establishBanquetGold: 20 },
    { food: 7202, establishBanquetCost: '941~1', establishBanquetGold: 20 },
    { food: 7203, establishBanquetCost: '941~1', establishBanquetGold: 30 },
    { food: 7204, establishBanquetCost: '941~2', establishBanquetGold: 40 },
    { food: 7205, establishBanquetCost: '941~2', establishBanquetGold: 60 },
  ].map((row, at) => ({ id: at + 1, ...row })),
)

/** Places to cook at, and what the next one costs in ingots. */
export const cookPositionCost = byId([0, 100, 200, 400, 800].map((cost, at) => ({ id: at + 1, cost })))
