import type { AwardRow, WonRow } from '../../game/shared/tables'

/** What became of something won, and what came with it. */
export interface Arrival extends Omit<WonRow, keyof AwardRow> {
  gifts?: AwardRow[]
}

/** All of it is something else now. */
export const became = (num: number, toId: number, toNum: number): Arrival => ({ toId, toNum, tranNum: num })
