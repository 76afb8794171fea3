/*
 * Paints one resource at a time in a worker thread. Each message brings a task, whose files are
 * made in memory, written to a draft folder and moved into place by a rename. The answer is null
 * on success and the error's message otherwise, so a failed drawing does not end the thread.
 */
import { mkdir, rename, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { parentPort, threadId, workerData } from 'node:worker_threads'
import { drawBitmapFont, drawPicture, type FontRecipe, makeMovie, makeSound } from '../art/index'
import { writeTraditional } from '../art/traditional'
import type { DrawTask } from './art'

async function filesOf({ kind, name, recipe }: DrawTask): Promise<Record<string, string | Buffer>> {
  if (kind === 'picture') return { [name]: await drawPicture(name, recipe as never) }
  if (kind === 'sound') return { [name]: await makeSound(name, recipe as never) }
  if (kind === 'font') {
    const { family, late, text, ...look } = recipe as FontRecipe
    // A late font gets no picture: its file names the family's ttf and carries the look, without
    // the text.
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
  // Process and thread are in the name so that two painters of the same task never share a draft.
  const draft = `${task.folder}.${process.pid}.${threadId}`
  await mkdir(draft, { recursive: true })
  for (const [name, content] of Object.entries(await filesOf(task)))
    await writeFile(join(draft, name), content)
  // If the rename fails, for instance because another painter has filled the folder already, the
  // draft is dropped and the task still counts as done.
  await rename(draft, task.folder).catch(() => rm(draft, { recursive: true, force: true }))
}

if (workerData === 'zh_hant') writeTraditional()

parentPort!.on('message', (task: DrawTask) => {
  draw(task).then(
    () => parentPort!.postMessage(null),
    (error: Error) => parentPort!.postMessage(error.message),
  )
})
