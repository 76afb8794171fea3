type Compare<A, B = A> = (a: A, b: B) => number
type Test<T> = (element: T, index: number) => boolean

export const arrays = {
  /** The element n places before the last. */
  tail<T>(list: readonly T[], n = 0): T {
    return list[list.length - 1 - n]
  },

  equals<T>(a: readonly T[], b: readonly T[], same: (a: T, b: T) => boolean = (x, y) => x === y): boolean {
    return a.length === b.length && a.every((element, i) => same(element, b[i]))
  },

  /** Index of the element that compares 0, else -(where it belongs + 1). */
  binarySearch<T, K>(list: readonly T[], key: K, compare: Compare<T, K>): number {
    let low = 0
    let high = list.length - 1
    while (low <= high) {
      const middle = (low + high) >> 1
      const order = compare(list[middle], key)
      if (order === 0) return middle
      if (order < 0) low = middle + 1
      else high = middle - 1
    }
    return -(low + 1)
  },

  /** On a list whose elements fail the test first and pass it from some place on: that place. */
  findFirst<T>(list: readonly T[], test: (element: T) => boolean): number {
    let low = 0
    let high = list.length
    while (low < high) {
      const middle = (low + high) >> 1
      if (test(list[middle])) high = middle
      else low = middle + 1
    }
    return low
  },

  /** Takes out every element a test accepts, or the first occurrence of an element. */
  remove<T>(list: T[], what: T | Test<T>): boolean {
    const before = list.length
    if (typeof what === 'function') {
      for (let i = before - 1; i >= 0; i--) if ((what as Test<T>)(list[i], i)) list.splice(i, 1)
    } else {
      const at = list.indexOf(what)
      if (at >= 0) list.splice(at, 1)
    }
    return list.length < before
  },

  /** What two lists, both sorted by `compare`, do not share. */
  delta<T>(before: readonly T[], after: readonly T[], compare: Compare<T>): { removed: T[]; added: T[] } {
    const removed: T[] = []
    const added: T[] = []
    let i = 0
    let j = 0
    while (i < before.length && j < after.length) {
      const order = compare(before[i], after[j])
      if (order === 0) {
        i++
        j++
      } else if (order < 0) removed.push(before[i++])
      else added.push(after[j++])
    }
    return { removed: removed.concat(before.slice(i)), added: added.concat(after.slice(j)) }
  },

  top<T>(list: readonly T[], compare: Compare<T>, n: number): T[] {
    return list.toSorted(compare).slice(0, Math.max(0, n))
  },

  coalesce<T>(list: readonly T[]): NonNullable<T>[] {
    return list ? (list.filter(Boolean) as NonNullable<T>[]) : list
  },

  move(list: unknown[], from: number, to: number): void {
    list.splice(to, 0, list.splice(from, 1)[0])
  },

  distinct<T>(list: readonly T[], key?: (element: T) => unknown): T[] {
    return key ? list.filter(arrays.uniqueFilter(key)) : [...new Set(list)]
  },

  /** A test that accepts each key value once. */
  uniqueFilter<T>(key: (element: T) => unknown): (element: T) => boolean {
    const seen = new Set<unknown>()
    return (element) => seen.size < seen.add(key(element)).size
  },

  firstIndex<T>(list: readonly T[], test: Test<T>): number {
    return list.findIndex(test)
  },

  first<T>(list: readonly T[], test: Test<T>, def: T | null = null): T | null {
    const at = list.findIndex(test)
    return at < 0 ? def : list[at]
  },

  flatten<T>(lists: readonly (readonly T[])[]): T[] {
    return lists.flat() as T[]
  },

  range(end: number, start = 0): number[] {
    return Array.from({ length: Math.max(0, end - start) }, (_, i) => start + i)
  },

  fill<T>(n: number, make: () => T, target: T[] = []): T[] {
    for (let i = 0; i < n; i++) target[i] = make()
    return target
  },

  index<T, R = T>(
    list: readonly T[],
    key: (element: T) => string | number,
    merge: (element: T, before?: R) => R = (element) => element as unknown as R,
  ): Record<string, R> {
    const record: Record<string, R> = {}
    for (const element of list) record[key(element)] = merge(element, record[key(element)])
    return record
  },

  /** Appends the element and gives the function that takes it out again. */
  insert<T>(list: T[], element: T): () => void {
    list.push(element)
    return () => {
      const at = list.indexOf(element)
      if (at >= 0) list.splice(at, 1)
    }
  },
}
