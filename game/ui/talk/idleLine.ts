import { getConfig } from '../../../framework/data/tables'
import { randomItem } from '../../core/util/lists'
import { PartnerModel } from '../../models/partner/partnerModel'
import type { NpcRow } from '../../shared/world/rows'

/** What somebody says when nothing is the matter. Companions have more to say the closer they are. */
export function randomNpcTalk(npc: number): string | undefined {
  const partner = PartnerModel.get(npc)
  const close = linesOf(partner?.lvConf ?? partner?.lvList[0])
  const lines = close.length ? close : linesOf(getConfig('npc_json', npc))
  return randomItem(lines)
}

const linesOf = (row?: Pick<NpcRow, 'talk1' | 'talk2' | 'talk3'> | null): string[] =>
  [row?.talk1, row?.talk2, row?.talk3].filter((line) => !!line) as string[]
