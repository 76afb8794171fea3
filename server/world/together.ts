/** What several features keep of one record. Two that name a field alike would undo each other's work. */
export function together<T extends object>(parts: readonly T[]): T {
  const all = {} as T
  for (const part of parts) {
    const taken = Object.keys(part).find((field) => Object.hasOwn(all, field))
    if (taken) throw new Error(`Two features keep ${taken}`)
    Object.assign(all, part)
  }
  return all
}
