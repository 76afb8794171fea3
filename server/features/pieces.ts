import { between, oneOf, type Random, weighted } from '../../game/shared/chance'
import { pieceWorth, wornPieces } from '../../game/shared/growth/equipment'
import type { PieceRecord } from '../../game/shared/growth/holdings'
import { equipId } from '../../game/shared/growth/ids'
import { COEFFICIENTS, equipGrades, equipKind } from '../../game/shared/growth/rows/equip'
import {
  additionEntries,
  levelEntries,
  propertyEntries,
  talentEntries,
} from '../../game/shared/growth/rows/equipEntry'
import { writtenRows } from '../../game/shared/growth/rows/tables'
import { smeltYield } from '../../game/shared/growth/smelting'
import { PropId } from '../../game/shared/propIds'
import type { AwardRow, WonRow } from '../../game/shared/tables'
import { count, counts } from '../world/counters'
import { type Player, playerHas } from '../world/player'

declare module '../world/player' {
  interface Player {
    /** How many pieces of equipment the player has ever had. */
    pieces: number
  }
}

counts('furnace')
playerHas(() => ({ pieces: 0 }))

/** A number never comes back: told of its removal and return at once, a client would keep the former piece. */
export const nextPiece = (player: Player): number => ++player.pieces

/** A piece as it is found: its entries are there, and nobody knows them yet. Whoever gets it gives it its number. */
export function rollPiece(tier: number, grade: number, position: number, random: Random): PieceRecord {
  const [least, most] = COEFFICIENTS
  const { quality, entries } = equipGrades[grade - 1]!
  return {
    cId: 0,
    eId: equipId(tier, position, grade),
    coe: between(least, most, random),
    qlty: quality,
    entries: Array<number>(entries).fill(0),
  }
}

/** The player has it from now on, under a number of its own. */
export function receivePiece(player: Player, piece: PieceRecord): PieceRecord {
  const own = { ...piece, cId: nextPiece(player) }
  player.equipList.push(own)
  return own
}

/**
 * Adds found pieces to the player's. Those of a grade that he wants smelted at once, and that are no better than what he
 * wears, only leave their remains.
 */
export function findPieces(
  player: Player,
  eId: number,
  num: number,
  random: Random,
): { rows: WonRow[]; remains: AwardRow[] } {
  const { tier, position, grade } = equipKind(eId)
  const broken: PieceRecord[] = []
  const rows = Array.from({ length: num }, (): WonRow => {
    const piece = rollPiece(tier, grade, position, random)
    const row: WonRow = { propId: eId, num: 1, coe: piece.coe, qlty: piece.qlty }
    if (!player.i.autoSmelt.includes(grade) || isBetter(player, piece, position)) {
      receivePiece(player, piece)
      return row
    }
    count(player, 'furnace')
    broken.push(piece)
    return { ...row, eBreak: 1 }
  })
  return { rows, remains: smelted(broken) }
}

function isBetter(player: Player, piece: PieceRecord, position: number): boolean {
  const worn = wornPieces(player).get(String(position))
  return !worn || pieceWorth(piece, writtenRows) > pieceWorth(worn, writtenRows)
}

/** What the furnace gives back for these. */
export function smelted(pieces: readonly PieceRecord[]): AwardRow[] {
  const sum = { coins: 0, stones: 0 }
  for (const { eId } of pieces) {
    const { tier, grade } = equipKind(eId)
    const { coins, stones } = smeltYield(tier, grade)
    sum.coins += coins
    sum.stones += stones
  }
  return [
    { propId: PropId.rlc, num: sum.coins },
    { propId: PropId.qianghuashi, num: sum.stones },
  ]
}

export const isIdentified = ({ entries = [] }: PieceRecord): boolean => !entries.includes(0)

/** Shows what a piece can do beside its attributes. */
export function identify(piece: PieceRecord, random: Random): void {
  const kinds = [propertyEntries(equipKind(piece.eId).tier), talentEntries, additionEntries, levelEntries]
  const percents = [55, 25, 15, 5]
  piece.entries = (piece.entries ?? []).map(() => {
    const kind = weighted(percents, random)
    // A piece is made lighter to wear only once.
    if (kinds[kind] === levelEntries) percents[kind] = 0
    return oneOf(kinds[kind]!, random).id
  })
}
