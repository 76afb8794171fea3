import { Texture } from '../display/texture'
import { BitmapFont, type BitmapFontData, fontPage } from '../text/bitmapFont'
import { LetteredFont } from '../text/letteredFont'
import type { Lettering } from '../text/lettering'
import { ResourceError, resourceErrors } from './resourceError'
import { type Processor, type ProcessorHost, type ResourceEntry, resources } from './resourceManager'
import { resourceName, siblingUrl } from './resourceNames'
import { type FrameTable, parseGrid, SpriteSheet } from './spriteSheet'

/** Stands apart from the manager, since data is also loaded where there is no display. */

export const imageType: Processor = {
  async load(host, entry) {
    const url = host.address(entry)
    const picture = await host.download(url, 'picture').catch(() => {
      throw new ResourceError(resourceErrors.picture, url)
    })
    const texture = Texture.fromImage(picture)
    texture.scale9Grid = parseGrid(entry.scale9grid)
    return texture
  },
  remove: (host, entry) => (host.get(entry) as Texture | undefined)?.dispose(),
}

/** File: { file, frames: { name: FrameRecord } } */
export const sheetType: Processor = {
  async load(host, entry) {
    const description: { file: string; frames: FrameTable } = await host.load(entry, 'json')
    const { image, texture } = await loadPage(host, entry, description.file)
    const sheet = new SpriteSheet(texture, description.frames)
    sheet.image = image
    for (const name of sheet.frames.keys()) host.addSubkey(name, entry)
    return sheet
  },
  get: (host, entry, _key, subkey) =>
    (host.get(entry) as SpriteSheet | undefined)?.getTexture(subkey) ?? undefined,
  remove(host, entry) {
    const sheet: SpriteSheet | undefined = host.get(entry)
    sheet?.dispose()
    if (sheet?.image) host.unload(sheet.image)
  },
}

/**
 * File: a description text of lines with key=value, or a record of BitmapFontData with `file`. Where `file` is a font's own,
 * the record says how its signs look.
 */
const fontType: Processor = {
  async load(host, entry) {
    const text: string = await host.load(entry, 'text')
    const description: string | ((BitmapFontData | Lettering) & { file: string }) = /^\s*\{/.test(text)
      ? JSON.parse(text)
      : text
    if (typeof description !== 'string' && 'colours' in description) {
      const [family] = description.file.split('.')
      const url = siblingUrl(entry.url, description.file)
      const file = host.find(resourceName(description.file)) ?? {
        name: url,
        url,
        type: 'bin',
        root: entry.root,
      }
      return LetteredFont.create(entry.name, family, () => host.load(file), description)
    }
    const { image, texture } = await loadPage(host, entry, fontPage(description))
    fontPages.set(entry, image)
    return new BitmapFont(texture, description)
  },
  remove(host, entry) {
    const image = fontPages.get(entry)
    if (image) host.unload(image)
  },
}

const fontPages = new WeakMap<ResourceEntry, ResourceEntry>()

/** The picture a sheet or font draws from: the listed resource of that file name, else the file beside it. */
async function loadPage(
  host: ProcessorHost,
  entry: ResourceEntry,
  file: string,
): Promise<{ image: ResourceEntry; texture: Texture }> {
  const url = siblingUrl(entry.url, file)
  const image = host.find(resourceName(file)) ?? { name: url, url, type: 'image', root: entry.root }
  const texture: Texture = await host.load(image)
  host.keep(image, texture)
  return { image, texture }
}

resources.mapType('image', imageType)
resources.mapType('sheet', sheetType)
resources.mapType('font', fontType)
