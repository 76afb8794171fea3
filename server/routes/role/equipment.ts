/*
 * Handles what a player does with equipment: wearing, identifying, strengthening, smelting and
 * trading pieces. A worn piece stays in player.equipList, and its slot in player.i.equip holds
 * only the cId beside the position's own level, so removing a piece first needs a check that no
 * slot names it. A thrown Refusal takes back what the request has changed, which lets handlers pay
 * or remove before later steps. Putting pieces on ends in reachTiers, which pays for newly reached
 * mastery.
 */
import { oneOf } from '../../../game/shared/chance'
import { equipMasterOf, pieceWorth, wornPieces } from '../../../game/shared/growth/equipment'
import type { PieceRecord } from '../../../game/shared/growth/holdings'
import { equipKind, equipPositions } from '../../../game/shared/growth/rows/equip'
import { equipChange } from '../../../game/shared/growth/rows/equipChange'
import { equipMaster } from '../../../game/shared/growth/rows/equipMaster'
import { count as numbers } from '../../../game/shared/growth/rows/table'
import { writtenRows } from '../../../game/shared/growth/rows/tables'
import { equipMasterDue, strengthStep, wearLevel } from '../../../game/shared/growth/steps'
import { parsePrizes } from '../../../game/shared/prizes'
import type { AwardRow } from '../../../game/shared/tables'
import { identify, isIdentified, receivePiece, rollPiece, smelted } from '../../features/pieces'
import { badParam, failureReply, Refusal, Status } from '../../refusal'
import { count } from '../../world/counters'
import { give } from '../../world/holdings'
import type { Player } from '../../world/player'
import { pay } from '../../world/steps'
import { plain } from '../../world/tracked'
import type { Routes } from '../route'

/** The classes that players may have smelted as they find them. */
const CLASSES = 6

export const equipmentRoutes = {
  /** Puts on a piece, or with 0 the best of everything. */
  'e.a': ({ player, params }) => {
    const cId = params.int('cId')
    const pieces = cId ? [pieceOf(player, cId)] : bestPieces(player)
    // Slots are written only after the level check has passed for the whole set, so one piece that
    // is too high keeps all of them off.
    for (const piece of pieces) if (!isIdentified(piece)) identify(piece, Math.random)
    // What a piece turned out to be stays known, even if it cannot be worn yet.
    if (pieces.some((piece) => !isWearable(player, piece))) return failureReply(tooHigh())
    for (const piece of pieces) player.i.equip[equipKind(piece.eId).position]!.cId = piece.cId
    return { awds: reachTiers(player) }
  },

  'e.h': ({ player, params }) => {
    const piece = pieceOf(player, params.int('cId'))
    if (isIdentified(piece)) throw new Refusal(Status.failed, '装备已鉴定')
    identify(piece, Math.random)
    return {}
  },

  /** Strengthens a position, whatever is worn there. */
  'e.d': ({ player, params }) => {
    const position = params.within('pos', 1, equipPositions.length)
    const slot = player.i.equip[position]!
    // The step is worked out from the slot as it stands, so the level may rise only after the
    // price is paid.
    pay(player, strengthStep(slot, position, writtenRows))
    slot.lv++
    return {}
  },

  'e.b': ({ player, params }) => {
    const chosen = new Set(params.ints('cIds'))
    const owned = plain(player.equipList)
    const pieces = owned.filter(({ cId }) => chosen.has(cId))
    if (!chosen.size) throw new Refusal(Status.failed, '请选择要熔炼的装备')
    // The set has dropped repeated ids, so a shortfall means an id is not owned: 5, 5 and 9 with
    // only 5 in the list gives one piece against a set of two.
    if (pieces.length < chosen.size) throw new Refusal(Status.failed, '装备不存在')
    if (pieces.some(({ cId }) => isWorn(player, cId))) throw new Refusal(Status.failed, '装备穿戴中')
    // Written before give, because owned was read earlier: assigning it afterwards would drop
    // whatever give might add to the list.
    player.equipList = owned.filter(({ cId }) => !chosen.has(cId))
    count(player, 'furnace', pieces.length)
    return { awds: give(player, smelted(pieces)) }
  },

  'e.c': ({ player, params }) => {
    const classes = params.ints('auto')
    if (classes.some((each) => each < 1 || each > CLASSES)) throw badParam('auto')
    player.i.autoSmelt = classes.sort((a, b) => a - b)
    return {}
  },

  /** Gives a piece for one of the same kind that is worn elsewhere. */
  'e.k': ({ player, params }) => {
    const piece = pieceOf(player, params.int('cId'))
    if (isWorn(player, piece.cId)) throw new Refusal(Status.failed, '装备穿戴中')
    const price = equipChange[piece.eId]
    if (!price) throw new Refusal(Status.failed, '该装备无法兑换')
    pay(player, { costs: parsePrizes(price.cost), lv: 0 })
    const { tier, grade, position } = equipKind(piece.eId)
    const others = equipPositions.filter((each) => each !== position)
    // indexOf goes by identity, so piece must be the very record that pieceOf found in
    // player.equipList.
    player.equipList.splice(player.equipList.indexOf(piece), 1)
    const other = oneOf(others, Math.random)
    const { cId, eId, coe, qlty } = receivePiece(player, rollPiece(tier, grade, other, Math.random))
    return { cId, awds: [{ propId: eId, num: 1, coe, qlty }] }
  },
} satisfies Routes

