import type { Attributes } from '../../power'
import { DAY } from '../../time'
import { FashionSex, FashionType } from '../kinds'
import { part } from '../ruler'
import { byId } from './table'

export interface FashionRow extends Attributes {
  id: number
  name: string
  /** The item that it is; the same number. */
  propId: number
  type: number
  grade: number
  sex: number
  /** "2": shown to owners only; "3": never. */
  show: string
  platform?: number
  limitScene?: string
  order: number
  /** Seconds until it is gone. */
  time?: number
  /** Durability of a new one, and what another of it restores. */
  count: number
  label?: number
  /** Of faces: the parts that they replace, all others vanish. Of hair: "1" when none of it falls behind the shoulders. */
  skin?: string
}

/** Costumes are made for men, for women or for both. */
export const isMadeFor = ({ sex }: FashionRow, wearer: number): boolean =>
  sex === FashionSex.MIXED || sex === wearer

const { CLOTHES, HAIR, FACE } = FashionType
const { MAN, WOMAN, MIXED } = FashionSex

/** Of the wardrobe's worth: clothes count only while they are worn, the others as soon as they are owned. */
const shares: Record<number, number[]> = {
  [CLOTHES]: [0.5, 0.4, 0.32, 0.25],
  [HAIR]: [0.3, 0.25, 0.2, 0.15],
  [FACE]: [0.2, 0.17, 0.13, 0.1],
}

/** Eyes, brows, mouth and nose are painted on it. */
const WHOLE_FACE = '5'

type Line = [id: number, name: string, type: number, grade: number, sex: number, more?: Partial<FashionRow>]

const lines: Line[] = [
  [210001, '青衫客', CLOTHES, 4, MAN],
  [210002, '踏雪袍', CLOTHES, 3, MAN],
  [210003, '玄甲将', CLOTHES, 2, MAN],
  [210004, '龙行九天', CLOTHES, 1, MAN],
  [210011, '碧罗裙', CLOTHES, 4, WOMAN],
  [210012, '踏雪裘', CLOTHES, 3, WOMAN],
  [210013, '红妆将', CLOTHES, 2, WOMAN],
  [210014, '凤舞九天', CLOTHES, 1, WOMAN],
  [230001, '桃花妆', FACE, 4, MIXED, { skin: WHOLE_FACE }],
  [230002, '傩戏面', FACE, 2, MIXED, { skin: WHOLE_FACE, show: '2' }],
  [250001, '束发冠', HAIR, 4, MIXED],
  [250002, '散发狂歌', HAIR, 3, MAN, { time: 7 * DAY }],
  [250011, '堕马髻', HAIR, 4, WOMAN],
  [250012, '惊鹄髻', HAIR, 3, WOMAN],
]

export const fashion = byId(
  lines.map(([id, name, type, grade, sex, more], at): FashionRow => {
    const share = shares[type]![grade - 1]!
    const row = { id, name, propId: id, type, grade, sex, show: '1', order: at + 1, count: 100 }
    return { ...row, ...part(40, 0.2 * share, 0.1 * share, 0.1 * share), ...more }
  }),
)
