import type { Texture } from '../../../engine/display/texture'
import { imageType, sheetType } from '../../../engine/resource/pictureTypes'
import {
  type Processor,
  type ProcessorHost,
  type ResourceEntry,
  resources,
} from '../../../engine/resource/resourceManager'
import { is } from '../../../framework/runtime/is'

/** What loaded pictures are called and when they came. On the page itself, for a look from the console. */
function pageTable<T>(name: string): Record<string, T> {
  const page = globalThis as Record<string, any>
  page[name] ??= Object.create(null)
  return page[name]
}

/** Milliseconds since 1970 by resource name. */
export const loadedMap = pageTable<number>('loadedMap')

/** A bitmap's number to its resource, and back. */
const hashCodeMap = pageTable<string | number>('hashCodeMap')

/** The resource that a texture's bitmap came from; nothing for released and drawn ones. */
export function nameOfBitmap(texture: Texture | null | undefined): string | undefined {
  const { bitmap } = texture ?? {}
  return bitmap ? (hashCodeMap[bitmap.hashCode] as string | undefined) : undefined
}

/** A picture that others draw from. It goes and comes only together with the resource that cut it up. */
export interface Page {
  owner: string
  type: 'sheet' | 'font' | 'gather'
  /** What can be asked for by name in it. */
  names: string[]
}

/** By the picture's resource name. */
export const pages = new Map<string, Page>()

/** Told after each release of a picture. */
let released: () => void = () => {}

/** Whole people fill the screen when they speak, and stand in courts a quarter as high; players in their robes. */
const ALSO_SMALL = /^(role_full_|(fa)?male_.*_tex_png$)/

const trackedImage: Processor = {
  async load(host, entry) {
    const texture = (await imageType.load(host, entry)) as Texture
    const { name } = entry
    if (ALSO_SMALL.test(name)) texture.smoothWhenSmall()
    const { hashCode } = texture.bitmap!
    loadedMap[name] = Date.now()
    hashCodeMap[hashCode] = name
    hashCodeMap[name] = hashCode
    return texture
  },

  remove(host, entry) {
    const { name } = entry
    delete hashCodeMap[hashCodeMap[name]]
    delete hashCodeMap[name]
    delete loadedMap[name]
    imageType.remove(host, entry)
    released()
  },
}

/** Notes which picture a resource draws from, and the names that it gives out. */
function tracked(type: Page['type'], inner: Processor): Processor {
  return {
    ...inner,
    async load(host, entry) {
      const names: string[] = []
      const content = (await inner.load(noting(host, names), entry)) as { texture?: Texture } | null
      const picture = nameOfBitmap(content?.texture)
      if (picture) pages.set(picture, { owner: entry.name, type, names })
      return content
    },
    remove(host, entry) {
      for (const [picture, { owner }] of pages) if (owner === entry.name) pages.delete(picture)
      inner.remove(host, entry)
    },
  }
}

function noting(host: ProcessorHost, names: string[]): ProcessorHost {
  const addSubkey = (subkey: string, entry: ResourceEntry) => {
    names.push(subkey)
    host.addSubkey(subkey, entry)
  }
  return Object.create(host, { addSubkey: { value: addSubkey } })
}

/** From here on every picture that loads is known, except on a runtime that keeps its pictures itself. */
export function trackPictures(onRelease: () => void): void {
  released = onRelease
  if (!is.wx()) resources.mapType('image', trackedImage)
  resources.mapType('sheet', tracked('sheet', sheetType))
  for (const type of ['font', 'gather'] as const) {
    const inner = resources.processor(type)
    if (inner) resources.mapType(type, tracked(type, inner))
  }
}
