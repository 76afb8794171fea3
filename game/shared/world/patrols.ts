/** Hours of the day in which first disciples look for those who need guidance. */
export const patrols: readonly [from: number, to: number][] = [
  [12, 14],
  [18, 22],
]
