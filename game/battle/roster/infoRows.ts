import { tr } from '../../../framework/data/locale'
import { cardBonus, doubleBonus } from '../../shared/killWorth'

/** One thing that makes a kill worth more, as the bar of the place explains it. */
interface BonusRow {
  title: string
  exp: string
}

interface Bonus {
  /** Without one it counts, but needs no words. */
  title?: string
  percent: number
}

/** What all of them come to. */
interface Worth {
  rows: BonusRow[]
  total: string
}

function sumUp(bonuses: Bonus[]): Worth {
  const total = bonuses.reduce((sum, { percent }) => sum + percent, 100)
  const rows = bonuses.flatMap(({ title, percent }) => (title ? [{ title, exp: `+${percent}%` }] : []))
  return { rows, total: `x${total}%` }
}

interface Experience {
  /** All players, the own one among them, and what each further one adds. */
  players: number
  each: number
  most: number
  hasCard: boolean
  /** Suits of the collection: their share, and whether any is complete. */
  suits: { percent: number; isActive: boolean }
  /** The name of what is doubled, while it is. */
  doubled: string | false
}

export function experienceWorth(of: Experience): Worth {
  const { players, each, most, hasCard, suits, doubled } = of
  return sumUp([
    ...(hasCard ? [{ title: tr('main@missionTip4'), percent: cardBonus }] : []),
    { title: suits.isActive ? tr('main@missionTip6') : undefined, percent: suits.percent },
    { title: tr('main@missionTip3', { v: players }), percent: Math.min(most, (players - 1) * each) },
    ...(doubled ? [{ title: tr('main@missionTip7', { v: doubled }), percent: doubleBonus }] : []),
  ])
}

/** The thing that the place is known for; `seat` is what the player's seat adds, if he holds it. */
export function dropWorth(name: string, isDoubled: boolean, seat: number | null): Worth {
  const double = { title: tr('main@missionTip7', { v: name }), percent: isDoubled ? doubleBonus : 0 }
  return sumUp([double, ...(seat === null ? [] : [{ title: tr('main@crossThreadName'), percent: seat }])])
}
