/*
 * Compares the names of loaded pictures with what the stage shows and which skeletons run, and
 * frees the rest through `resources` or `DBMovie`. Passes come from a timer that is armed anew
 * each time, and from the mini-game host's memory warning, which also raises a flag that is never
 * lowered again. `collectSheets` is the narrower way in: it looks at sheets alone and is used
 * shortly after windows have given up their resources. Nothing runs by itself until
 * `installTextureCollector` has been called.
 */
import { resources } from '../../../engine/resource/resourceManager'
import { getCache } from '../../../framework/data/cache'
import { DBMovie } from '../../../framework/movie/dbMovie'
import { Movie } from '../../../framework/movie/movie'
import { skeletons } from '../../../framework/movie/skeletons'
import { isDeveloper } from '../../../framework/runtime/build'
import { display } from '../../../framework/runtime/display'
import type { Disposable } from '../../../framework/runtime/disposable'
import { is } from '../../../framework/runtime/is'
import { getOption } from '../../../framework/runtime/options'
import { setTimeout } from '../../../framework/runtime/timers'
import { getUserField } from '../../core/player/userField'
import { isKeptSkeleton, keptBoth, keptPictures, pooledSkeletons } from './keptPictures'
import { loadedMap, type Page, pages, trackPictures } from './loadedPictures'
import { reviveLostPictures } from './lostPictures'
import { namesShown } from './shownPictures'

const passEvery = 120_000
/** Whoever loads a picture needs a moment to show it. */
const youngest = 1000
const texture = '_tex_png'

let nextPass: Disposable | null = null
let isShort = false

/** The host has warned: nothing may stay for the sake of speed. */
export const isMemoryShort = (): boolean => isShort

/** The members of a mini-game runtime that have to do with memory. */
interface MemoryHost {
  onMemoryWarning?(listener: () => void): void
  triggerGC?(): void
}

const memoryHost = (): MemoryHost | undefined =>
  is.wx() ? (globalThis as { wx?: MemoryHost }).wx : undefined

/** From here on pictures, fonts and movies that nothing shows are freed every two minutes. */
export function installTextureCollector(): void {
  trackPictures(reviveLostPictures)
  const { create } = Movie
  // Wraps the original `create` to note which skeletons are pooled. The suffix is cut, so
  // 'hero_ske_json' is noted as 'hero', the same form that `runPass` cuts out of 'hero_tex_png'.
  Movie.create = (name, pooled) => {
    if (pooled) pooledSkeletons.add(name.replace('_ske_json', ''))
    return create(name, pooled)
  }
  armNextPass()
  // Exposes the bare pass: it neither moves the timer nor asks the host to collect.
  if (isDeveloper() && getOption('gameGC')) Object.assign(globalThis, { gameGC: runPass })
  memoryHost()?.onMemoryWarning?.(() => {
    console.log('小游戏内存警告!!!')
    // Raised before the pass, and for good: from now on `releaseFeatureRes` frees at once instead
    // of letting resources rest.
    isShort = true
    collectTextures()
  })
}

function armNextPass(): void {
  // A warning may come between two passes. Dropping the pending timer keeps a single one alive,
  // and the next pass is then a full two minutes away.
  nextPass?.dispose()
  nextPass = setTimeout(collectTextures, null, passEvery)
}

/** Frees at once whatever nothing shows. */
export function collectTextures(): void {
  console.log('执行一次gc')
  // Armed first, so that a pass that fails is not the last one.
  armNextPass()
  runPass()
  const host = memoryHost()
  if (!host?.triggerGC) return
  console.log('调用小游戏GC')
  host.triggerGC()
}

/** Frees sheets alone, whatever their age. */
export function collectSheets(): void {
  const shown = namesShown(display.stage)
  for (const name of Object.keys(loadedMap)) {
    const page = pages.get(name)
    if (isKept(name) || page?.type !== 'sheet') continue
    // One frame in view keeps the whole sheet, because a sheet can only be destroyed as a whole.
    const frame = page.names.find((each) => shown.has(each))
    if (!frame) releaseSheet(page)
    else if (isAsked('testSheet')) console.log(`${name}图集还有被引用${frame}`)
  }
}

function runPass(): void {
  const exempt = getOption('gcExempt')
  // Both sides become strings, so an id of 42 matches an option of '42'.
  if (exempt && String(getCache('game_user_id')) === String(exempt)) {
    console.log('测试忽略释放')
    return
  }
  const time = Date.now()
  const shown = namesShown(display.stage)
  const running = skeletons.clock.runningNames()
  const movies: string[] = []
  for (const name of Object.keys(loadedMap)) {
    if (isKept(name)) continue
    // `loadedMap` holds the time of loading: a picture loaded at 5000 is passed over at 5900 and
    // may go from 6000 on. It waits for a later pass.
    if (time - loadedMap[name] < youngest) console.log(`${name}加载完成不到1000ms，无视`)
    else if (name.includes(texture)) movies.push(name.slice(0, name.indexOf(texture)))
    else if (!keptPictures.has(name)) releaseUnlessShown(name, shown, running)
  }
  // Movies come after the loop over the pictures, by skeleton name. A running skeleton stays even
  // if its name is not among those shown.
  const isMale = getUserField('sex') === 1
  for (const movie of movies) {
    if (running[movie] || isKeptSkeleton(movie, isMale)) continue
    console.log(`释放龙骨:${movie}`)
    DBMovie.disposeMovie(movie)
  }
}

/**
 * The fragments of `keptBoth` match anywhere in a name, so a short one spares many pictures.
 */
function isKept(name: string): boolean {
  if (name.includes('fightFont_gather')) console.log('战斗字体合图，不释放')
  else return keptBoth.some((fragment) => name.includes(fragment))
  return true
}

function releaseUnlessShown(name: string, shown: Set<string>, running: Record<string, number>): void {
  const page = pages.get(name)
  if (page?.type === 'sheet') {
    // Frames are looked up by their own names; the name of the sheet's picture does not count
    // here.
    const frames = page.names.filter((each) => shown.has(each))
    if (!frames.length) releaseSheet(page)
    else if (isAsked('debugTexture'))
      for (const frame of frames) console.log(`${name}图集,这个资源还有引用:${frame}`)
  } else if (shown.has(name)) return
  else if (page?.type === 'font') {
    console.log(`销毁字体:${page.owner}`)
    resources.destroy(page.owner)
  } else if (page) {
    // Movies draw from packed pictures too, and nothing on the stage bears their names.
    const isMale = getUserField('sex') === 1
    // A part such as 'hero_tex_png' is also in use while the skeleton 'hero' runs or is kept. A
    // part without that fragment comes out of `replace` unchanged, so only being shown or kept
    // counts for it.
    const inUse = (part: string) => {
      if (shown.has(part) || keptPictures.has(part)) return true
      const movie = part.replace(texture, '')
      return movie !== part && (!!running[movie] || isKeptSkeleton(movie, isMale))
    }
    if (!page.names.some(inUse)) releaseSheet(page)
  } else {
    console.log(`销毁散图:${name}`)
    resources.destroy(name)
  }
}

const isAsked = (option: string) => String(getOption(option)) === '1'

/**
 * What gets destroyed is the owner of the page, not the picture that the page is listed under.
 */
function releaseSheet({ owner }: Page): void {
  console.log(`删除图集:${owner}`)
  resources.destroy(owner)
}
