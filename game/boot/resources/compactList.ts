import type { ResourceList } from '../../../engine/resource/resourceManager'

/** Files by name, each with its hash and, after "@", the names of what it holds; and further folders. */
interface Folder {
  [name: string]: string | Folder
}

interface CompactList {
  res?: Folder
  groups: { name: string; keys: string }[]
}

const types: Record<string, string> = {
  jpg: 'image',
  png: 'image',
  webp: 'image',
  json: 'json',
  txt: 'text',
  fnt: 'font',
  pvr: 'pvr',
  mp3: 'sound',
  ttf: 'bin',
  zip: 'zip',
  sheet: 'sheet',
  exml: 'text',
}

/** Released lists are written short, since every player loads them first. A plain list stays as it is. */
export function expandCompactResConfig(_root: string, list: CompactList | ResourceList): ResourceList {
  if (!('res' in list) || !list.res) return list as ResourceList
  return {
    groups: list.groups.map(({ name, keys }) => ({ name, keys: fullKeys(keys) })),
    resources: [...filesIn(list.res, '')],
  }
}

function* filesIn(folder: Folder, path: string): Generator<ResourceList['resources'][number]> {
  for (const [name, content] of Object.entries(folder)) {
    if (typeof content === 'string') yield file(path, name, content)
    else yield* filesIn(content, `${path}${name}/`)
  }
}

function file(path: string, name: string, content: string): ResourceList['resources'][number] {
  const dot = name.lastIndexOf('.')
  const [base, extension] = dot < 0 ? [name, 'png'] : [name.slice(0, dot), name.slice(dot + 1)]
  const [hash, subkeys] = content.split('@')
  const url = `${path}${base}.${hash}.${extension}`
  const entry = { name: `${base.replace('.', '_')}_${extension}`, url, type: typeOf(url, extension) }
  if (!subkeys) return entry
  const type = base.includes('_merge') ? entry.type : 'sheet'
  return { ...entry, type, subkeys: fullKeys(subkeys) }
}

function typeOf(url: string, extension: string): string | undefined {
  // Atlases that name their content are merged files as well.
  if (extension === 'json' && url.includes('_gather')) return 'gather'
  if (extension === 'json' && url.includes('_merge')) return 'mergeJson'
  return types[extension]
}

/** Most names are of pictures, so the list leaves their "_png" out. */
function fullKeys(keys: string): string {
  // Bundles that bring no pictures of their own have an empty group.
  if (!keys) return ''
  return keys
    .split(',')
    .map((key) => (isFull(key) ? key : `${key}_png`))
    .join()
}

function isFull(key: string): boolean {
  return key.endsWith('png') || Object.hasOwn(types, key.slice(key.lastIndexOf('_') + 1))
}
