/*
 * Builds the HTML lines of the token panel, three about the player's totals and three about one
 * token. Both sets put durations and frequencies through seconds and times, which take a missing
 * bonus as 0, so a token without values still gets complete lines.
 */
import { tr } from '../../../framework/data/locale'
import { GREEN } from '../../core/view/colours'
import { colorHtml } from '../../core/view/format'
import { getJueXuePowerCost } from '../../models/newWuxue/jueXueRules'
import { TokenItemModel } from '../../models/token/tokenItemModel'

type Bonus = { duration?: number; frequency?: number; reply?: number } | null | undefined

const grey = '#868686'

const seconds = (bonus: Bonus) => colorHtml(`${bonus?.duration ?? 0}${tr('main@sec')}`, GREEN)
const times = (bonus: Bonus) => colorHtml(tr('main@times', { num: bonus?.frequency ?? 0 }), GREEN)

/** What the player has of all tokens together. */
export function totalLines(): string[] {
  // Undefined while no token is worn, and the first two lines then show 0.
  const used = TokenItemModel.getUseToken()?.c
  const saved = colorHtml(`-${TokenItemModel.getJuexueReducePower()}`, GREEN)
  const cost = colorHtml(`${getJueXuePowerCost()}${tr('token@dian')}`, GREEN)
  return [
    tr('token@info0', { 0: seconds(used) }),
    tr('token@info1', { 0: times(used) }),
    tr('token@info2', { 0: saved, 1: cost }),
  ]
}

/** What one token gives, and whether it does: two of the three only while it is worn. */
export function tokenLines(token: TokenItemModel): string[] {
  const activated = colorHtml(tr('token@yijihuo'), GREEN)
  // Stays empty for a missing token and also while no token is worn at all. If another token is
  // worn, an owned one gets the grey text.
  let worn = ''
  if (token.isHas && TokenItemModel.getUseToken())
    worn = token.isUse ? activated : colorHtml(tr('token@weijihuo'), grey)
  return [
    tr('token@info0', { 0: seconds(token.c) }) + worn,
    tr('token@info1', { 0: times(token.c) }) + worn,
    tr('token@info3', { 0: colorHtml(`-${token.c?.reply ?? 0}`, GREEN) }) + (token.isHas ? activated : ''),
  ]
}
