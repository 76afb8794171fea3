/*
 * Reads the points of a chart out of its skin and stores them in the table of chart positions for
 * one figure or many. wuxuePos finds skin and table under a root folder, parses the skin once,
 * files the same points under each figure and then rewrites the whole table. Run as a script, it
 * takes the working directory as root and builds the figures from the command line. A missing
 * skin, group or table throws before anything is written, so the old table stays as it was.
 */
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { parseArgs } from 'node:util'
import { DOMParser, type Element } from '@xmldom/xmldom'
import type { ChartPoints, Point } from '../../game/features/newWuxue/chart/chartPoints'
import { FashionType } from '../../game/shared/growth/kinds'
import { fashion } from '../../game/shared/growth/rows/fashion'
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

/**
 * Sects are filed by sect, position, sex, but fashions by the word "fashion", sex, id. Sect 4 in
 * position 4 for sex 1 is table[4][4][1]; fashion 119101 for the same sex is
 * table.fashion[1][119101].
 */
type ChartTable = Record<string, Record<string, Record<string, ChartPoints>>>

const books = 6

function readChartPoints(skin: string): ChartPoints {
  const root = new DOMParser().parseFromString(skin, 'text/xml').documentElement
  if (root?.tagName !== 'e:Skin') throw new Error('The chart skin must begin with <e:Skin>.')
  // Order in the skin matters: in the first group of the first group, the first child holds the
  // bends and the others are the points themselves. A missing level reaches groupsIn as undefined
  // and throws there.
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
  // Cuts towards zero, so "12.7" gives 12; a missing attribute or one that is no number, like
  // "50%", gives 0.
  const whole = (name: string) => Math.trunc(Number(element.getAttribute(name) ?? 0)) || 0
  return { x: whole('x'), y: whole('y') }
}

/** Puts a figure's points into the table; all other figures stay as they are. */
function setChartPoints(table: ChartTable, points: ChartPoints, figure: ChartFigure): void {
  if (figure.kind === 'sect') {
    table[figure.sect] ??= {}
    table[figure.sect]![figure.position] ??= {}
    table[figure.sect]![figure.position]![figure.sex] = points
    return
  }
  table.fashion ??= {}
  // Both sexes get their branch even if just one receives points, and without unisex the other sex
  // keeps what it had.
  for (const sex of [1, 2]) {
    table.fashion[sex] ??= {}
    if (figure.unisex || sex === figure.sex) table.fashion[sex]![figure.fashion] = points
  }
}

/** In a folder of its own, or beside its view among the sources. */
const skins = ['skins/wuxue/FullWuxue2Skin.exml', '../features/newWuxue/chart/FullWuxue2Skin.exml']

export function wuxuePos(root: string, ...figures: ChartFigure[]): void {
  const skin = skins.map((path) => join(root, path)).find(existsSync)
  if (!skin) throw new Error(`There is no ${skins[0]}.`)
  const points = readChartPoints(readFileSync(skin, 'utf8'))
  // In a folder of sources the tables lie beside the skins; in a built one they are among the assets.
  const file = ['assets/config', 'config']
    .map((folder) => join(root, folder, 'wuxuePosConf.json'))
    .find(existsSync)
  if (!file) throw new Error('There is no table assets/config/wuxuePosConf.json.')
  const table = JSON.parse(readFileSync(file, 'utf8'))
  for (const figure of figures) setChartPoints(table, points, figure)
  writeFileSync(file, JSON.stringify(table))
  console.log(points)
}

/** While all figures stand alike, one chart serves them all. */
function everybody(): ChartFigure[] {
  // The shared sex is no limit for clothes, since unisex files them under both; the sect figures
  // set their own, 2 × 7 × 8 = 112 of them.
  const figure = { sex: 1, sect: 0, position: 0, fashion: 0, unisex: true }
  const clothes = Object.values(fashion).filter(({ type }) => type === FashionType.CLOTHES)
  const places = [1, 2].flatMap((sex) =>
    [0, 1, 2, 3, 4, 5, 6].flatMap((sect) =>
      [1, 2, 3, 4, 5, 6, 7, 8].map((position) => ({ ...figure, kind: 'sect' as const, sex, sect, position })),
    ),
  )
  return [...places, ...clothes.map(({ id }) => ({ ...figure, kind: 'fashion' as const, fashion: id }))]
}

if (isScript(import.meta.url)) {
  const { values } = parseArgs({
    options: {
      sex: { type: 'string', default: '1' },
      sect: { type: 'string', default: '4' },
      position: { type: 'string', default: '4' },
      fashion: { type: 'string' },
      'one-sex': { type: 'boolean', default: false },
      everybody: { type: 'boolean', default: false },
    },
  })
  // Without a fashion the kind is "sect", so the fallback id goes unread; with one, sect and
  // position do.
  const one: ChartFigure = {
    sex: Number(values.sex),
    kind: values.fashion ? 'fashion' : 'sect',
    sect: Number(values.sect),
    position: Number(values.position),
    fashion: Number(values.fashion ?? 119101),
    unisex: !values['one-sex'],
  }
  wuxuePos(process.cwd(), ...(values.everybody ? everybody() : [one]))
}
