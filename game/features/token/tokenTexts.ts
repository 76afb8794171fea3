import { tr } from '../../../framework/data/locale'
import { colorHtml } from '../../core/view/format'
import { getJueXuePowerCost } from '../../models/newWuxue/jueXueRules'
import { TokenItemModel } from '../../models/token/tokenItemModel'

type Bonus = { duration?: number; frequency?: number; reply?: number } | null | undefined

const green = '#58B431'
const grey = '#868686'

const seconds = (bonus: Bonus) => colorHtml(`${bonus?.duration ?? 0}${tr('main@sec')}`, green)
const times = (bonus: Bonus) => colorHtml(tr('main@times', { num: bonus?.frequency ?? 0 }), green)

/** What the player has of all tokens together. */
export function totalLines(): string[] {
  const used = TokenItemModel.getUseToken()?.c
  const saved = colorHtml(`-${TokenItemModel.getJuexueReducePower()}`, green)
  const cost = colorHtml(`${getJueXuePowerCost()}${tr('token@dian')}`, green)
  return [
    tr('token@info0', { 0: seconds(used) }),
    tr('token@info1', { 0: times(used) }),
    tr('token@info2', { 0: saved, 1: cost }),
  ]
}

/** What one token gives, and whether it does: two of the three only while it is worn. */
export function tokenLines(token: TokenItemModel): string[] {
  const activated = colorHtml(tr('token@yijihuo'), green)
  let worn = ''
  if (token.isHas && TokenItemModel.getUseToken())
    worn = token.isUse ? activated : colorHtml(tr('token@weijihuo'), grey)
  return [
    tr('token@info0', { 0: seconds(token.c) }) + worn,
    tr('token@info1', { 0: times(token.c) }) + worn,
    tr('token@info3', { 0: colorHtml(`-${token.c?.reply ?? 0}`, green) }) + (token.isHas ? activated : ''),
  ]
}
