/** Appends the elements of the other lists to the first. */
export function pushAll<T>(list: T[], ...lists: readonly T[][]): T[] {
  for (const each of lists) for (const element of each) list.push(element)
  return list
}

/** In place. The last place never is the one that an element is swapped with. */
export function shuffle<T>(list: T[]): T[] {
  for (let i = 0; i < list.length; i++) {
    const other = Math.floor(Math.random() * (list.length - 1))
    ;[list[i], list[other]] = [list[other], list[i]]
  }
  return list
}

export function randomItem<T>(list: readonly T[]): T {
  return list[Math.floor(Math.random() * list.length)]
}

/** The upper end comes first and is never reached. */
export function randomInt(max: number, min: number): number {
  return Math.floor(Math.random() * (max - min) + min)
}
