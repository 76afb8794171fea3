import { Atlas } from '../../engine/display/atlas'
import { Texture } from '../../engine/display/texture'
import { forgetLeftovers } from '../../engine/render/leftovers'
import { currentScreen } from '../../engine/render/screen'
import { resources } from '../../engine/resource/resourceManager'
import { dropIdlePictures } from '../../engine/text/textPicture'
import { tickNames } from '../../engine/time/frame'
import { pendingTimers } from '../../engine/time/timers'
import { activeTweenCount } from '../../engine/time/tween'
import { cache } from '../../framework/data/cache'
import { skeletons } from '../../framework/movie/skeletons'
import { display } from '../../framework/runtime/display'
import { type Boardcast, bus } from '../../framework/runtime/events'
import { UI } from '../../framework/ui/ui'
import type { UIComponent } from '../../framework/ui/uiComponent'
import { UIEvent } from '../../framework/ui/uiEvent'

/** How often each thing is there. */
export type Left = Record<string, number>

function tally(names: string[]): Left {
  const counts: Left = {}
  for (const name of names) counts[name] = (counts[name] ?? 0) + 1
  return counts
}

const named = (what: string, counts: Iterable<[name: string, count: number]>): Left =>
  Object.fromEntries([...counts].map(([name, count]) => [`${what} ${name}`, count]))

const heard = (lists: Boardcast['lists']) =>
  [...lists].map(([name, { items }]): [string, number] => [name, items.length])

interface Renderer {
  texture: { managedTextures: ({ resource?: unknown } | null)[] }
  gc: { maxUnusedTime: number; run(): void }
}

const isDrawn = (texture: { resource?: unknown } | null) => texture?.resource instanceof HTMLCanvasElement
const renderer = () => (currentScreen() as unknown as { renderer: Renderer }).renderer

/** Views that have been open, as long as anything holds them. */
const opened = new Set<WeakRef<UIComponent>>()
const known = new WeakSet<UIComponent>()

/** From now on it is known which views stay in memory after they have closed. */
export function follow(): void {
  UI.instance.addEventListener(UIEvent.ADD, ({ component: view }: UIEvent) => {
    if (!known.has(view!)) opened.add(new WeakRef(view!))
    known.add(view!)
  })
}

/** The renderer keeps what was drawn for a minute more, and texts may come back: more of them with each player's words. */
export function forgetDrawn(): void {
  dropIdlePictures()
  const { gc } = renderer()
  const { maxUnusedTime } = gc
  gc.maxUnusedTime = 1
  gc.run()
  gc.maxUnusedTime = maxUnusedTime
  forgetLeftovers(display.stage.node)
}

/** Pictures that were loaded stay a while for whoever shows them next: there is one of each. */
function loadedPictures(): number {
  const { contents } = resources as unknown as { contents: Map<string, unknown> }
  return [...contents.keys()].filter((name) => /png|jpg/.test(name)).length
}

function held(): string[] {
  const names: string[] = []
  for (const each of opened) {
    const view = each.deref()
    if (!view) opened.delete(each)
    else if (!UI.instance._components.includes(view)) names.push(`closed ${view.constructor.name} in memory`)
  }
  return names
}

/** Those without a name are told by their first words. */
const nameOf = (fn: { name: string }) => fn.name || `${fn}`.replace(/\s+/g, ' ').slice(0, 60)

/** Runs in the game's page: all that views could leave behind there. */
export function left(): Left {
  // Those that are gone leave their places empty for a while. What it draws masks and filters in, the renderer keeps.
  const { managedTextures } = renderer().texture
  return {
    ...named('listeners of', heard(bus.lists)),
    ...named('listeners of the block', heard(cache._updateBoardcast.lists)),
    ...tally(held()),
    ...tally(pendingTimers().map(({ fn }) => `timers "${nameOf(fn)}"`)),
    ...tally(tickNames().map((name) => `ticks "${name}"`)),
    ...named('movies', Object.entries(skeletons.clock.runningNames())),
    'listeners of all views': UI.instance.listenerCount,
    tweens: activeTweenCount(),
    // Pages of small drawings come and go: one text of the login keeps the page on which it found room.
    'drawn textures': Texture.liveCount - loadedPictures() - Atlas.pageCount,
    'drawn textures on the graphics card': managedTextures.filter(isDrawn).length,
    views: UI.instance._components.length,
  }
}
