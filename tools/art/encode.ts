import { asPng, type Canvas } from './canvas'

const LIMIT = 150_000

/** JPEG and WebP get as fine as fits into what a background may weigh. */
export async function encode(name: string, canvas: Canvas): Promise<Buffer> {
  if (name.endsWith('.png')) return asPng(canvas)
  for (let quality = 88; ; quality -= 6) {
    const file = name.endsWith('.webp')
      ? await canvas.encode('webp', quality)
      : await canvas.encode('jpeg', quality)
    if (file.length <= LIMIT || quality < 50) return file
  }
}
