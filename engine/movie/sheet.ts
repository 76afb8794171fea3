import type { Texture } from '../display/texture'
import type { NodeTexture } from '../render/picture'
import type { Quad } from '../render/quadsNode'
import type { AtlasPicture } from './format'

interface Cut {
  texture: NodeTexture
  picture: AtlasPicture
}

/** The picture of a movie's file, and where in it the parts lie. */
export class Sheet {
  /** Rises when another picture takes the place of a released one, so that movies under way take their parts anew. */
  version = 0
  private readonly cuts = new Map<string, Cut>()

  /** The size is the one that the parts' places were made for; the picture may be a smaller one of the same layout. */
  constructor(
    private pictures: AtlasPicture[],
    public texture: Texture,
    private width = texture.width,
    private height = texture.height,
  ) {}

  take(pictures: AtlasPicture[], texture: Texture, width = texture.width, height = texture.height): void {
    Object.assign(this, { pictures, texture, width, height })
    this.cuts.clear()
    this.version++
  }

  withTexture(texture: Texture): Sheet {
    return new Sheet(this.pictures, texture, this.width, this.height)
  }

  /** Gives a quad the part of that name, its pivot (as part of its size) on the origin. False when there is none. */
  dress(quad: Quad, name: string, pivotX: number, pivotY: number): boolean {
    const cut = this.cuts.get(name) ?? this.cut(name)
    if (!cut) return false
    const { width, height, frameX = 0, frameY = 0, frameWidth = width, frameHeight = height } = cut.picture
    const { bounds } = quad
    bounds.minX = frameX - pivotX * frameWidth
    bounds.minY = frameY - pivotY * frameHeight
    bounds.maxX = bounds.minX + width
    bounds.maxY = bounds.minY + height
    quad.texture = cut.texture
    return true
  }

  private cut(name: string): Cut | null {
    const picture = this.pictures.find((each) => each.name === name)
    if (!picture) return null
    const { texture } = this
    const scaleX = texture.width / this.width || 1
    const scaleY = texture.height / this.height || 1
    const { x, y, width, height } = picture
    const frame = texture.frame(x * scaleX, y * scaleY, width * scaleX, height * scaleY)
    const cut = { texture: frame.drawn, picture }
    this.cuts.set(name, cut)
    return cut
  }
}
