/*
 * Checks that sources import only what their place in the tree allows. importsOf parses one source
 * and lists the modules it names; objection judges one pair of importer and target, and works on
 * strings alone. checkFile joins the two and turns relative targets into paths from the root,
 * because the rules compare the beginnings of such paths. Started as a program, it goes through
 * the .ts files of the main folders, prints a line per fault and sets the exit code.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { dirname, join, relative, resolve } from 'node:path'
import { fileURLToPath } from 'node:url'
import { parseSync, Visitor } from 'vite'

/** Each may import itself and every one above it. */
export const LAYERS = [
  'engine',
  'framework',
  'game/core',
  'game/models',
  'game/ui',
  'game/boot',
  'game/world',
  'game/battle',
  'game/scenes',
  'game/home',
  'game/features',
]

/** Tables as they were written, and what is made from them at once. */
const WRITTEN = [
  ...['rows', 'items', 'spoils', 'typical', 'titles', 'usual'].map((name) => `game/shared/growth/${name}`),
  'game/shared/offers/rows',
  'game/shared/trials',
]
/**
 * These may load the written tables directly; the tables are on the list themselves, since some
 * are made from others.
 */
const READERS = [...WRITTEN, 'game/shared/world', 'game/resource', 'server', 'tools']

/** Tells the client the types of the server's answers. */
const REPLIES = 'game/core/net/replies.ts'

export interface Import {
  line: number
  target: string
  typeOnly: boolean
}

const isTest = (file: string) => /\.test\.ts$|\/testing\.ts$/.test(file)
/**
 * The slash keeps neighbours apart: game/uikit is not inside game/ui, though it begins with the
 * same letters.
 */
const inside = (file: string, folder: string) => file === folder || file.startsWith(`${folder}/`)
/**
 * Files come with their ending and targets mostly without, so it is cut off: game/shared/trials.ts
 * has to equal game/shared/trials.
 */
const among = (folders: string[], file: string) =>
  folders.some((name) => inside(file.replace(/\.ts$/, ''), name))
/**
 * Gives -1 for a path in no layer, such as game/main.ts.
 */
const layerOf = (file: string) => LAYERS.findIndex((name) => inside(file, name))
const featureOf = (file: string) => /^game\/features\/([^/]+)/.exec(file)?.[1]

/** Every module a source names, whether it is imported, re-exported, loaded later or only its types are used. */
export function importsOf(file: string, code: string): Import[] {
  const { program, module } = parseSync(file, code)
  const found: { start: number; target: string; typeOnly: boolean }[] = []
  for (const { start, moduleRequest, entries } of module.staticImports) {
    // An import for its effect alone, such as import './e', has no entries, and every() is true of
    // an empty list: without the check of the length it would pass for a type import.
    const typeOnly = entries.length > 0 && entries.every((entry) => entry.isType)
    found.push({ start, target: moduleRequest.value, typeOnly })
  }
  for (const { start, entries } of module.staticExports) {
    // Exports of a module's own names have no moduleRequest and lead nowhere.
    const from = entries.find((entry) => entry.moduleRequest)?.moduleRequest
    if (from) found.push({ start, target: from.value, typeOnly: entries.every((entry) => entry.isType) })
  }
  new Visitor({
    ImportExpression({ start, source }) {
      if (source.type === 'Literal') found.push({ start, target: String(source.value), typeOnly: false })
    },
    TSImportType({ start, source }) {
      found.push({ start, target: source.value, typeOnly: true })
    },
  }).visit(program)
  return found.map(({ start, ...rest }) => ({ ...rest, line: code.slice(0, start).split('\n').length }))
}

