/*
 * Splits a player's partner records by af: above 0 counts as met, the rest as unmet. Once meet has
 * run, partnerOf finds the record only if the disposition it copied is above 0.
 */
import type { PartnerRecord } from '../../game/shared/growth/holdings'
import { item } from '../../game/shared/growth/rows/item'
import { npcPartnerLv, partnerPeople } from '../../game/shared/growth/rows/partner'
import { Refusal, Status } from '../refusal'
import type { Player } from '../world/player'

export const metOf = ({ partner }: Player): PartnerRecord[] => partner.filter(({ af }) => af > 0)

export const unmetOf = ({ partner }: Player): PartnerRecord[] => partner.filter(({ af }) => af <= 0)

/** Of somebody who keeps the player company. */
export function partnerOf(player: Player, cId: number): PartnerRecord {
  const record = metOf(player).find((partner) => partner.cId === cId)
  if (!record) throw new Refusal(Status.failed, '暂未结识红颜')
  return record
}

/** They know each other from now on. */
export function meet(record: PartnerRecord): void {
  record.af = partnerPeople.find(({ id }) => id === record.cId)!.disposition
  record.lv = 1
}

/**
 * Quality is read from the item named as cost in the partner's npcPartnerLv row.
 */
export const qualityOf = (cId: number): number => item[npcPartnerLv[cId]!.cost]!.quality
