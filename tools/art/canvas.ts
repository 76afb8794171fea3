import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import {
  type Canvas,
  createCanvas,
  GlobalFonts,
  Path2D,
  PngFilter,
  type SKRSContext2D,
} from '@napi-rs/canvas'
import { OWN_ICONS } from './brush/ownIcons'

export type { Canvas }
export type Pen = SKRSContext2D

const require = createRequire(import.meta.url)
const fontFile = (path: string) => require.resolve(`@expo-google-fonts/${path}`)

/** Brush for great titles, Title for headings and buttons, Body for running text. */
export const FONT_FILES = {
  Brush: fontFile('ma-shan-zheng/400Regular/MaShanZheng_400Regular.ttf'),
  Title: fontFile('zcool-xiaowei/400Regular/ZCOOLXiaoWei_400Regular.ttf'),
  Body: fontFile('noto-serif-sc/600SemiBold/NotoSerifSC_600SemiBold.ttf'),
}
export type FontName = keyof typeof FONT_FILES

let lettered = false

/** Fonts take a while to read, so only the first picture with words pays for them. */
export function useFonts(): void {
  if (lettered) return
  for (const [name, path] of Object.entries(FONT_FILES)) GlobalFonts.registerFromPath(path, name)
  lettered = true
}

export function sheet(width: number, height: number): { canvas: Canvas; pen: Pen } {
  const canvas = createCanvas(Math.ceil(width), Math.ceil(height))
  return { canvas, pen: canvas.getContext('2d') }
}

/** Written quickly rather than small: players get WebP in its place. */
export const asPng = (canvas: Canvas): Promise<Buffer> =>
  canvas.encode('png', { compressionLevel: 1, filters: PngFilter.Sub })

/** Draws on a sheet of its own and lays that down, so that erasing and blending don't touch what is below. */
export function onLayer(
  pen: Pen,
  width: number,
  height: number,
  draw: (pen: Pen) => void,
  opacity = 1,
): void {
  const layer = sheet(width, height)
  draw(layer.pen)
  pen.save()
  pen.globalAlpha = opacity
  pen.drawImage(layer.canvas, 0, 0)
  pen.restore()
}

interface IconSet {
  icons: Record<string, { body: string }>
}
let icons: IconSet['icons'] | undefined

function iconSet(): IconSet['icons'] {
  icons ??= (
    JSON.parse(readFileSync(require.resolve('@iconify-json/game-icons/icons.json'), 'utf8')) as IconSet
  ).icons
  return icons
}

export const hasIcon = (name: string): boolean => name in OWN_ICONS || name in iconSet()

/** Icon names that share a word with a mistyped one. */
export function iconsLike(name: string): string[] {
  const words = name.split('-').filter((word) => word.length > 2)
  return [...Object.keys(OWN_ICONS), ...Object.keys(iconSet())]
    .filter((known) => words.some((word) => known.includes(word)))
    .slice(0, 5)
}

/** An icon as a path 512 wide. */
export function iconPath(name: string): Path2D {
  const path = OWN_ICONS[name] ?? iconSet()[name]?.body.match(/ d="([^"]+)"/)?.[1]
  if (!path) throw new Error(`No icon is called "${name}"`)
  return new Path2D(path)
}
