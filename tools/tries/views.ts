import { UI } from '../../framework/ui/ui'
import type { UIComponent } from '../../framework/ui/uiComponent'
import { openerPorts } from '../../game/core/openers/openerPorts'
import { OpenModule } from '../../game/core/openers/openModule'

/** Runs in the game's page: brings views within reach that the home's openers don't lead to, and closes all. */

interface View {
  show?: () => unknown
}

const sources = import.meta.glob<Record<string, unknown>>([
  '../../game/features/**/*.ts',
  '!**/*.test.ts',
  '!**/testing.ts',
])
const openers: Record<string, unknown> = OpenModule

/** Opens nothing: the opener is told that there is no such feature. */
async function bundleOf(opener: string): Promise<string> {
  const { findBundle } = openerPorts
  let bundle = ''
  openerPorts.findBundle = (name) => {
    bundle ||= name
    return undefined
  }
  const end = (openers[opener] as () => Promise<void>)()
  openerPorts.findBundle = findBundle
  await end.catch(() => {})
  return bundle
}

/** Other views of the opener's feature get openers of their own, as far as they need not be told what to show. */
export async function addOpeners(opener: string): Promise<string[]> {
  const folder = `../../game/features/${await bundleOf(opener)}/`
  const added: string[] = []
  for (const [file, load] of Object.entries(sources)) {
    if (!file.startsWith(folder)) continue
    for (const [name, view] of Object.entries(await load())) {
      const { show } = view as View
      if (typeof view !== 'function' || !show || show.length || name in openers) continue
      openers[name] = () => show.call(view)
      added.push(name)
    }
  }
  return added
}

let ground: ReadonlySet<UIComponent> = new Set()

/** Whatever is open now stays so. */
export function stayHere(): void {
  ground = new Set(UI.instance._components)
}

export function close(): void {
  for (const view of [...UI.instance._components]) if (!ground.has(view)) UI.remove(view)
}
