import { loadImage } from '@napi-rs/canvas'
import { type Canvas, sheet } from './canvas'

const LIMIT = 150_000

/** JPEG and WebP get as fine as fits into what a background may weigh. */
export async function encode(name: string, canvas: Canvas): Promise<Buffer> {
  if (name.endsWith('.png')) return canvas.encode('png')
  for (let quality = 88; ; quality -= 6) {
    const file = name.endsWith('.webp')
      ? await canvas.encode('webp', quality)
      : await canvas.encode('jpeg', quality)
    if (file.length <= LIMIT || quality < 50) return file
  }
}

/** A PNG's WebP twin, clear edges and all, at about a fifth of the weight: for what a finished build ships. */
export async function asWebp(png: Buffer, quality = 90): Promise<Buffer> {
  const image = await loadImage(png)
  const { canvas, pen } = sheet(image.width, image.height)
  pen.drawImage(image, 0, 0)
  return canvas.encode('webp', quality)
}
