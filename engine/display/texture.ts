import type { Node } from '../render/node'
import {
  addSmallerCopies,
  emptyTexture,
  type NodeTexture,
  newFrame,
  newSource,
  type Picture,
  releaseSource,
  sourceSize,
  updateSource,
} from '../render/picture'
import { currentScreen, newCanvasTexture, resizeCanvasTexture } from '../render/screen'
import { type DisplayObject, opaqueProbe } from './displayObject'
import { Rect } from './geometry'

let nextHashCode = 1
let alive = 0

/** The memory behind one or several textures. */
class Bitmap {
  readonly hashCode = nextHashCode++
  released = false

  constructor(
    readonly source: NodeTexture['source'],
    public width: number,
    public height: number,
  ) {
    alive++
  }

  release(): void {
    if (this.released) return
    this.released = true
    alive--
    releaseSource(this.source)
  }
}

/** A picture, or a frame of one. Several frames share one bitmap; releasing it empties them all. */
export class Texture {
  readonly hashCode = nextHashCode++
  scale9Grid: Rect | null = null
  offsetX = 0
  offsetY = 0

  protected constructor(
    private readonly memory: Bitmap | null,
    /** The renderer's counterpart. */
    readonly drawn: NodeTexture,
    private readonly place: Rect,
    private sizeX: number,
    private sizeY: number,
  ) {}

  get width(): number {
    return this.sizeX
  }

  get height(): number {
    return this.sizeY
  }

  /** Null after release. `hashCode` tells bitmaps apart. */
  get bitmap(): { readonly hashCode: number; readonly width: number; readonly height: number } | null {
    return this.memory && !this.memory.released ? this.memory : null
  }

  /**
   * Frame of this texture sharing its bitmap. Where transparent edges were cut away, the offset tells where the frame
   * sits in the larger source size.
   */
  frame(
    x: number,
    y: number,
    width: number,
    height: number,
    offsetX = 0,
    offsetY = 0,
    sourceWidth = width,
    sourceHeight = height,
  ): Texture {
    if (!this.memory) return this
    const place = new Rect(this.place.x + x, this.place.y + y, width, height)
    const drawn = newFrame(this.memory.source, place, offsetX, offsetY, sourceWidth, sourceHeight)
    const texture = new Texture(this.memory, drawn, place, sourceWidth, sourceHeight)
    texture.offsetX = offsetX
    texture.offsetY = offsetY
    return texture
  }

  /** Draws it with a canvas's pen; nothing after release. */
  paint(pen: CanvasRenderingContext2D, x: number, y: number): void {
    const picture: Picture | null = this.bitmap && this.memory!.source.resource
    if (!picture) return
    const { x: left, y: top, width, height } = this.place
    pen.drawImage(picture, left, top, width, height, x + this.offsetX, y + this.offsetY, width, height)
  }

  /**
   * For what is also shown at less than half its size, where fine lines would break up into dots. Takes a third more memory,
   * and has to be said before it is shown.
   */
  smoothWhenSmall(): void {
    if (this.bitmap) addSmallerCopies(this.memory!.source)
  }

  /** Brings it to the graphics card before it is shown. */
  send(): void {
    if (this.bitmap) currentScreen()?.send(this.drawn)
  }

  dispose(): void {
    this.memory?.release()
  }

  /** For a canvas that was drawn anew, and may have another size now. Only for textures of a whole canvas. */
  update(): void {
    const { memory } = this
    if (!memory || memory.released) return
    updateSource(memory.source)
    const { width, height } = sourceSize(memory.source.resource)
    this.resized(width, height)
  }

  protected resized(width: number, height: number): void {
    this.sizeX = this.memory!.width = width
    this.sizeY = this.memory!.height = height
  }

  static fromImage(image: Picture): Texture {
    const { width, height } = sourceSize(image)
    const source = newSource(image)
    const place = new Rect(0, 0, width, height)
    return new Texture(
      new Bitmap(source, width, height),
      newFrame(source, place, 0, 0, width, height),
      place,
      width,
      height,
    )
  }

  static readonly EMPTY: Texture = new Texture(null, emptyTexture, new Rect(), 0, 0)

  /** Bitmaps alive now, for leak checks. */
  static get liveCount(): number {
    return alive
  }
}

/** Largest side that every graphics card of the last ten years can hold. */
const largest = 4096

/** A picture drawn by the program itself. It has memory from the first drawing until it is disposed of. */
export class RenderTexture extends Texture {
  constructor() {
    const drawn = newCanvasTexture(1, 1)
    super(new Bitmap(drawn.source, 1, 1), drawn, new Rect(0, 0, 1, 1), 0, 0)
  }

  /**
   * Draws the object (and what is in it) as it would stand alone at 0,0, cut to the clip, at the scale. Without a clip
   * all that it covers. False when there is nothing to draw or nothing to draw with.
   */
  draw(object: DisplayObject, clip?: Rect, scale = 1): boolean {
    const screen = currentScreen()
    if (!screen || screen.isLost || !this.bitmap) return false
    settle(object)
    const region = clip ?? object.getBounds()
    const width = Math.min(largest, Math.round(region.width * scale))
    const height = Math.min(largest, Math.round(region.height * scale))
    if (!(width > 0 && height > 0)) return false
    resizeCanvasTexture(this.drawn, width, height)
    this.resized(width, height)
    screen.snapshot(object.node as Node, this.drawn, region.x, region.y, scale)
    screen.renewSmallerCopies(this.drawn)
    return true
  }

  /** Red, green, blue and opacity of every pixel, row by row. */
  pixels(): Uint8ClampedArray {
    return currentScreen()?.pixels(this.drawn) ?? new Uint8ClampedArray()
  }
}

/** Layout that is due would else come a frame late. */
function settle(object: DisplayObject): void {
  const element = object as DisplayObject & { validateNow?(): void }
  element.validateNow?.()
}

let probe: RenderTexture | null = null

opaqueProbe.test = (object, x, y) => {
  probe ??= new RenderTexture()
  return probe.draw(object, new Rect(Math.floor(x), Math.floor(y), 1, 1)) && probe.pixels()[3] > 12
}
