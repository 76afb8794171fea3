import { resources } from '../../engine/resource/resourceManager'
import { callLater } from '../../engine/time/frame'
import { is } from '../runtime/is'
import { getOption } from '../runtime/options'
import { getGameVersion, knownGameVersion } from './gameVersion'
import { type LocaleType, normaliseLocale } from './locale'

export interface ResFile {
  file: string
  dir: string
}

/** Takes in a skin file, by address or resource name; the start-up registers the game's. */
export interface ThemeAdapter {
  getTheme(
    source: string,
    onSuccess: (skins: any) => void,
    onError: (error: any) => void,
    receiver: unknown,
  ): void
}

let themeAdapter: ThemeAdapter | null = null

export function registerThemeAdapter(adapter: ThemeAdapter): void {
  themeAdapter = adapter
}

/** Where `loadJS` may fetch scripts from besides the page's own origin. */
export const scriptHosts = new Set<string>()

const remotePaths: string[] = []
let aliases: Map<string, string> | null = null

const inMiniGame = () => is.xyx() || is.baidu()
const withSlash = (path: string) => (path.endsWith('/') ? path : `${path}/`)

/** Versions become parts of file names: anything that could lead elsewhere counts as none. */
function listFile(version: unknown): string {
  return typeof version === 'string' && /^[\w.-]+$/.test(version)
    ? `default.res.${version}.json`
    : currentList
}

const currentList = 'default.res.json'

/** Links live longer than versions: where the one they name is gone, the current one serves. */
async function loadList(file: string, root: string): Promise<void> {
  try {
    await resources.loadConfig(root + file, root)
  } catch (error) {
    if (file === currentList) throw error
    await resources.loadConfig(root + currentList, root)
  }
}

function entryUrl(name: string): string {
  const entry = resources.getEntry(name)
  return entry ? entry.root + entry.url : ''
}

/** The resource lists, and where resources lie on each host. */
export const res = {
  getResFile(): ResFile {
    return { file: listFile(getOption('resVer')), dir: 'resource/' }
  },

  loadRes(): Promise<void> {
    const { file, dir } = res.getResFile()
    const root = res.getCDNURL() + dir
    return loadList(file, root)
  },

  getCDNURL(): string {
    const cdn = (globalThis as { zb_game_cdn?: string }).zb_game_cdn
    return cdn ? withSlash(cdn) : ''
  },

  async getLocateResFile(type: LocaleType): Promise<ResFile | undefined> {
    if (!inMiniGame()) return { file: listFile(getOption(`${type}Ver`)), dir: `resource/locate/${type}/` }
    if (!remotePaths.length) return undefined
    return { file: listFile((await getGameVersion())[`${type}Ver`]), dir: `${type}/` }
  },

  async loadLocateRes(locale: string): Promise<void> {
    const found = await res.getLocateResFile(normaliseLocale(locale))
    if (!found) return
    const root = (inMiniGame() ? remotePaths[0] : res.getCDNURL()) + found.dir
    await loadList(found.file, root)
  },

  async loadRemoteRes(): Promise<void> {
    if (!inMiniGame() || !remotePaths.length) return
    const root = `${remotePaths[0]}resource/`
    await loadList(listFile((await getGameVersion()).resVer), root)
  },

  addRemotePath(path: string): void {
    if (path) remotePaths.push(withSlash(path))
  },

  /** The address that resources are relative to. */
  getRootUrl(): string {
    if (inMiniGame()) return remotePaths[0]
    const base = document.querySelector('base')
    if (base?.getAttribute('href')) return base.href
    const { protocol, host, pathname } = location
    return `${protocol}//${host}${pathname.slice(0, pathname.lastIndexOf('/') + 1)}`
  },

  getRemoteRes(name: string): string {
    return withSlash(res.getRootUrl()) + entryUrl(name)
  },

  getUrl(source: string): string {
    return /^https?:\/\//i.test(source) ? source : entryUrl(source)
  },

  getGameVersion,

  /** Takes in a file of skins; views that wait for one of them get it. */
  loadTheme(source = 'resource/default.thm.json'): Promise<void> {
    return new Promise((resolve, reject) => {
      if (!themeAdapter) throw new Error('No theme adapter is registered')
      // The adapter reports twice, the second time a frame later, when the skins stand ready.
      themeAdapter.getTheme(source, () => callLater(resolve), reject, null)
    })
  },

  /** Loads another resource in the place of the named one. */
  setResAlias(names: Record<string, string> | string, alias?: string): void {
    if (!aliases) {
      const known = new Map<string, string>()
      const load = resources.load
      resources.load = (name, ...rest) => load.call(resources, known.get(name) ?? name, ...rest)
      aliases = known
    }
    const pairs = typeof names === 'string' ? { [names]: alias! } : names
    for (const [name, other] of Object.entries(pairs)) aliases.set(name, other)
  },

  updateVersion(label: { text: string }): void {
    const packed = knownGameVersion()
    const version = is.xyx()
      ? packed?.version || packed?.buildTime
      : String(getOption('clientVer') || getOption('codeVer') || '').split(',')[0]
    label.text = version ? `V.${version}` : ''
  },

  loadJS,
}

/** Runs a script from the page's own origin or a host on the list; with a digest only exactly that script. */
export function loadJS(address: string, integrity = ''): Promise<void> {
  return new Promise((resolve, reject) => {
    const url = new URL(address, document.baseURI)
    const trusted = url.protocol === 'https:' && scriptHosts.has(url.host)
    if (url.origin !== location.origin && !trusted)
      throw new Error(`Scripts from ${url.host} are not allowed`)
    const script = document.createElement('script')
    script.onload = () => resolve()
    script.onerror = reject
    script.crossOrigin = 'anonymous'
    script.integrity = integrity
    script.src = url.href
    document.head.append(script)
  })
}
