/*
 * Turns recipe files into contact sheets for looking over by eye. For each file `page` has
 * `everything` render pictures, fonts and movies to images, lays these out in rows, and only then
 * creates the canvas, because its height is known once the last row is placed. Files are handled
 * one after another.
 */
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { type Image, loadImage } from '@napi-rs/canvas'
import { write } from './brush/letters'
import { type Canvas, sheet } from './canvas'
import { type ArtFile, drawBitmapFont, drawPicture, expand, makeMovie } from './index'
import { COLOURS } from './palette'
import { drawStill } from './still'

/**
 * Pages that show what recipes draw, each with its name: `npx tsx tools/art/sheet.ts [file…]`. The kit's page lies in
 * .cache/shots, the others in its folder art.
 */
const FOLDER = new URL('../../game/resource/art/', import.meta.url)
const OUT = new URL('../../.cache/shots/', import.meta.url)
const WIDTH = 1500
const TALLEST = 420

interface Shown {
  name: string
  image: Canvas | Image
}

async function everything(art: ArtFile): Promise<Shown[]> {
  const pictures = Object.entries(expand(art.pictures)).map(async ([name, recipe]) => ({
    name,
    image: await loadImage(await drawPicture(name, recipe)),
  }))
  const fonts = Object.entries(expand(art.fonts)).map(async ([name, recipe]) => ({
    name,
    image: await loadImage((await drawBitmapFont(name, recipe)).png),
  }))
  const movies = Object.entries(expand(art.movies)).map(async ([name, recipe]) => {
    const movie = await makeMovie(name, recipe)
    // Only the first animation of the first armature is shown, and a movie without one fails here.
    const { duration } = movie.ske.armatures[0]!.animations[0]!
    const { canvas, pen } = sheet(1440, 300)
    // Six cells of 240, painted 236 wide so that a gap of 4 stays between them. The clip keeps
    // large figures out of neighbouring cells.
    for (let i = 0; i < 6; i++) {
      pen.save()
      pen.beginPath()
      pen.rect(i * 240, 0, 236, 300)
      pen.clip()
      pen.fillStyle = i % 2 ? '#4b443c' : COLOURS.night
      pen.fillRect(i * 240, 0, 236, 300)
      pen.translate(i * 240 + 118, 150)
      pen.scale(0.6, 0.6)
      // Takes the middle of each sixth: a duration of 120 shows frames 10, 30, 50, 70, 90 and 110.
      // The wait must end before the restore, which would undo the cell's clip and scale.
      await drawStill(pen, movie, ((i + 0.5) / 6) * duration)
      pen.restore()
    }
    return { name, image: canvas }
  })
  return Promise.all([...pictures, ...fonts, ...movies])
}

async function page(file: string): Promise<void> {
  const art = JSON.parse(readFileSync(new URL(file, FOLDER), 'utf8')) as ArtFile
  let x = 20
  let y = 20
  let line = 0
  const placed = (await everything(art)).map(({ name, image }) => {
    // Shrinks but never enlarges: 2000 by 1000 gets the smaller of 0.73 and 0.42 and becomes 840
    // by 420.
    const scale = Math.min(1, (WIDTH - 40) / image.width, TALLEST / image.height)
    const width = image.width * scale
    const height = image.height * scale
    // Allows 8 per letter, so a long name under a small picture doesn't run into the next one.
    const taken = Math.max(width, name.length * 8) + 20
    // The widest picture, 1460, takes 1480 and still fits exactly from x = 20.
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
  // A file without recipes leaves no page.
  if (!placed.length) return
  const { canvas, pen } = sheet(WIDTH, y + line + 50)
  pen.fillStyle = '#c9bda2'
  pen.fillRect(0, 0, WIDTH, canvas.height)
  for (const { name, image, x, y, width, height } of placed) {
    pen.drawImage(image, x, y, width, height)
    write(pen, name, x, y + height + 14, 14, COLOURS.ink, { align: 'left' })
  }
  writeFileSync(
    new URL(`${file === 'kit.json' ? '' : 'art/'}${file.replace('.json', '.png')}`, OUT),
    await canvas.encode('png'),
  )
}

// Makes both the folder for the kit's page and `art` inside it, before anything is written.
mkdirSync(new URL('art/', OUT), { recursive: true })
/**
 * Names are given without their ending; with none given, every JSON file in FOLDER is drawn.
 */
const asked = process.argv.slice(2).map((name) => `${name}.json`)
const files = asked.length ? asked : readdirSync(FOLDER).filter((file) => file.endsWith('.json'))
for (const file of files) await page(file)
