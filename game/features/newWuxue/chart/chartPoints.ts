import { getConfig } from '../../../../framework/data/tables'
import { getUserField } from '../../../core/player/userField'

export interface Point {
  x: number
  y: number
}

/** On a figure: six books and six points of the meridians, and where the lines that join them to their rows bend. */
export interface ChartPoints {
  wx: Point[]
  jm: Point[]
  wxl: Point[]
  jml: Point[]
}

type Figures = Record<string, Record<string, Record<string, ChartPoints>>>

/** There in every table. */
const usual = ['1', '2', '1'] as const

/** Figures differ by sect, position and sex, and by what they wear. */
export function chartOfPlayer(): ChartPoints {
  const { fashion, group, pos, sex } = getUserField()
  const figures = getConfig<Figures>('wuxuePosConf_json')
  const clothes = Number(Array.isArray(fashion) && fashion[2]) || 0
  const own = clothes > 0 ? figures.fashion?.[sex]?.[clothes] : figures[group]?.[pos || 1]?.[sex]
  if (own) return own
  if (clothes > 0) console.error(`服装${clothes}点线位置缺失,性别${sex}`)
  else console.error(`点线配置缺失${group}_${pos}_${sex}`)
  const [sect, position, man] = usual
  return figures[sect]![position]![man]!
}
