import { CanvasSource, ImageSource, Rectangle, Texture, type TextureSource } from 'pixi.js'
import { noteChange } from './changes'

export type Picture = ImageBitmap | HTMLImageElement | HTMLCanvasElement | OffscreenCanvas
export type NodeTexture = Texture

export const emptyTexture: NodeTexture = Texture.EMPTY

const isCanvas = (picture: Picture): picture is HTMLCanvasElement | OffscreenCanvas => 'getContext' in picture

export function newSource(picture: Picture): TextureSource {
  // Sized by hand, since a canvas source would otherwise write its own idea of the size back to the canvas.
  if (isCanvas(picture)) return new CanvasSource({ resource: picture as HTMLCanvasElement, resolution: 1 })
  const source = new ImageSource({ resource: picture })
  // The renderer would forget what was covered for a minute, and hold up the player's way back by sending all of it anew.
  // Who loaded a picture frees it.
  source.autoGarbageCollect = false
  return source
}

/** Only before it is sent to the graphics card, which makes the copies. */
export function addSmallerCopies(source: TextureSource): void {
  source.autoGenerateMipmaps = true
}

export function sourceSize(picture: Picture): { width: number; height: number } {
  const { naturalWidth, naturalHeight } = picture as HTMLImageElement
  return { width: naturalWidth || picture.width, height: naturalHeight || picture.height }
}

export function newFrame(
  source: TextureSource,
  frame: { x: number; y: number; width: number; height: number },
  offsetX: number,
  offsetY: number,
  sourceWidth: number,
  sourceHeight: number,
): NodeTexture {
  const trimmed =
    offsetX || offsetY || sourceWidth !== frame.width || sourceHeight !== frame.height
      ? new Rectangle(offsetX, offsetY, frame.width, frame.height)
      : undefined
  return new Texture({
    source,
    frame: new Rectangle(frame.x, frame.y, frame.width, frame.height),
    orig: new Rectangle(0, 0, sourceWidth, sourceHeight),
    trim: trimmed,
  })
}

/**
 * Frees the picture's memory. The source itself stays usable as one transparent pixel: sprites that still show a frame
 * of it draw nothing instead of breaking the whole pass.
 */
export function releaseSource(source: TextureSource): void {
  source.resource = null
  source.uploadMethodId = 'unknown'
  source.pixelWidth = source.pixelHeight = 1
  source.unload()
  // Buffers for drawing into it go only with the source itself, as far as the renderer knows.
  source.emit('destroy', source)
  noteChange()
}

export function updateSource(source: TextureSource): void {
  source.update()
  noteChange()
}
