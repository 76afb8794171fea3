import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { extname, join } from 'node:path'
import { isScript } from './script'

/** A line of a resource list. */
export interface ListedResource {
  url: string
  type?: string
  name?: string
  /** The part of a picture that stretches. */
  scale9grid?: string
}

interface List {
  groups: unknown[]
  resources: ListedResource[]
}

const types: Record<string, string | undefined> = {
  png: 'image',
  jpg: 'image',
  json: 'json',
  mp3: 'sound',
  fnt: 'font',
  txt: 'txt',
  ttf: 'bin',
  py: undefined,
  md: undefined,
  ini: undefined,
  wav: undefined,
  js: undefined,
  mp4: undefined,
}
/** Folders of sources and of other lists, which lie at the top. */
const apart = ['locate', 'libs', '.wing', 'skins', 'embed_skins']
const unlisted = ['.DS_Store', '缺失文本']

/** How a list names a file: `btn_close.png` is `btn_close_png`. A file of no known type has only its address. */
export function listed(url: string): ListedResource {
  const file = url.slice(url.lastIndexOf('/') + 1)
  const extension = extname(file).slice(1)
  if (!Object.hasOwn(types, extension)) return { url }
  const type = types[extension]
  return { url, ...(type && { type }), name: `${file.slice(0, -extension.length - 1)}_${extension}` }
}

/** Every resource below a folder of the resource folder ("" for all of it). */
function listFolder(root: string, folder = ''): ListedResource[] {
  return readdirSync(join(root, folder), { withFileTypes: true }).flatMap((entry) => {
    const path = folder + entry.name
    if (entry.isDirectory()) return folder || !apart.includes(entry.name) ? listFolder(root, `${path}/`) : []
    if (!folder || entry.name.endsWith('res.json')) return []
    const resource = listed(path)
    if (!resource.name && !unlisted.includes(entry.name)) console.log('遗漏类型', entry.name)
    return [resource]
  })
}

/**
 * Writes the lists of the whole folder and of the simplified Chinese one. In a folder that the client starts from, they
 * stay lists that it can start from.
 */
export function checkResource(root: string): void {
  for (const folder of ['', 'locate/zh_cn/']) {
    const file = join(root, folder, 'default.res.json')
    const resources = listFolder(root, folder)
    const known = existsSync(file) ? (JSON.parse(readFileSync(file, 'utf8')) as List) : null
    writeFileSync(file, JSON.stringify(known ? renew(known, resources, folder) : { groups: [], resources }))
  }
}

/** Groups, grids and whether addresses begin in the list's own folder: no file tells these, so they are kept. */
function renew(known: List, resources: ListedResource[], folder: string): List {
  const grids = new Map(known.resources.map(({ name, scale9grid }) => [name, scale9grid]))
  const isOwn = known.resources.some(({ url }) => !url.startsWith(folder))
  return {
    groups: known.groups,
    resources: resources.map((resource) => {
      const scale9grid = grids.get(resource.name)
      const url = isOwn ? resource.url.slice(folder.length) : resource.url
      return { ...resource, url, ...(scale9grid && { scale9grid }) }
    }),
  }
}

if (isScript(import.meta.url)) checkResource(process.cwd())
