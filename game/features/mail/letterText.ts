import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { LetterText } from '../../shared/letters'

/** The words of a letter, by who writes or gets it, and what may be answered. */
export const findLetter = (npcId: number, msgId: number | string): LetterText | undefined =>
  getConfig('npc_json', npcId)?.mail?.find(({ id }) => id === Number(msgId))

export const letterText = (npcId: number, msgId: number | string): string =>
  tr(findLetter(npcId, msgId)?.desc ?? '')
