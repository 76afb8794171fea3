import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { parseArgs } from 'node:util'
import { DOMParser, type Element } from '@xmldom/xmldom'
import { isScript } from './script'

export interface ChartFigure {
  /** 1 male, 2 female. */
  sex: number
  /** A figure of a sect in one of its positions, or one that wears a fashion. */
  kind: 'sect' | 'fashion'
  sect: number
  position: number
  fashion: number
  /** The fashion's points hold for both sexes. */
  unisex: boolean
}

interface Point {
  x: number
  y: number
}

/** Books, meridian points, and where the lines that join them to the page bend. */
export interface ChartPoints {
  wx: Point[]
  jm: Point[]
  wxl: Point[]
  jml: Point[]
}

type ChartTable = Record<string, Record<string, Record<string, ChartPoints>>>

const books = 6

export function readChartPoints(skin: string): ChartPoints {
  const root = new DOMParser().parseFromString(skin, 'text/xml').documentElement
  if (root?.tagName !== 'e:Skin') throw new Error('The chart skin must begin with <e:Skin>.')
  const [lines, ...points] = groupsIn(groupsIn(groupsIn(root)[0])[0])
  const places = points.map(place)
  const bends = groupsIn(lines).map(place)
  return {
    wx: places.slice(0, books),
    jm: places.slice(books),
    wxl: bends.slice(0, books),
    jml: bends.slice(books),
  }
}

function groupsIn(element: Element | undefined): Element[] {
  if (!element) throw new Error('The chart skin lacks the groups that hold its points.')
  return [...element.childNodes].filter((node): node is Element => node.nodeName === 'e:Group')
}

function place(element: Element): Point {
  const whole = (name: string) => Math.trunc(Number(element.getAttribute(name) ?? 0)) || 0
  return { x: whole('x'), y: whole('y') }
}

/** Puts a figure's points into the table; all other figures stay as they are. */
export function setChartPoints(table: ChartTable, points: ChartPoints, figure: ChartFigure): void {
  if (figure.kind === 'sect') {
    table[figure.sect] ??= {}
    table[figure.sect]![figure.position] ??= {}
    table[figure.sect]![figure.position]![figure.sex] = points
    return
  }
  table.fashion ??= {}
  for (const sex of [1, 2]) {
    table.fashion[sex] ??= {}
    if (figure.unisex || sex === figure.sex) table.fashion[sex]![figure.fashion] = points
  }
}

export function wuxuePos(root: string, figure: ChartFigure): void {
  const points = readChartPoints(readFileSync(join(root, 'skins/wuxue/FullWuxue2Skin.exml'), 'utf8'))
  // In a folder of sources the tables lie beside the skins; in a built one they are among the assets.
  const file = ['assets/config', 'config']
    .map((folder) => join(root, folder, 'wuxuePosConf.json'))
    .find(existsSync)
  if (!file) throw new Error('There is no table assets/config/wuxuePosConf.json.')
  const table = JSON.parse(readFileSync(file, 'utf8'))
  setChartPoints(table, points, figure)
  writeFileSync(file, JSON.stringify(table))
  console.log(points)
}

if (isScript(import.meta.url)) {
  const { values } = parseArgs({
    options: {
      sex: { type: 'string', default: '1' },
      sect: { type: 'string', default: '4' },
      position: { type: 'string', default: '4' },
      fashion: { type: 'string' },
      'one-sex': { type: 'boolean', default: false },
    },
  })
  wuxuePos(process.cwd(), {
    sex: Number(values.sex),
    kind: values.fashion ? 'fashion' : 'sect',
    sect: Number(values.sect),
    position: Number(values.position),
    fashion: Number(values.fashion ?? 119101),
    unisex: !values['one-sex'],
  })
}
