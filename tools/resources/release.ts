import { basename, join } from 'node:path'
import { MaxRectsPacker } from 'maxrects-packer/dist/maxrects-packer.mjs'
import { resourceName } from '../../engine/resource/resourceNames'
import type { FrameTable } from '../../engine/resource/spriteSheet'
import type { DrawTask } from './art'
import { hashOf } from './codeHash'
import type { BuiltFile } from './files'
import { patternOf, type ResourceGroup } from './groups'
import { byAddress, jsonFile, publish } from './lists'
import { painters } from './painters'
import { languages } from './texts'

/** A picture with more points than this lies on a page of its own, so that nobody loads it for a button beside it. */
const LARGE = 120_000
const PAGE = 1024
/** Small pictures are seen closely; in a large one nobody finds the difference, which is a third of its weight. */
const QUALITY = { small: 90, large: 82 }

type SizedFile = BuiltFile & { size: [width: number, height: number] }

/** A folder of the compact list: files with their hash and what they hold, and further folders. */
interface Folder {
  [name: string]: string | Folder
}

/** The folder for a finished build: pictures packed, and every name with a hash, so that it can be kept for ever. */
export function releaseFiles(
  files: BuiltFile[],
  groups: ResourceGroup[],
  atlases: Record<string, string[]> = {},
): BuiltFile[] {
  const byPath = new Map(files.map((file) => [file.path, file]))
  const members: Member[] = files
    .filter((file): file is SizedFile => Boolean(file.size) && file.path.endsWith('.png'))
    .map((picture) => ({
      picture,
      descriptions: descriptionsFor(picture.path).flatMap((path) => byPath.get(path) ?? []),
    }))
  const packed = new Set(members.flatMap(({ picture, descriptions }) => [picture, ...descriptions]))
  const plain = files.filter((file) => !packed.has(file))
  const tree: Folder = {}
  const released: BuiltFile[] = []
  const release = (file: BuiltFile, keys: string[] = []) => {
    const names = keys.length ? keys : [nameOf(file)]
    released.push({ ...file, names, path: byAddress(file.path) ? file.path : hashedPath(file) })
    if (!byAddress(file.path))
      put(tree, file.path, file.key.slice(0, 8) + (keys.length ? `@${keys.map(short)}` : ''))
  }
  for (const file of plain) release(file)
  for (const page of pages(members, atlases)) {
    released.push({ ...page.picture, names: page.names, path: hashedPath(page.picture) })
    release(page.description, page.names)
  }
  const lists = [
    listOf('', { ...tree, locate: {} }, groups),
    ...languages.map((language) =>
      listOf(`locate/${language}/`, (tree.locate as Record<string, Folder>)[language]!, []),
    ),
  ]
  return [...released, ...publish(lists)]
}

function descriptionsFor(picture: string): string[] {
  const base = picture.slice(0, -'.png'.length)
  return base.endsWith('_tex') ? [`${base}.json`, base.replace(/_tex$/, '_ske.json')] : [`${base}.fnt`]
}

function listOf(folder: string, res: Folder, groups: ResourceGroup[]): BuiltFile {
  const shortGroups = groups.map(({ name, keys }) => ({ name, keys: keys.map(short).join() }))
  return jsonFile(`${folder}default.res.json`, { res, groups: shortGroups })
}

function hashedPath({ path, key }: BuiltFile): string {
  return path.replace(/(\.\w+)$/, `.${key.slice(0, 8)}$1`)
}

function put(tree: Folder, path: string, value: string): void {
  const names = path.split('/')
  const file = names.pop()!
  let folder = tree
  for (const name of names) folder = (folder[name] ??= {}) as Folder
  folder[file] = value
}

const endings = /(_(jpg|png|webp|json|txt|fnt|pvr|mp3|ttf|zip|sheet|exml)|png)$/

/** Lists leave "_png" out where the reader puts it back. */
export function short(key: string): string {
  const base = key.replace(/_png$/, '')
  return endings.test(base) ? key : base
}

interface Page {
  description: BuiltFile
  picture: BuiltFile
  names: string[]
}

/** A picture, with the descriptions of the font or movie that draws from it. */
interface Member {
  picture: SizedFile
  descriptions: BuiltFile[]
}

/**
 * Each picture lies with those of its folder; fonts and movies by themselves. game/resource/atlases.json names what is
 * needed at one time and lies together instead, within its folder or, under a name with one, from all of them; see also LARGE.
 */
