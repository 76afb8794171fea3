import { Rect } from '../display/geometry'
import type { Texture } from '../display/texture'
import type { ResourceEntry } from './resourceManager'

export interface FrameRecord {
  x: number
  y: number
  w: number
  h: number
  /** Where the frame sits in its original picture, when transparent edges were cut away. */
  offX?: number
  offY?: number
  sourceW?: number
  sourceH?: number
  scale9grid?: string
}
export type FrameTable = Record<string, FrameRecord>

/** Named frames of one texture. */
export class SpriteSheet {
  readonly frames = new Map<string, Texture>()
  /** The resource the picture came from, which goes with the sheet. */
  image: ResourceEntry | null = null

  constructor(
    readonly texture: Texture,
    table: FrameTable,
  ) {
    for (const [
      name,
      { x, y, w, h, offX = 0, offY = 0, sourceW = w, sourceH = h, scale9grid },
    ] of Object.entries(table)) {
      const frame = texture.frame(x, y, w, h, offX, offY, sourceW, sourceH)
      frame.scale9Grid = parseGrid(scale9grid)
      this.frames.set(name, frame)
    }
  }

  getTexture(name: string): Texture | null {
    return this.frames.get(name) ?? null
  }

  dispose(): void {
    for (const frame of this.frames.values()) frame.dispose()
    this.frames.clear()
    this.texture.dispose()
  }
}

/** "x,y,width,height" */
export function parseGrid(text: string | undefined): Rect | null {
  const numbers = (text ?? '').split(',').map((each) => Number.parseInt(each, 10))
  return numbers.length === 4 && numbers.every(Number.isFinite) ? new Rect(...numbers) : null
}
