/*
 * Finds and loads the skeleton, texture and atlas that make up one skeletal movie. skeletonSource
 * keeps one source per name and picks its kind: names from the resource list load through the
 * resource manager, web addresses through a cache of their own. Callers wait for prepare and then
 * take the parts from getResObject, where a part that did not arrive is undefined.
 */
import type { Texture } from '../../engine/display/texture'
import type { AtlasFile, SkeletonFile } from '../../engine/movie/format'
import { resources } from '../../engine/resource/resourceManager'

export interface SkeletonParts {
  ske?: SkeletonFile
  texture?: Texture
  json?: AtlasFile
}

/** Gets the three parts of one skeletal movie. */
export interface SkeletonSource {
  /** The file's name, which its main figure also has. */
  armatureName: string
  readonly isLoaded: boolean
  init(fileName: string, dataName: string, imageName: string, atlasName: string): void
  prepare(): Promise<void>
  getResObject(): SkeletonParts | undefined
}

const isLoaded = (name: string) => resources.get(name) !== undefined

/** Loads what is missing, as a group that bears the movie's name. */
export async function loadMissing(group: string, names: string[]): Promise<void> {
  const missing = names.filter((name) => !isLoaded(name))
  if (!missing.length) return
  // Only the missing names go into the group, so parts already loaded are not requested again.
  resources.defineGroup(group, missing, true)
  await resources.loadGroup(group)
}

/** For movies of the resource list. */
export class DBResPrepare implements SkeletonSource {
  armatureName = ''
  private names: string[] = []
  private atlasName = ''

  init(fileName: string, dataName: string, imageName: string, atlasName: string): void {
    this.armatureName = fileName
    this.names = [dataName, imageName, atlasName]
    this.atlasName = atlasName
  }

  get isLoaded(): boolean {
    return this.names.every(isLoaded)
  }

  prepare(): Promise<void> {
    return loadMissing(this.armatureName, this.names)
  }

  getResObject(): SkeletonParts | undefined {
    // An atlas name the manager does not know yields no parts at all, which the reader of
    // skeletons treats as not loaded.
    if (!resources.knows(this.atlasName)) return undefined
    // The order must match the array built in init: data, image, atlas.
    const [ske, texture, json] = this.names.map((name) => resources.get(name))
    return { ske, texture, json }
  }
}

/** What came from addresses, for the whole run. */
const fetched = new Map<string, unknown>()
/**
 * Loads still under way, so that callers asking for the same address meanwhile share one request.
 */
const fetching = new Map<string, Promise<void>>()

function fetchOnce(address: string, type: 'json' | 'image'): Promise<void> {
  if (fetched.has(address)) return Promise.resolve()
  let load = fetching.get(address)
  if (!load) {
    // Success fills fetched before the entry leaves fetching, so no caller finds the address in
    // neither map. A failure only clears the entry, and the next call tries again.
    load = resources
      .loadUrl(address, type)
      .then((content) => void fetched.set(address, content))
      .finally(() => fetching.delete(address))
    fetching.set(address, load)
  }
  return load
}

/** For movies named by a web address. */
class AddressPrepare implements SkeletonSource {
  armatureName = ''
  /** The manager does not know them by name. */
  readonly isLoaded = false
  private data = ''
  private image = ''
  private atlas = ''

  init(fileName: string, data: string, image: string, atlas: string): void {
    Object.assign(this, { armatureName: fileName, data, image, atlas })
  }

  async prepare(): Promise<void> {
    const { data, image, atlas } = this
    await Promise.all([fetchOnce(data, 'json'), fetchOnce(atlas, 'json'), fetchOnce(image, 'image')])
  }

  /**
   * The casts hide that each part is undefined until prepare has succeeded, so callers must check
   * them.
   */
  getResObject(): SkeletonParts {
    return {
      ske: fetched.get(this.data) as SkeletonFile,
      texture: fetched.get(this.image) as Texture,
      json: fetched.get(this.atlas) as AtlasFile,
    }
  }
}

export const isAddress = (name: string): boolean => /^https?:/i.test(name)

const sources = new Map<string, SkeletonSource>()

export function skeletonSource(name: string): SkeletonSource {
  let source = sources.get(name)
  if (!source) sources.set(name, (source = newSource(name)))
  return source
}

function newSource(name: string): SkeletonSource {
  const byAddress = isAddress(name)
  const [ske, png, json] = byAddress
    ? ['_ske.json', '_tex.png', '_tex.json']
    : ['_ske_json', '_tex_png', '_tex_json']
  const source = byAddress ? new AddressPrepare() : new DBResPrepare()
  // The folder is cut off for addresses only: a name ending in "/movies/hero_ske.json" gives
  // "hero", and the listed name "hero_ske_json" gives "hero" too.
  const fileName = (byAddress ? name.slice(name.lastIndexOf('/') + 1) : name).replace(ske, '')
  // The siblings are derived from the full name, so an address keeps its folder: "hero_ske.json"
  // leads to "hero_tex.png" and "hero_tex.json" beside it.
  source.init(fileName, name, name.replace(ske, png), name.replace(ske, json))
  return source
}
