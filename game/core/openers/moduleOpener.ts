import { resources } from '../../../engine/resource/resourceManager'
import { cache } from '../../../framework/data/cache'
import { getLocale } from '../../../framework/data/locale'
import { cachedRequest } from '../net/requests'
import { whileInSession } from '../session/onSessionEnd'
import { isOver } from '../time/gameDay'
import { serverNow } from '../time/serverClock'
import type { ModuleOpenOptions, PreRequest } from '../types/moduleOpenOptions'
import { loadPictures } from '../util/loadPictures'
import { loadLocaleTheme } from '../util/localeTheme'
import { whileLoading } from './loading'

/** Features that have opened once; only their data is fetched anew, so nobody has to be told to wait. */
const opened = new Set<string>()

/**
 * Brings a feature's code together with all that its first view needs, everything at the same time. Fails with the first
 * part that does; telling the player is up to the caller.
 */
export async function ModuleOpener<T>(options: ModuleOpenOptions<T>): Promise<T> {
  const { name, noRecord, resGroup } = options
  // Pictures that nobody has looked at for a while have made room for others.
  const isComplete = names(resGroup).every((group) => resources.groupLoaded(group))
  const isQuick = opened.has(name) && !noRecord && isComplete
  const parts = loadParts(options)
  const module = await (isQuick ? whileInSession(parts) : whileLoading(parts, 100))
  if (!noRecord) opened.add(name)
  return module
}

async function loadParts<T>(options: ModuleOpenOptions<T>): Promise<T> {
  const { source, locale, getInfo = [], resGroup, theme } = options
  const [module] = await Promise.all([
    source(),
    ...localeFiles(locale).map((file) => getLocale().init(file)),
    ...[getInfo].flat().map(haveBlock),
    ...names(resGroup).map(loadPictures),
    theme && loadLocaleTheme(`theme_${theme}_json`),
  ])
  return module
}

const names = (list = '') => list.split('&').filter(Boolean)

/** Parts of a feature's texts are numbered, "bag_1", but lie in one file. */
function localeFiles(list?: string): string[] {
  return [...new Set(names(list).map((name) => name.replace(/_\d/, '')))]
}

/** When the blocks of routes with a time limit are old, in server seconds. */
const expiries = new Map<string, number>()

async function haveBlock({ route, cache: key, invalid, p }: PreRequest): Promise<void> {
  if (typeof invalid !== 'number' || !invalid) {
    await cachedRequest(route, key, typeof invalid === 'function' ? invalid : null, p)
    return
  }
  const before = cache.get(key)
  const expiry = expiries.get(route)
  const block = await cachedRequest(route, key, () => expiry !== undefined && isOver(expiry), p)
  // A block that was there already must not stay young for as long as its view is opened often.
  if (block !== before || expiry === undefined) expiries.set(route, serverNow() + invalid)
}
