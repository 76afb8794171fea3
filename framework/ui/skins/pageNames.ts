import { isSafeName } from '../../runtime/objects'

/** Namespaces and classes that were put on the page here, and which may be replaced here again. */
const own = new WeakSet<object>()

/**
 * Late bundles and the console find skins on the page under their full names. Whatever else has such a name there
 * stays; the client itself never looks skins up on the page.
 */
export function mirrorOnPage(fullName: string, value: object): void {
  const path = fullName.split('.')
  if (!path.every((name) => name && isSafeName(name))) return
  const last = path.pop()!
  let scope: any = globalThis
  for (const name of path) {
    if (!(name in scope)) own.add((scope[name] = {}))
    scope = scope[name]
    if (!own.has(scope)) return
  }
  if (last in scope && !own.has(scope[last])) return
  own.add(value)
  scope[last] = value
}
