import { tr } from '../../../../framework/data/locale'
import { singleton } from '../../../../framework/runtime/singleton'
import { PropModel } from '../../../core/items/propModel'
import { getUserField } from '../../../core/player/userField'
import { getGradeName } from '../../../core/view/wording'
import {
  JueXueRules,
  rateText,
  type UltimateInfo,
  type UltimateKind,
} from '../../../models/newWuxue/jueXueRules'
import { parsePrizes } from '../../../shared/prizes'
import { PropId } from '../../../shared/propIds'

export const TOP_LEVEL = 11

export const levelOf = (kind: UltimateKind): number => getUserField('cardSkill')?.[kind] ?? 0

/** Players count from the first step after learning it. */
export const gradeOf = (level: number): number => Math.max(0, level - 1)

/** The sect teaches only as far as one's position goes. */
export const isTaught = (level: number): boolean => getUserField('pos') > gradeOf(level)

/** One that is not learnt reads like the first level. */
export const infoOf = (kind: UltimateKind, level: number, showPower = false): UltimateInfo =>
  singleton(JueXueRules).conf(getUserField('group'), Math.max(1, level), false, kind, showPower)

/** Books for the next step, and those that the player has. */
export function priceOf(kind: UltimateKind): { cost: number; has: number } {
  const { cost } = infoOf(kind, Math.min(TOP_LEVEL, levelOf(kind) + 1))
  return { cost: parsePrizes(cost)[0]?.num ?? 0, has: PropModel.getNum(PropId.juexueLvUp) }
}

export const levelText = (level: number): string =>
  `(${level ? getGradeName(gradeOf(level)) : tr('wuxue@btnTip4')})`

export const speedText = ({ conf }: UltimateInfo): string => rateText(conf.rate!)

export const movieOf = (kind: UltimateKind): string =>
  `icon_unique_skill_${kind === 'def' ? 'def_' : ''}${getUserField('group')}_ske_json`
