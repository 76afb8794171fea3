import { loadImage } from '@napi-rs/canvas'
import { MaxRectsPacker } from 'maxrects-packer/dist/maxrects-packer.mjs'
import type { FrameTable } from '../../engine/resource/spriteSheet'
import { sheet } from '../art/canvas'
import { asWebp } from '../art/index'
import { hashOf } from './codeHash'
import type { BuiltFile } from './files'
import type { ResourceGroup } from './groups'
import { byAddress, jsonFile, publish } from './lists'
import { languages } from './texts'

/** A picture with more points than this lies on a page of its own, so that nobody loads it for a button beside it. */
const LARGE = 120_000
const PAGE = 1024

type SizedFile = BuiltFile & { size: [width: number, height: number] }

/** A folder of the compact list: files with their hash and what they hold, and further folders. */
interface Folder {
  [name: string]: string | Folder
}

/** The folder for a finished build: pictures packed, and every name with a hash, so that it can be kept for ever. */
export function releaseFiles(files: BuiltFile[], groups: ResourceGroup[]): BuiltFile[] {
  const pictures = files.filter((file): file is SizedFile => Boolean(file.size) && file.path.endsWith('.png'))
  const plain = files.filter((file) => !(pictures as BuiltFile[]).includes(file))
  const tree: Folder = {}
  const released: BuiltFile[] = []
  const release = (file: BuiltFile, keys: string[] = []) => {
    released.push(file.path.includes('/') ? { ...file, path: hashedPath(file) } : file)
    if (!byAddress(file.path))
      put(tree, file.path, file.key.slice(0, 8) + (keys.length ? `@${keys.map(short)}` : ''))
  }
  for (const file of plain) release(file)
  for (const page of pages(pictures)) {
    released.push({ ...page.picture, path: hashedPath(page.picture) })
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

/** Pictures of one folder lie together; see LARGE. */
function pages(pictures: SizedFile[]): Page[] {
  const folderOf = ({ path }: BuiltFile) => path.slice(0, path.lastIndexOf('/'))
  return [...new Set(pictures.map(folderOf))].flatMap((folder) => {
    const members = pictures.filter((each) => folderOf(each) === folder)
    const isLarge = ({ size: [width, height] }: SizedFile) =>
      width * height > LARGE || Math.max(width, height) > PAGE
    const packer = new MaxRectsPacker(PAGE, PAGE, 2, { smart: true, pot: false, square: false })
    for (const file of members.filter((each) => !isLarge(each))) packer.add(file.size[0], file.size[1], file)
    const shared = packer.bins.map((bin, i) =>
      page(
        `${folder}/${folder.split('/').pop()}_sheet_${i + 1}`,
        bin.width,
        bin.height,
        bin.rects as Placed[],
      ),
    )
    const alone = members.filter(isLarge).map((file) => {
      const [width, height] = file.size
      return page(file.path.replace('.png', '_sheet'), width, height, [
        { x: 0, y: 0, width, height, data: file },
      ])
    })
    return [...shared, ...alone]
  })
}

interface Placed {
  x: number
  y: number
  width: number
  height: number
  data: SizedFile
}

function page(path: string, width: number, height: number, places: Placed[]): Page {
  const frames: FrameTable = {}
  for (const { x, y, width: w, height: h, data } of places)
    frames[nameOf(data)] = { x, y, w, h, ...(data.grid && { scale9grid: data.grid }) }
  const picture: BuiltFile = {
    path: `${path}.webp`,
    key: hashOf(...places.map(({ x, y, data }) => `${data.key} ${x} ${y}`)),
    make: () => drawPage(width, height, places),
  }
  const file = hashedPath(picture).split('/').pop()
  return { picture, description: jsonFile(`${path}.json`, { file, frames }), names: Object.keys(frames) }
}

const nameOf = ({ path }: BuiltFile) => path.slice(path.lastIndexOf('/') + 1).replace('.png', '_png')

async function drawPage(width: number, height: number, places: Placed[]): Promise<Buffer> {
  const { canvas, pen } = sheet(width, height)
  for (const { x, y, data } of places) pen.drawImage(await loadImage((await data.make()) as Buffer), x, y)
  return asWebp(await canvas.encode('png'))
}
