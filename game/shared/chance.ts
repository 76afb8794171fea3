export type Random = () => number

export const oneOf = <T>(list: readonly T[], random: Random): T => list[Math.floor(random() * list.length)]!

/** The same of a list that may have nothing in it. */
export const anyOf = <T>(list: readonly T[], random: Random): T | undefined => oneOf(list, random)

/** A whole number from one to the other, each as likely. */
export const between = (least: number, most: number, random: Random = Math.random): number =>
  least + Math.floor(random() * (most - least + 1))

/** The place of one of these, each as likely as its weight. */
export function weighted(weights: readonly number[], random: Random): number {
  let roll = random() * weights.reduce((sum, weight) => sum + weight, 0)
  const at = weights.findIndex((weight) => (roll -= weight) < 0)
  return Math.max(0, at)
}