/** What is wrong with `file` using `target` (a path from the root, or a package's name), if anything is. */
export function objection(file: string, target: string, typeOnly: boolean, isPackage: boolean) {
  // Package names are not paths from the root, so they are answered here and never reach the
  // folder rules below.
  if (isPackage) {
    const drawing = inside(file, 'engine/render') || inside(file, 'tools') || isTest(file)
    const pixi = /^(pixi\.js|@pixi\/)/.test(target)
    return pixi && !drawing ? 'only engine/render may use PixiJS: go through the engine' : undefined
  }
  // Has to come before the next rule, which lets everybody use game/shared, where these tables
  // lie.
  if (among(WRITTEN, target) && !typeOnly && !among(READERS, file) && !isTest(file))
    return 'read tables through getConfig: rows are neither translated nor patched for activities here'
  if (inside(file, 'tools') || inside(target, 'game/shared')) return
  if (inside(target, 'tools')) return 'the game must run without its tools: move what it needs out of tools'
  if (inside(file, 'game/shared')) return 'game/shared holds plain types and tables and imports nothing else'
  // Tests may start a server of their own, so this stands before the rule that keeps the client
  // from the server.
  if (isTest(file) && (inside(target, 'server/testing') || inside(target, 'server/hosts'))) return
  if (inside(file, 'server')) {
    const fine = typeOnly || inside(target, 'server')
    return fine ? undefined : "the server may import only itself, game/shared and the client's types"
  }
  // What a request is answered is read from the server's code, which the client must never load.
  if (typeOnly && target === 'server/routes' && file === REPLIES) return
  // Files of the server have had their answer above, so whoever gets here is outside it.
  if (inside(target, 'server'))
    return 'the client reaches the server over the network: share types in game/shared'

  const [from, to] = [layerOf(file), layerOf(target)]
  // Whatever belongs to no layer is free here: game/main.ts may import game/boot/entry.
  if (from < 0 || to < 0) return
  // Openers know what the bundles give them, and load it only when it is wanted.
  const isBundle = /^game\/features\/[^/]+$/.test(target)
  // Only the bundle's folder itself counts: a type from game/features/mail passes, one from a file
  // within it goes on to the layer check.
  if (typeOnly && isBundle && inside(file, 'game/core/openers')) return
  // A higher index lies further up: game/battle (7) may not import game/scenes (8), while
  // game/home (9) may import game/battle.
  if (to > from) return `${LAYERS[to]} lies above it: it may import ${LAYERS.slice(0, from + 1).join(', ')}`
  const [own, other] = [featureOf(file), featureOf(target)]
  // All features share one layer, so the comparison above lets them through to each other.
  if (own && other && own !== other) return 'a feature may not import another: open it through its entry'
}

function checkFile(root: string, file: string): string[] {
  return importsOf(file, readFileSync(join(root, file), 'utf8')).flatMap(({ line, target, typeOnly }) => {
    // Whatever does not begin with a dot counts as a package and keeps its name as the path.
    const isPackage = !target.startsWith('.')
    const path = isPackage
      ? target
      : relative(root, resolve(root, dirname(file), target)).replaceAll('\\', '/')
    const why = objection(file, path, typeOnly, isPackage)
    return why ? [`${file}:${line} imports ${path}: ${why}`] : []
  })
}

// Tests import this module for its functions, and that must not set off a check of the whole tree.
if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const root = resolve(import.meta.dirname, '../..')
  const files = ['engine', 'framework', 'game', 'server', 'tools']
    .filter((folder) => existsSync(join(root, folder)))
    .flatMap((folder) =>
      readdirSync(join(root, folder), { encoding: 'utf8', recursive: true }).map(
        (file) => `${folder}/${file}`,
      ),
    )
    .filter((file) => file.endsWith('.ts'))
    .map((file) => file.replaceAll('\\', '/'))
  const faults = files.flatMap((file) => checkFile(root, file))
  for (const fault of faults) console.error(fault)
  console.log(
    faults.length ? `${faults.length} imports cross the layers.` : `Layers: ${files.length} files, all fine.`,
  )
  process.exitCode = faults.length ? 1 : 0
}
