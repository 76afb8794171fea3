import { getConfig } from '../../../../framework/data/tables'
import type { GuideBit } from '../../../shared/guideBits'
import type { TalkRole } from '../../../ui/guideTalk/guideTalkView'
import { guideArray } from '../steps/series'

export const companion = 34

/** What is said in a guide, line by line, and by whom. */
export function plotOf(bit: GuideBit): { talks: string[]; roles: TalkRole[] } {
  const plot = getConfig('guide_json', guideArray.indexOf(bit))?.plot ?? []
  return { talks: plot.map(({ text }) => text), roles: plot.map(({ t, music }) => ({ t, music })) }
}
