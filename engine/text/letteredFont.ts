import { Atlas, type AtlasPlace } from '../display/atlas'
import type { Texture } from '../display/texture'
import { BitmapFont, type BitmapGlyph } from './bitmapFont'
import { addFace, fontDefaults } from './fonts'
import { drawLetter, type Lettering, letterHeight, letterMargin } from './lettering'

/** Finer than this nobody sees it. */
const density = Math.min(2, Math.ceil(globalThis.devicePixelRatio || 1))
const atlas = new Atlas(1024, 512)
const fonts = new Map<string, LetteredFont>()
const families = new Map<string, Promise<void>>()

/**
 * A font of so many signs that their picture would take longer to load than all else of a view: each sign is drawn when it
 * is first shown. The few that ever are stay.
 */
export class LetteredFont extends BitmapFont {
  override readonly density = density
  private readonly places = new Map<string, AtlasPlace | null>()
  private readonly ruler: CanvasRenderingContext2D

  /** The file is only asked for by the first font of its family. */
  static async create(
    name: string,
    family: string,
    load: () => Promise<ArrayBuffer>,
    look: Lettering,
  ): Promise<LetteredFont> {
    let arrival = families.get(family)
    if (!arrival) {
      arrival = load().then((file) => addFace(family, file))
      families.set(family, arrival)
      // Until another font asks for it, signs show as in all other texts.
      arrival.catch(() => families.delete(family))
    }
    await arrival.catch((error) => console.warn(`The letters of ${name} are missing`, error))
    const font = fonts.get(name) ?? new LetteredFont(family, look)
    fonts.set(name, font)
    return font
  }

  private constructor(
    private readonly family: string,
    private readonly look: Lettering,
  ) {
    const blank = atlas.draw(1, 1, () => {})!
    super(blank.page.texture, { size: look.size, lineHeight: letterHeight(look), chars: {} })
    this.ruler = document.createElement('canvas').getContext('2d')!
  }

  private get families(): string {
    return `"${this.family}", ${fontDefaults.family}`
  }

  override place(sign: string): BitmapGlyph {
    const { data, look, ruler } = this
    let place = data.chars[sign]
    if (!place) {
      ruler.font = `${look.size}px ${this.families}`
      const advance = ruler.measureText(sign).width
      const margin = letterMargin(look)
      const [width, height] = sign.trim() ? [Math.ceil(advance) + margin * 2, data.lineHeight] : [0, 0]
      const own = { x: 0, y: 0, width, height, offX: -margin, offY: 0 }
      place = data.chars[sign] = { ...own, advance: advance + (look.spacing ?? 0) }
    }
    return place
  }

  override glyph(sign: string): Texture | null {
    const { places, look } = this
    let place = places.get(sign)
    if (place === undefined) {
      const { width, height, offX } = this.place(sign)
      place = width
        ? atlas.draw(width * density, height * density, (pen) => {
            pen.scale(density, density)
            drawLetter(pen, this.families, look, sign, -offX, height / 2)
          })
        : null
      places.set(sign, place)
    }
    return place?.texture ?? null
  }
}