/**
 * Returned through failureReply instead of thrown, since a throw would also undo the
 * identification.
 */
const tooHigh = () => new Refusal(Status.levelLack, '等级不足，无法穿戴')

function pieceOf({ equipList }: Player, cId: number): PieceRecord {
  const piece = equipList.find((owned) => owned.cId === cId)
  if (!piece) throw new Refusal(Status.failed, '装备不存在')
  return piece
}

const isWorn = ({ i }: Player, cId: number) => Object.values(i.equip).some((slot) => slot.cId === cId)

const isWearable = ({ i }: Player, piece: PieceRecord) => wearLevel(piece, writtenRows) <= i.mlv

/** For each position a piece that is plainly better than the worn one, where there is any. */
function bestPieces(player: Player): PieceRecord[] {
  const known = plain(player)
  const worn = wornPieces(known)
  const best = new Map<number, { cId: number; worth: number }>()
  for (const piece of known.equipList) {
    const { position } = equipKind(piece.eId)
    const present = worn.get(String(position))
    // An unidentified piece is considered only for a position where nothing is worn.
    if (!isWearable(known, piece) || (present && !isIdentified(piece))) continue
    const worth = pieceWorth(piece, writtenRows)
    // The mark to beat is the best found so far, else the worn piece, else 0. With 100 worn,
    // pieces worth 100, 120 and 110 leave the one of 120; a tie changes nothing.
    const least = best.get(position)?.worth ?? (present ? pieceWorth(present, writtenRows) : 0)
    if (worth > least) best.set(position, { cId: piece.cId, worth })
  }
  // The search only reads the plain view; the records are fetched again from player because e.a
  // may still identify them.
  return [...best.values()].map(({ cId }) => pieceOf(player, cId))
}

/** The mastery of equipment comes by itself; every tier on the way is paid. */
function reachTiers(player: Player): AwardRow[] {
  const reached = equipMasterOf(player.i)
  // With tier 2 reached and 5 due, tiers 3, 4 and 5 are paid together. A lower due returns early,
  // so mastery is not lowered here.
  const due = equipMasterDue(plain(player), writtenRows)
  if (due <= reached) return []
  player.i.equipMaster = due
  return give(
    player,
    numbers(reached + 1, due).flatMap((tier) => parsePrizes(equipMaster[tier]!.award)),
  )
}
