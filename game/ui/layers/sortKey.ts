/** Where an object stands in its layer: by the first element, among equals by the next. */
export type SortKey = readonly (number | string)[]

/** A group comes before its own parts, whose keys begin like its own, and numbers come before texts. */
export function compareKeys(a: SortKey, b: SortKey): number {
  const length = Math.min(a.length, b.length)
  for (let i = 0; i < length; i++) {
    const [one, other] = [a[i]!, b[i]!]
    if (one === other) continue
    if (typeof one !== typeof other) return typeof one === 'number' ? -1 : 1
    return one < other ? -1 : 1
  }
  return a.length - b.length
}
