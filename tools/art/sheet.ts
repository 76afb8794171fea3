import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { loadImage } from '@napi-rs/canvas'
import { write } from './brush'
import { sheet } from './canvas'
import { type ArtFile, drawPicture, expand, type PictureRecipe } from './index'

/** One page with every picture of the kit and its name: `npx tsx tools/art/sheet.ts [file…]`. */
const FOLDER = new URL('../../game/resource/art/', import.meta.url)
const OUT = new URL('../../.cache/shots/', import.meta.url)
const WIDTH = 1500
const CELL = 300

async function contactSheet(file: string): Promise<void> {
  const art = JSON.parse(readFileSync(new URL(file, FOLDER), 'utf8')) as ArtFile
  const pictures = Object.entries(expand<PictureRecipe>(art.pictures))
  const drawn = await Promise.all(
    pictures.map(async ([name, recipe]) => ({
      name,
      image: await loadImage(await drawPicture(name, recipe)),
    })),
  )
  let x = 20
  let y = 20
  let line = 0
  const placed = drawn.map(({ name, image }) => {
    const scale = Math.min(1, (CELL * 1.4) / image.width, (CELL * 1.4) / image.height)
    const width = image.width * scale
    const height = image.height * scale
    const taken = Math.max(width, name.length * 8) + 20
    if (x + taken > WIDTH) {
      x = 20
      y += line + 40
      line = 0
    }
    const place = { name, image, x, y, width, height }
    x += taken
    line = Math.max(line, height)
    return place
  })
  const { canvas, pen } = sheet(WIDTH, y + line + 50)
  pen.fillStyle = '#c9bda2'
  pen.fillRect(0, 0, WIDTH, canvas.height)
  for (const { name, image, x, y, width, height } of placed) {
    pen.drawImage(image, x, y, width, height)
    write(pen, name, x, y + height + 14, 14, '#221c18', { align: 'left' })
  }
  writeFileSync(new URL(file.replace('.json', '.png'), OUT), await canvas.encode('png'))
}

mkdirSync(OUT, { recursive: true })
const asked = process.argv.slice(2)
const files = readdirSync(FOLDER).filter((file) => file.endsWith('.json'))
for (const file of asked.length ? asked.map((name) => `${name}.json`) : files) await contactSheet(file)
