import { readdirSync, writeFileSync } from 'node:fs'
import { extname, join } from 'node:path'
import { isScript } from './script'

/** A line of a resource list. */
export interface ListedResource {
  url: string
  type?: string
  name?: string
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
export function listFolder(root: string, folder = ''): ListedResource[] {
  return readdirSync(join(root, folder), { withFileTypes: true }).flatMap((entry) => {
    const path = folder + entry.name
    if (entry.isDirectory()) return folder || !apart.includes(entry.name) ? listFolder(root, `${path}/`) : []
    if (!folder || entry.name.endsWith('res.json')) return []
    const resource = listed(path)
    if (!resource.name && !unlisted.includes(entry.name)) console.log('遗漏类型', entry.name)
    return [resource]
  })
}

/** Writes the lists of the whole folder and of the simplified Chinese one. */
export function checkResource(root: string): void {
  const locale = 'locate/zh_cn/'
  writeList(join(root, 'default.res.json'), listFolder(root))
  writeList(join(root, locale, 'default.res.json'), listFolder(root, locale))
}

function writeList(file: string, resources: ListedResource[]): void {
  writeFileSync(file, JSON.stringify({ groups: [], resources }))
}

if (isScript(import.meta.url)) checkResource(process.cwd())
