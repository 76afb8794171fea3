/*
 * Answers the requests about treasures, whose records live in the player's bootyList. The handlers
 * find a record, let the treasure helpers raise it, open its boxes or melt its chips, and turn
 * surplus chips into a btc award. Growth is claimed separately: a counter is compared with what
 * the record has already claimed, and a daily tally on the record is set back by the hook
 * registered here.
 */
import { canClaim, stepOf } from '../../../game/shared/growth/book'
import type { BookRecord } from '../../../game/shared/growth/holdings'
import { boxOf } from '../../../game/shared/growth/ids'
import { BOOTY_STARS, booty } from '../../../game/shared/growth/rows/booty'
import { PropId } from '../../../game/shared/propIds'
import type { AwardRow, WonRow } from '../../../game/shared/tables'
import { meltChips, openTreasure, raiseTreasure } from '../../features/treasures'
import { Refusal, Status } from '../../refusal'
import { counted } from '../../world/counters'
import { owned, take } from '../../world/holdings'
import { type Player, playerHas } from '../../world/player'
import type { Routes } from '../route'

// The day hook clears only todayNum; `special`, the total claimed so far, has to survive or old
// steps could be claimed again.
playerHas(() => ({}), { day: claimAnew })

export const treasureRoutes = {
  /** Activates a treasure or raises it by a star. */
  'bt.a': ({ player, params }) => {
    const entry = knownEntry(player, params.int('id'))
    if (entry.lv >= BOOTY_STARS) throw new Refusal(Status.failed, '已达到最高星级')
    // raiseTreasure both tests and acts: a false result means that the chips did not suffice, so
    // it must not be called merely to ask.
    if (!raiseTreasure(player, entry)) throw new Refusal(Status.itemLack, '物品数量不足')
    return { awds: essence(meltChips(player, entry)) }
  },

  /** The player has seen them. */
  'bt.b': ({ player, params }) => {
    const ids = params.intOrInts('id')
    for (const entry of player.bootyList) if (entry.isNew && ids.includes(entry.id)) entry.isNew = 0
    return {}
  },

  /** As far as all chips go. */
  'bt.e': ({ player }) => {
    // The filter itself raises each treasure by its first star, so the list holds just those that
    // rose and the reply leaves out the others.
    const raised = player.bootyList.filter((entry) => raiseTreasure(player, entry))
    let melted = 0
    for (const entry of raised) {
      // The loop has no body because the call does the work; it ends when no further star can be
      // had. Melting comes after it, so that chips go into stars first.
      while (raiseTreasure(player, entry));
      melted += meltChips(player, entry)
    }
    return { ids: raised.map(({ id }) => id), awds: essence(melted) }
  },

  /** Opens all boxes. */
  'bt.f': ({ player }) => {
    const awds = Object.values(booty).flatMap(({ id }): WonRow[] => {
      const num = owned(player, boxOf(id))
      if (!num) return []
      take(player, boxOf(id), num)
      // openTreasure returns a list whose first element, if there is one, describes the surplus
      // that was converted. Without it the reply shows the treasure itself with the number of
      // boxes opened.
      const [left] = openTreasure(player, id, num)
      return [left ?? { propId: id, num }]
    })
    return { awds }
  },

  /** Claims a step that a treasure's counter has made. */
  'bt.h': ({ player, params }) => {
    const entry = knownEntry(player, params.int('id'))
    const row = booty[entry.id]!
    if (!canClaim(entry, row, counted(player, row.skillType ?? '')))
      throw new Refusal(Status.failed, '暂无可领取的成长')
    // `special` adds up the claimed steps: with a step of 10 it goes 10, 20, 30, while todayNum
    // counts the claims of the day.
    entry.special += stepOf(row)
    entry.todayNum++
    return {}
  },
} satisfies Routes

/**
 * Returns the record from the list, not a copy, so handlers change the player by changing the
 * result.
 */
function knownEntry({ bootyList }: Player, id: number): BookRecord {
  const entry = bootyList.find((each) => each.id === id)
  if (!entry) throw new Refusal(Status.failed, '尚未获得该奇珍')
  return entry
}

const essence = (num: number): AwardRow[] => (num ? [{ propId: PropId.btc, num }] : [])

function claimAnew({ bootyList }: Player) {
  for (const entry of bootyList) entry.todayNum = 0
  return {}
}
