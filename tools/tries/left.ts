import { Texture } from '../../engine/display/texture'
import { currentScreen } from '../../engine/render/screen'
import { tickNames } from '../../engine/time/frame'
import { pendingTimers } from '../../engine/time/timers'
import { activeTweenCount } from '../../engine/time/tween'
import { cache } from '../../framework/data/cache'
import { skeletons } from '../../framework/movie/skeletons'
import { type Boardcast, bus } from '../../framework/runtime/events'
import { UI } from '../../framework/ui/ui'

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

/** Runs in the game's page: all that views could leave behind there. */
export function left(): Left {
  const { renderer } = currentScreen() as unknown as { renderer: { texture: { managedTextures: unknown[] } } }
  // Those that are gone leave their places empty for a while.
  const { managedTextures } = renderer.texture
  return {
    ...named('listeners of', heard(bus.lists)),
    ...named('listeners of the block', heard(cache._updateBoardcast.lists)),
    ...tally(pendingTimers().map(({ fn }) => `timers "${fn.name}"`)),
    ...tally(tickNames().map((name) => `ticks "${name}"`)),
    ...named('movies', Object.entries(skeletons.clock.runningNames())),
    'listeners of all views': UI.instance.listenerCount,
    tweens: activeTweenCount(),
    textures: Texture.liveCount,
    'textures on the graphics card': managedTextures.filter(Boolean).length,
    views: UI.instance._components.length,
  }
}
