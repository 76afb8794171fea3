/** What players may call themselves later on, and the price in ingots without a card for it. */
export const RENAME_MAX = 6
export const RENAME_COST = 988