function pages(members: Member[], atlases: Record<string, string[]>): Page[] {
  const patterns = Object.entries(atlases).map(([atlas, names]) => [atlas, patternOf(names)] as const)
  const byPlace = new Map<string, Member[]>()
  for (const member of members) {
    const place = pageOf(member, patterns)
    byPlace.set(place, [...(byPlace.get(place) ?? []), member])
  }
  return [...byPlace].flatMap(([place, members]) => {
    const packer = new MaxRectsPacker(PAGE, PAGE, 2, { smart: true, pot: false, square: false })
    for (const member of members) {
      const [width, height] = member.picture.size
      packer.add(width, height, member)
    }
    return packer.bins.map((bin, i) => {
      const path = packer.bins.length > 1 ? `${place}_${i + 1}` : place
      return page(path, bin.width, bin.height, bin.rects as Placed[])
    })
  })
}

/** Pictures in another language stand in for those of the same name, beside whatever else lies with these. */
function pageOf(
  { picture, descriptions }: Member,
  atlases: (readonly [name: string, members: RegExp])[],
): string {
  const { path, size } = picture
  const [, home = '', language = ''] = /^(locate\/(\w+)\/)?/.exec(path)!
  const [folder, name] = [path.slice(0, path.lastIndexOf('/')), nameOf(picture)]
  const pageIn = () => {
    const [atlas] = atlases.find(([, members]) => members.test(name)) ?? []
    if (atlas) return atlas.includes('/') ? `${home}assets/${atlas}` : `${folder}/${atlas}`
    const isAlone = descriptions.length || size[0] * size[1] > LARGE || Math.max(...size) > PAGE
    return isAlone ? path.replace(/(_tex)?\.png$/, '') : `${folder}/${folder.split('/').pop()}`
  }
  return pageIn() + (language && `_${language}`)
}

interface Placed {
  x: number
  y: number
  width: number
  height: number
  data: Member
}

function page(path: string, width: number, height: number, places: Placed[]): Page {
  const frames: FrameTable = {}
  for (const { x, y, width: w, height: h, data } of places) {
    const { grid } = data.picture
    frames[nameOf(data.picture)] = { x, y, w, h, ...(grid && { scale9grid: grid }) }
  }
  const descriptions = places.flatMap(({ data }) => data.descriptions)
  const isLarge = places.length === 1 && width * height > LARGE
  const quality = QUALITY[isLarge ? 'large' : 'small']
  const picture: BuiltFile = {
    path: `${path}_${descriptions.length ? 'gather' : 'sheet'}.webp`,
    key: hashOf(`${quality}`, ...places.map(({ x, y, data }) => `${data.picture.key} ${x} ${y}`)),
    drawings: drawingsOf(places.map(({ data }) => data.picture)),
    make: () => drawPage(width, height, places, quality),
  }
  const own = { file: hashedPath(picture).split('/').pop()!, frames }
  return {
    picture,
    description: descriptions.length ? atlas(path, own, descriptions) : jsonFile(`${path}_sheet.json`, own),
    names: [...Object.keys(frames), ...descriptions.map(nameOf)],
  }
}

/** Resource lists keep the type of what is called "merge", and take other files that name their content for sheets. */
function atlas(path: string, own: object, descriptions: BuiltFile[]): BuiltFile {
  const file = { path: `${path}_gather_merge.json`, key: '' }
  const make = async () => {
    const all = await Promise.all(
      descriptions.map(async (each) => [nameOf(each), await packedContent(each)] as const),
    )
    const contents = Object.fromEntries(all.filter(([, content]) => content !== null))
    const fonts = Object.keys(contents).filter((name) => name.endsWith('_fnt'))
    return JSON.stringify({ [nameOf(file)]: own, fnt: fonts, sheet: [], ...contents })
  }
  const key = hashOf(JSON.stringify(own), ...descriptions.map(({ key }) => key))
  return { ...file, key, drawings: drawingsOf(descriptions), make }
}

/** In an atlas a movie's description names the frame that its pictures lie in. */
async function packedContent(file: BuiltFile): Promise<unknown> {
  const made = await file.make()
  if (made === null) return null
  const text = String(made)
  if (!/^\s*[{[]/.test(text)) return text
  const content = JSON.parse(text)
  return content.imagePath ? { ...content, imagePath: resourceName(content.imagePath) } : content
}

const drawingsOf = (files: BuiltFile[]) => files.flatMap(({ drawings = [] }) => drawings)

const nameOf = ({ path }: Pick<BuiltFile, 'path'>) => resourceName(path)

const drawPage = (width: number, height: number, places: Placed[], quality: number): Promise<Buffer> =>
  painters.ask(
    'drawPage',
    width,
    height,
    places.map(({ x, y, data: { picture } }) => {
      const [{ folder }] = picture.drawings as [DrawTask]
      return { x, y, file: join(folder, basename(picture.path)) }
    }),
    quality,
  )
