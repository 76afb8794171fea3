const ids = new WeakMap<object, number>()
let next = 1

/** The same number for the same class or object for the whole run; a subclass has one of its own. */
export function getTypeId(value: object): number {
  let id = ids.get(value)
  if (!id) ids.set(value, (id = next++))
  return id
}
