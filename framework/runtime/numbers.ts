/**
 * Counts through whole numbers, parses text, draws random numbers and collects regex matches.
 * Counting accepts one bound or two and calls a visitor for each number; countToArray passes a
 * visitor that appends to a list.
 */
type Visit = (n: number) => void

/** Whole numbers from start towards end, end excluded, in either direction. */
function count(start: number, end: number, visit: Visit): void
function count(end: number, visit: Visit): void
function count(a: number, b: number | Visit, c?: Visit): void {
  const [start, end, visit] = typeof b === 'function' ? [0, a, b] : [a, b, c!]
  // Equal bounds visit nothing; count(3, 0) goes down through 3, 2, 1.
  if (start <= end) for (let n = start; n < end; n++) visit(n)
  else for (let n = start; n > end; n--) visit(n)
}

export const numbers = {
  count,

  countToArray(start: number, end?: number): number[] {
    const list: number[] = []
    const add = (n: number) => list.push(n)
    if (end === undefined) count(start, add)
    else count(start, end, add)
    return list
  },

  parseNumber(text: string, def = 0): number {
    const value = Number.parseInt(text, 10)
    return Number.isNaN(value) ? def : value
  },

  /** Both ends included. */
  getRandomInt(min: number, max: number): number {
    // The + 1 makes max reachable: for 1 to 3 the floor gives 0, 1 or 2 before min is added.
    return Math.floor(Math.random() * (max - min + 1)) + min
  },

  getRandomArbitrary(min: number, max: number): number {
    return Math.random() * (max - min) + min
  },
}

export const regex = {
  findAll(pattern: RegExp, text: string): string[] {
    // Without the g flag, match would return one match with its groups instead of all matches.
    if (!pattern.global) throw new Error('not global regex')
    return text.match(pattern) ?? []
  },
}
