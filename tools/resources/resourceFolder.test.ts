/*
 * Checks, on real files, the order in which painters work and what a build of the resource folder
 * does when a drawing fails. The tests share one temporary folder, made before the first and
 * removed after the last, with pictures under `art` and built files under `release`. The failure
 * test builds twice into that folder, so its second round meets the record and pictures left by
 * the first.
 */
import { existsSync } from 'node:fs'
import { mkdtemp, readdir, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { DrawTask } from './art'
import { Faults } from './faults'
import type { BuiltFile } from './files'
import { Painters, painters } from './painters'
import { releaseFiles } from './release'
import { ResourceFolder } from './resourceFolder'

let folder: string
beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'painted-'))
})
afterAll(async () => {
  painters.dismiss()
  await rm(folder, { recursive: true })
})

const picture = (name: string, kind = 'panel'): DrawTask => ({
  kind: 'picture',
  name: `${name}.png`,
  recipe: { kind, size: [200, 160] },
  folder: join(folder, 'art', name),
})

test('what is asked for last is painted first, also when it waits already', async () => {
  // A single painter finishes one task after another, so `done` shows the order in which they were
  // taken.
  const crew = new Painters(1)
  const done: string[] = []
  const ask = (name: string) => crew.ask('draw', picture(name)).then(() => done.push(name))
  const all = ['a', 'b', 'c', 'd'].map(ask)
  // This moves b ahead of c and d, and both who asked for it are answered before d is.
  all.push(ask('b'))
  await Promise.all(all)
  crew.dismiss()
  expect(done).toEqual(['b', 'b', 'd', 'c', 'a'])
})

test('a drawing that fails leaves its place empty, and is told once in each build', async () => {
  // The path doesn't contain the key, so only the record of the last build can tell that such a
  // file is known.
  const file = (name: string, kind?: string): BuiltFile => ({
    path: `assets/kit/${name}.png`,
    key: `key of ${name}`,
    size: [200, 160],
    drawings: [picture(name, kind)],
    make: () => '',
  })
  const locale = ['zh_cn', 'zh_hant'].map((language) => ({
    path: `locate/${language}/locale_common.json`,
    key: language,
    make: () => '{}',
  }))
  const out = join(folder, 'release')
  const build = async () => {
    // A new list for each build; a shared one would still hold the first build's fault in the
    // second round.
    const faults = new Faults()
    const files = releaseFiles([file('fine'), file('wrong', 'nothing'), ...locale], [])
    const built = new ResourceFolder(out, files, faults)
    await built.begin()
    expect(existsSync(join(out, 'default.res.json'))).toBe(true)
    const page = files.find(({ path }) => path.endsWith('.webp'))!.path
    // Somebody waits for it while all is painted.
    await Promise.all([
      built.finish(),
      built.wish(page).then(() => expect(existsSync(join(out, page))).toBe(true)),
    ])
    return faults.list
  }
  for (const _ of [1, 2])
    expect(await build()).toEqual([
      expect.stringMatching(/^game\/resource\/art: wrong.png could not be drawn: /),
    ])
  expect(await readdir(join(folder, 'art'))).toContain('fine')
})
