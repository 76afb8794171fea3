import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { PropModel } from '../../core/items/propModel'
import { getUserField } from '../../core/player/userField'
import { randomItem } from '../../core/util/lists'
import { Gender } from '../../shared/avatar'
import { RENAME_COST } from '../../shared/names'
import { PropId } from '../../shared/propIds'
import { confirmWithCost } from '../views/confirms'
import { cleanInputText, encodeText } from './inputCheck'

/** For somebody of the player's sex; nothing where the table of names is missing. */
export function randomName(): string | undefined {
  const rows = Object.values(getConfig('name_json') ?? {})
  const given = getUserField('sex') === Gender.male ? 'name_m' : 'name_f'
  return rows.length ? randomItem(rows).name1 + randomItem(rows)[given] : undefined
}

/** What was typed as a name, and how it is sent. Nothing: the player has been told what is wrong with it. */
export function readName(text: string, longest: number): { name: string; sent: string } | undefined {
  const typed = text.trim()
  if (!typed) tooltipTR('guide@nameTip1')
  else if (typed.length > longest) tooltipTR('guide@nameTip4', { v: longest })
  else {
    const name = cleanInputText(typed, true)
    const sent = /[<@%]/.test(typed) ? undefined : encodeText(name)
    if (sent) return { name, sent }
    tooltipTR('guide@nameTip2')
  }
  return undefined
}

/** A new name takes a card, or ingots if the player agrees. */
export async function paysForName(): Promise<boolean> {
  if (PropModel.getNum(PropId.gaiming)) return true
  const question = tr('main@propLack', { prop: PropModel.getName(PropId.gaiming) })
  if ((await confirmWithCost(question, PropId.gc, RENAME_COST)) !== 'yes') return false
  return PropModel.hasEnoughGc(RENAME_COST, true)
}
