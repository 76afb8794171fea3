/*
 * Draws sheets on which the pictures and movies of a recipe file hang side by side with their
 * names. showArt builds the resources, measures the exhibits of a file, lets pages give each a
 * place, and has hang paint and save every page. An exhibit carries its size and a draw function,
 * so that the layout is settled before a canvas exists. The folders are relative, so the code must
 * run from the root of the project.
 */
import { mkdirSync, readdirSync, readFileSync } from 'node:fs'
import { readFile, writeFile } from 'node:fs/promises'
import { loadImage } from '@napi-rs/canvas'
import { write } from '../art/brush/letters'
import { type Pen, sheet } from '../art/canvas'
import type { MovieFiles } from '../art/figure'
import { type ArtFile, expand } from '../art/index'
import { buildResources } from '../resources.mjs'
import { drawStill } from './still'

const RECIPES = 'game/resource/art'
const DRAWN = '.cache/resource/assets'
const OUT = '.cache/shots/art'

const WIDTH = 1500
/** Pages stay low enough to be looked at without zooming. */
const TALLEST = 2000
const TITLE = 22

interface Exhibit {
  name: string
  width: number
  height: number
  /** Draws it from its upper left corner on. */
  draw(pen: Pen): void | Promise<void>
}

export const artFiles = readdirSync(RECIPES).flatMap((file) =>
  file.endsWith('.json') ? [file.slice(0, -5)] : [],
)

/** All that the recipes of a file draw, each with its name: movies in several moments of each of their parts. */
export async function showArt(files: readonly string[]): Promise<void> {
  // Has to finish first, because the exhibits are loaded from the folder of drawn files.
  await buildResources()
  mkdirSync(OUT, { recursive: true })
  for (const file of files)
    for (const [i, page] of pages(await exhibits(file)).entries())
      await hang(page, `${OUT}/${file}${i ? `-${i + 1}` : ''}.png`)
}

async function exhibits(file: string): Promise<Exhibit[]> {
  const { pictures, movies } = JSON.parse(readFileSync(`${RECIPES}/${file}.json`, 'utf8')) as ArtFile
  return Promise.all([
    ...Object.keys(expand(pictures)).map((name) => picture(file, name)),
    ...Object.keys(expand(movies)).map((name) => movie(file, name)),
  ])
}

async function picture(file: string, name: string): Promise<Exhibit> {
  const image = await loadImage(`${DRAWN}/${file}/${name}`)
  // Shrinks to fit 360 by 300 but does not enlarge: 720 by 300 gets the scale 0.5 and becomes 360
  // by 150.
  const scale = Math.min(1, 360 / image.width, 300 / image.height)
  const [width, height] = [image.width * scale, image.height * scale]
  return { name, width, height, draw: (pen) => pen.drawImage(image, 0, 0, width, height) }
}

const STILL = { width: 118, height: 150, each: 6 }

async function movie(file: string, name: string): Promise<Exhibit> {
  const json = async (part: string) =>
    JSON.parse(await readFile(`${DRAWN}/${file}/${name}_${part}.json`, 'utf8'))
  const files: MovieFiles = {
    ske: await json('ske'),
    tex: await json('tex'),
    png: await readFile(`${DRAWN}/${file}/${name}_tex.png`),
  }
  const { animations } = files.ske.armatures[0]!
  const { width, height, each } = STILL
  return {
    name,
    width: width * each,
    height,
    async draw(pen) {
      for (let i = 0; i < each; i++) {
        // Spreads six stills over the animations: with two, part runs 0, 0.33, 0.67, 1, 1.33,
        // 1.67, three stills for each. The whole part picks the animation, the fraction the moment
        // in it. With more than six animations some are passed over.
        const part = (i / each) * animations.length
        const { name, duration } = animations[Math.floor(part)]!
        pen.save()
        pen.beginPath()
        pen.rect(i * width, 0, width - 2, height)
        pen.clip()
        pen.fillStyle = i % 2 ? '#3d4f5a' : '#54707a'
        pen.fill()
        pen.translate((i + 0.5) * width, height / 2)
        pen.scale(0.36, 0.36)
        await drawStill(pen, files, ((part % 1) + 0.5 / each) * duration, name)
        pen.restore()
      }
    },
  }
}

interface Place extends Exhibit {
  x: number
  y: number
}

/** Line after line, a new page when one is full. */
function pages(exhibits: Exhibit[]): Place[][] {
  const pages: Place[][] = [[]]
  let [x, y, line] = [20, 20, 0]
  for (const exhibit of exhibits) {
    // A long name can be wider than its picture, so the larger of both sets the step to the next
    // exhibit.
    const wide = Math.max(exhibit.width, exhibit.name.length * 7) + 16
    if (x + wide > WIDTH) {
      y += line + TITLE
      ;[x, line] = [20, 0]
    }
    // An exhibit too tall even for an empty page still gets a new one, and the empty page left
    // behind is dropped at the end.
    if (y + exhibit.height + TITLE > TALLEST) {
      pages.push([])
      ;[x, y, line] = [20, 20, 0]
    }
    pages.at(-1)!.push({ ...exhibit, x, y })
    x += wide
    line = Math.max(line, exhibit.height)
  }
  return pages.filter(({ length }) => length)
}

async function hang(page: Place[], path: string): Promise<void> {
  const { canvas, pen } = sheet(WIDTH, Math.max(...page.map(({ y, height }) => y + height)) + TITLE + 10)
  pen.fillStyle = '#8a8f80'
  pen.fillRect(0, 0, WIDTH, canvas.height)
  for (const { name, x, y, height, draw } of page) {
    pen.save()
    pen.translate(x, y)
    // Awaited one by one, because all exhibits share this pen and its moved origin.
    await draw(pen)
    pen.restore()
    write(pen, name, x, y + height + 10, 12, '#ffffff', { align: 'left', outline: 'rgba(20,14,10,.85)' })
  }
  await writeFile(path, await canvas.encode('png'))
  console.log(`✓ ${path}`)
}
