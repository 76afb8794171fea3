/** Diamonds for each further return to life during a stay. */
export const returnPrices = [10, 20, 50].map((cost) => ({ cost }))

/** Courage before a boss, step by step: diamonds, and by how many percent attacks are stronger from then on. */
export const cheer = {
  1: [20, 40, 80].map((cost, at) => ({ cost, atkper: [10, 20, 30][at]! })),
  2: [20, 40, 80].map((cost, at) => ({ cost, atkper: [10, 20, 30][at]! })),
}
