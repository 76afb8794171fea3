import { DisplayContainer } from '../../engine/display/displayContainer'
import type { DisplayObject } from '../../engine/display/displayObject'
import { TabBar } from '../../engine/ui/lists'
import { UI } from '../../framework/ui/ui'
import type { UIComponent } from '../../framework/ui/uiComponent'
import { RequestWaitView } from '../../game/boot/entry/requestWaitView'
import { openerPorts } from '../../game/core/openers/openerPorts'
import { OpenModule } from '../../game/core/openers/openModule'
import { boxes } from './boxes'
import { shown, ways } from './shown'

/** Runs in the game's page: brings views within reach that the home's openers don't lead to, and closes all. */

interface View {
  show?: () => unknown
}

const PATIENCE = 20_000
const REST = 300

const sources = import.meta.glob<Record<string, unknown>>([
  '../../game/features/**/*.ts',
  '!**/*.test.ts',
  '!**/testing.ts',
])
const openers: Record<string, unknown> = OpenModule

export function addWays(): string[] {
  Object.assign(openers, ways, boxes)
  return Object.keys({ ...ways, ...boxes })
}

/** Opens nothing: the opener is told that there is no such feature. */
async function bundleOf(opener: string): Promise<string> {
  const { findBundle } = openerPorts
  let bundle = ''
  openerPorts.findBundle = (name) => {
    bundle ||= name
    return undefined
  }
  const end = (async () => (openers[opener] as () => unknown)())()
  openerPorts.findBundle = findBundle
  await end.catch(() => {})
  return bundle
}

/** Other views of the opener's feature get openers of their own, as far as it is known what they could show. */
export async function addOpeners(opener: string): Promise<string[]> {
  if (opener in boxes) return []
  const folder = `../../game/features/${await bundleOf(opener)}/`
  const added: string[] = []
  for (const [file, load] of Object.entries(sources)) {
    if (!file.startsWith(folder)) continue
    for (const [name, view] of Object.entries(await load())) {
      const { show } = view as View
      if (typeof view !== 'function' || name in openers) continue
      if (name in shown) openers[name] = shown[name]
      else if (show && !show.length) openers[name] = () => show.call(view)
      else continue
      added.push(name)
    }
  }
  return added
}

/** An opener of the feature that has the view. Names of files may lack the feature's. */
export async function openerOf(view: string): Promise<string | undefined> {
  const fileOf = (source: string) => source.split('/').at(-1)!.slice(0, -3).toLowerCase()
  const [source] = Object.keys(sources)
    .filter((source) => view.toLowerCase().endsWith(fileOf(source)))
    .sort((one, other) => fileOf(other).length - fileOf(one).length)
  const folder = source?.split('/')[4]
  for (const name of Object.keys(openers))
    if (folder && name.startsWith('open') && (await bundleOf(name)) === folder) return name
  return undefined
}

/** As if the player had tapped the next tab. */
function turnPages(to: number): void {
  const turn = (part: DisplayObject) => {
    if (part instanceof TabBar && part.numChildren) part.setSelectedIndex(to % part.numChildren, true)
    if (part instanceof DisplayContainer) part.children.forEach(turn)
  }
  for (const view of UI.instance._components) if (!ground.has(view)) turn(view)
}

/** Most times it is closed as soon as it comes, and opened while it still goes; now and then it comes to rest. */
export async function repeat(name: string, args: unknown[], times: number): Promise<void> {
  const show = openers[name] as (...args: unknown[]) => unknown
  for (let time = 1; time <= times; time++) {
    let timer = 0
    const late = new Promise((_, fail) => {
      timer = window.setTimeout(fail, PATIENCE, new Error('It did not open.'))
    })
    const opening = (async () => show(...args))()
    await Promise.race([opening, late]).finally(() => clearTimeout(timer))
    if (time % 5 === 0) {
      turnPages(time / 5)
      await new Promise((done) => setTimeout(done, REST))
    }
    if (time < times) close()
  }
}

/** A busy machine answers late, and the client would take that for a bad network: after twenty long waits it ends the session. */
export function forgetWaits(): void {
  UI.getUIComponent<RequestWaitView>(RequestWaitView)?.reset()
}

let ground: ReadonlySet<UIComponent> = new Set()

/** Whatever is open now stays so. */
export function stayHere(): void {
  ground = new Set(UI.instance._components)
}

export function close(): void {
  for (const view of [...UI.instance._components]) if (!ground.has(view)) UI.remove(view)
}
