import { existsSync } from 'node:fs'
import { mkdir, rename, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { loadImage } from '@napi-rs/canvas'
import { sheet } from '../art/canvas'
import { drawBitmapFont, drawPicture, type FontRecipe, makeMovie, makeSound, subsetFont } from '../art/index'
import { writeTraditional } from '../art/traditional'
import type { DrawTask } from './art'

/** Where a picture lies on a page. */
export interface PlacedPicture {
  x: number
  y: number
  file: string
}

/** What a painter can be asked for. */
const skills = { draw, drawPage }
export type Skills = typeof skills

async function filesOf({ kind, name, recipe, language }: DrawTask): Promise<Record<string, string | Buffer>> {
  writeTraditional(language === 'zh_hant')
  if (kind === 'picture') return { [name]: await drawPicture(name, recipe as never) }
  if (kind === 'sound') return { [name]: await makeSound(name, recipe as never) }
  if (kind === 'signs') return { [name]: await subsetFont(recipe as never) }
  if (kind === 'font') {
    const { family, late, text, ...look } = recipe as FontRecipe
    if (late) return { [name]: JSON.stringify({ file: `${family}.ttf`, ...look }) }
    const { fnt, png } = await drawBitmapFont(name, recipe as FontRecipe)
    return { [name]: JSON.stringify(fnt), [fnt.file]: png }
  }
  const { ske, tex, png } = await makeMovie(name, recipe as never)
  return {
    [`${name}_ske.json`]: JSON.stringify(ske),
    [`${name}_tex.json`]: JSON.stringify(tex),
    [`${name}_tex.png`]: png,
  }
}

/** The folder appears when it is complete: a build that is cut off leaves nothing half drawn. */
async function draw(task: DrawTask): Promise<void> {
  const draft = `${task.folder}.${process.pid}`
  await mkdir(draft, { recursive: true })
  for (const [name, content] of Object.entries(await filesOf(task)))
    await writeFile(join(draft, name), content)
  await rename(draft, task.folder).catch(() => rm(draft, { recursive: true, force: true }))
}

/** A page of what was drawn before; a picture that could not be leaves its place empty. */
async function drawPage(
  width: number,
  height: number,
  pictures: PlacedPicture[],
  quality: number,
): Promise<Buffer> {
  const { canvas, pen } = sheet(width, height)
  for (const { x, y, file } of pictures) if (existsSync(file)) pen.drawImage(await loadImage(file), x, y)
  return canvas.encode('webp', quality)
}

process.on('disconnect', () => process.exit())
process.on('message', async ([skill, args]: [keyof Skills, never]) => {
  const work = skills[skill] as (...args: unknown[]) => Promise<unknown>
  const answer = await work(...(args as unknown[])).then(
    (result) => ({ result }),
    (error: Error) => ({ fault: error.message }),
  )
  // Whoever asked may have been ended meanwhile, which is no error to be told on the terminal.
  process.send!(answer, undefined, undefined, () => {})
})
// Whoever asked for him may need nothing more by now.
if (process.connected) process.send!({})
else process.exit()
