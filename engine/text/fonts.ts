import { everyone } from '../events/failures'
import type { TextStyle } from './textElement'

/** Families in use besides a label's own: the game's font, under which Chinese shows on machines that have none. */
export const fontDefaults = { family: 'sans-serif', size: 30 }

const generic = new Set(['serif', 'sans-serif', 'monospace', 'cursive', 'fantasy', 'system-ui'])
const arrivals = new Set<() => void>()
let version = 0

/** Grows with each font that arrives: what was measured before is out of date. */
export function fontVersion(): number {
  return version
}

/** Hears of every font that arrives. */
export function onFont(listener: () => void): void {
  arrivals.add(listener)
}

/**
 * Gives a family name a font file; resolves when it can be used. The weight is the file's own: some browsers thicken bold texts
 * of a font that is said to be a normal one, and make them wider, however bold its letters are.
 */
export async function addFace(family: string, url: string | ArrayBuffer, weight = 'normal'): Promise<void> {
  const source = typeof url === 'string' ? `url(${JSON.stringify(url)})` : url
  const face = new FontFace(family, source, { weight })
  await face.load()
  document.fonts.add(face)
}

/** The same for a font of labels. Those already shown are drawn anew. */
export async function mapFont(family: string, url: string | ArrayBuffer, weight = 'normal'): Promise<void> {
  await addFace(family, url, weight)
  announceFonts()
}

/** The same for signs that are rarely needed: the file is fetched when the first of them is drawn that no other font has. */
export async function offerFont(family: string, url: string, weight = 'normal'): Promise<void> {
  const face = new FontFace(family, `url(${JSON.stringify(url)})`, { weight })
  document.fonts.add(face)
  await face.loaded
  announceFonts()
}

/** The same for a font that the page itself has brought; without it nothing changes. */
export async function usePageFont(family: string, sign: string): Promise<void> {
  await document.fonts.load(`16px ${JSON.stringify(family)}`, sign)
  announceFonts()
}

export function setDefaultFamily(family: string): void {
  if (family === fontDefaults.family) return
  fontDefaults.family = family
  announceFonts()
}

function announceFonts(): void {
  version++
  everyone(arrivals, (listener) => listener())
}

const cssFonts = new Map<string, string>()

/** The style as canvas and page inputs take it. */
export function cssFont(style: TextStyle): string {
  const { size = fontDefaults.size, fontFamily = '', bold, italic } = style
  const key = `${size}|${bold ? 1 : 0}${italic ? 1 : 0}|${fontFamily}|${fontDefaults.family}`
  let css = cssFonts.get(key)
  if (!css) {
    css = `${italic ? 'italic ' : ''}${bold ? 'bold ' : ''}${size}px ${familyList(fontFamily)}`
    cssFonts.set(key, css)
  }
  return css
}

function familyList(own: string): string {
  const families = [...own.split(','), ...fontDefaults.family.split(','), 'sans-serif']
  const names = families.map((name) => name.trim().replace(/^["']|["']$/g, '')).filter(Boolean)
  return [...new Set(names)].map((name) => (generic.has(name) ? name : JSON.stringify(name))).join(', ')
}
