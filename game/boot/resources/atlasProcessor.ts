import '../../../engine/resource/pictureTypes'
import {
  type Processor,
  type ProcessorHost,
  type ResourceEntry,
  resources,
} from '../../../engine/resource/resourceManager'
import { resourceName, siblingUrl } from '../../../engine/resource/resourceNames'
import { type FrameTable, SpriteSheet } from '../../../engine/resource/spriteSheet'
import { BitmapFont, type BitmapFontData, fontPage } from '../../../engine/text/bitmapFont'

interface PackedSheet {
  /** The page for the atlas itself, a frame of it for everything inside. */
  file: string
  frames: FrameTable
}

/** Everything that a packed picture holds, by resource name; the atlas itself has its own name here too. */
interface AtlasFile {
  fnt: string[]
  sheet: string[]
  [key: string]: unknown
}

/** One picture that many pictures, fonts, sheets and skeletons draw from. It is loaded and released as a whole. */
class Atlas extends SpriteSheet {
  readonly fonts = new Map<string, BitmapFont>()
  /** The sheets inside, by the names of their frames. */
  readonly sheets = new Map<string, SpriteSheet>()

  constructor(
    texture: SpriteSheet['texture'],
    readonly data: AtlasFile,
    own: PackedSheet,
  ) {
    super(texture, own.frames)
  }

  /** Takes in one entry of the file and gives the names that it can be asked for by. */
  unpack(key: string): string[] {
    const content = this.data[key]
    if (this.data.fnt.includes(key)) {
      const description = content as string | (BitmapFontData & { file: string })
      this.fonts.set(key, new BitmapFont(this.page(fontPage(description)), description))
      return [key]
    }
    if (this.data.sheet.includes(key)) {
      const { file, frames } = content as PackedSheet
      const sheet = new SpriteSheet(this.page(file), frames)
      for (const name of sheet.frames.keys()) this.sheets.set(name, sheet)
      return [...sheet.frames.keys()]
    }
    return key.includes('_tex_json') ? [key, (content as { imagePath: string }).imagePath] : [key]
  }

  find(name: string): unknown {
    const inSheet = this.sheets.get(name)?.getTexture(name)
    return inSheet ?? this.fonts.get(name) ?? this.data[name] ?? this.getTexture(name) ?? undefined
  }

  /** Files name their page as a file or as a resource. */
  private page(file: string): SpriteSheet['texture'] {
    const texture = this.getTexture(file) ?? this.getTexture(resourceName(file))
    if (!texture) throw new Error(`the atlas has no frame "${file}"`)
    return texture
  }
}

const atlasProcessor: Processor = {
  async load(host, entry) {
    const data: AtlasFile = await host.load(entry, 'json')
    const own = data[entry.name] as PackedSheet
    const image = pageEntry(host, entry, own.file)
    const texture = await host.load(image).catch((error) => {
      host.forget(image)
      throw error
    })
    try {
      const atlas = new Atlas(texture, data, own)
      const keys = Object.keys(data).filter((key) => key !== entry.name && key.includes('_'))
      const names = [...atlas.frames.keys(), ...keys.flatMap((key) => atlas.unpack(key))]
      for (const name of names) host.addSubkey(name, entry)
      atlas.image = image
      host.keep(image, texture)
      return atlas
    } catch (error) {
      texture.dispose()
      throw error
    }
  },

  get: (host, entry, _key, subkey) => (host.get(entry) as Atlas | undefined)?.find(subkey),

  remove(host, entry) {
    const atlas: Atlas | undefined = host.get(entry)
    atlas?.dispose()
    if (atlas?.image) host.unload(atlas.image)
  },
}

function pageEntry(host: ProcessorHost, { url, root }: ResourceEntry, file: string): ResourceEntry {
  const beside = siblingUrl(url, file)
  return host.find(file) ?? { name: beside, url: beside, type: 'image', root }
}

resources.mapType('gather', atlasProcessor)
