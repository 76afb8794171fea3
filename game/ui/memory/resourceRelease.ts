import { resources } from '../../../engine/resource/resourceManager'
import { DBMovie } from '../../../framework/movie/dbMovie'
import { skeletons } from '../../../framework/movie/skeletons'
import { display } from '../../../framework/runtime/display'
import type { Disposable } from '../../../framework/runtime/disposable'
import { on } from '../../../framework/runtime/events'
import { functions } from '../../../framework/runtime/functions'
import { setInterval, setTimeout } from '../../../framework/runtime/timers'
import { featureResources } from './featureResources'
import { type Page, pages } from './loadedPictures'
import { namesShown } from './shownPictures'
import { collectSheets, isMemoryShort } from './textureCollector'

const skeletonEnd = '_ske_json'

/** Views free what they showed when they exit. */
export function isReleaseEnabled(): boolean {
  return true
}

const users = new Map<string, number>()

/** Counts the open users of a group or feature. */
export function markResGroupUse(key: string, add = true): void {
  const count = users.get(key) ?? 0
  users.set(key, add ? count + 1 : Math.max(0, count - 1))
}

export function isResGroupFree(key: string): boolean {
  return !users.get(key)
}

const holders = new Map<string, number>()

export function retainRes(name: string): void {
  holders.set(name, (holders.get(name) ?? 0) + 1)
}

/** Frees a resource with its last holder. One that was never held is left alone. */
export function releaseRes(name: string): void {
  const count = holders.get(name)
  if (count === undefined) return
  const left = Math.max(0, count - 1)
  holders.set(name, left)
  if (left) return
  if (name.endsWith(skeletonEnd)) releaseFeatureRes('', [], [name])
  else releaseFeatureRes('', [name])
}

interface IdleGroup {
  leftAt: number
  movies: string[]
}

const patience = 60
const idleGroups = new Map<string, IdleGroup>()
let seconds = 0
const startTicker = functions.once(() => {
  setInterval(tick, null, 1000)
  // The opener of the sects' map tells that the player goes there again.
  on('enter_groupMap', () => idleGroups.delete('groupMap'))
})

/** Frees a group of resources a minute after its view was left; `cancel` when the view is entered again. */
export function scheduleIdleRelease(group: string, movies: string[] = [], cancel = false): void {
  if (cancel) {
    idleGroups.delete(group)
    return
  }
  idleGroups.set(group, { leftAt: seconds, movies })
  startTicker()
}

function tick(): void {
  seconds++
  const rested = [...resting].filter(([, since]) => seconds - since >= rest)
  if (rested.length) free(rested.map(([name]) => name))
  for (const [group, { leftAt, movies }] of idleGroups) {
    if (seconds - leftAt < patience) continue
    console.log(`60秒没再进来，清掉这个资源组:${group}`)
    idleGroups.delete(group)
    resources.destroy(group)
    free(movies.map(skeletonOf))
  }
}

/** So many seconds what a window showed stays after it: players look into the same ones again and again. */
const rest = 45
/** Since when; movies by the names of their skeletons. */
const resting = new Map<string, number>()
let collection: Disposable | null = null

/** Frees what belongs to a feature, unless it is wanted again before its rest is over. */
export function releaseFeatureRes(feature?: string, images: string[] = [], movies: string[] = []): void {
  const own = feature ? (featureResources[feature] ?? { groups: [feature] }) : {}
  const skeletonNames = [...(own.movies ?? []), ...movies].map(skeletonOf)
  const names = [...(own.groups ?? []), ...(own.images ?? []), ...images, ...skeletonNames]
  for (const name of names) resting.set(name, seconds)
  if (isMemoryShort()) free(names)
  else startTicker()
}

const skeletonOf = (movie: string) => movie.split(skeletonEnd)[0] + skeletonEnd

/** The sheets that nothing shows any more go with the last one: most belong to several windows. */
function free(names: string[]): void {
  const shown = namesShown(display.stage)
  const running = skeletons.clock.runningNames()
  for (const name of names) {
    resting.delete(name)
    if (users.get(name) || holders.get(name)) continue
    if (name.endsWith(skeletonEnd)) {
      const movie = name.slice(0, -skeletonEnd.length)
      if (!running[movie]) DBMovie.disposeMovie(movie)
    } else if (!isShown(name, shown)) resources.destroy(name)
  }
  if (resting.size && !isMemoryShort()) return
  collection?.dispose()
  collection = setTimeout(collectSheets, null, 100)
}

/** Resources, and all that belongs to those of them that are groups. */
const withMembers = (names: string[]) =>
  new Set(names.flatMap((name) => [name, ...resources.groupKeys(name)]))

/** The resource, or anything of the group, is on the stage, be it by a frame. */
function isShown(name: string, shown: Set<string>): boolean {
  const keys = withMembers([name])
  const isPart = ([picture, { owner, names }]: [string, Page]) =>
    keys.has(owner) && (shown.has(picture) || names.some((frame) => shown.has(frame)))
  return [...keys].some((key) => shown.has(key)) || [...pages].some(isPart)
}
