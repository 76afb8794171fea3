import { FightHeadType } from '../../game/shared/fight'
import { FunKey } from '../../game/shared/funKey'
import { functions } from '../../game/shared/growth/rows/functions'
import { PropId } from '../../game/shared/propIds'
import { FIRST_SWEEP, STAGES, SWEEP_PRICE, SWEEPS } from '../../game/shared/tower'
import type { UserRecord } from '../../game/shared/userRecord'
import { towerFloors } from '../../game/shared/world/tower'
import { duel } from '../fight/duel'
import { playerFighter, rowFighter } from '../fight/fighters'
import { Refusal, Status } from '../refusal'
import { isResident } from '../world/areas'
import { needFunction } from '../world/functions'
import { give, owned, take } from '../world/holdings'
import { playerHas } from '../world/player'
import { hasBoard, inArea } from './ranks'
import type { Routes } from './route'

declare module '../world/player' {
  interface Player {
    /** Highest floor cleared and ever reached, daily rewards taken. */
    tower: { f: number; mf: number; t: number }
  }
}
playerHas(() => ({ tower: { f: 0, mf: 0, t: 0 } }), {
  day({ tower }) {
    tower.t = 0
  },
})

/** Nobody of this level has come far yet. */
const SOONEST = 14

/** About as far as somebody of this level gets; each of those who live here has stopped at another floor. */
const usualFloor = ({ lv, uId }: UserRecord): number =>
  lv < functions[FunKey.dayanta]!.lv! ? 0 : STAGES * (lv - SOONEST) + (uId % STAGES)

hasBoard(
  'dyTower',
  inArea((player) => (isResident(player) ? usualFloor(player.i) : player.i.dyFloor)),
)

export const towerRoutes = {
  'dy.a': ({ player, view }) =>
    view.follow('Tower.getInfo', () => ({ i: player.tower, ext: player.i.nextDayTime })),

  /** A fight against whoever keeps the next floor. */
  'dy.d': ({ world, player, params }) => {
    needFunction(player, FunKey.dayanta)
    const { tower, i } = player
    const id = params.int('cId')
    const floor = towerFloors[id]
    if (!floor || id !== tower.f + 1) throw new Refusal(Status.failed, '尚未到达此层')
    const keeper = rowFighter(floor.bossId, FightHeadType.Boss, floor.bossId)
    const record = duel(playerFighter(world, player), keeper, Math.random)
    if (!record.fightResult.isWin) return { ...record, awds: [] }
    tower.f = i.dyFloor = id
    tower.mf = Math.max(tower.mf, id)
    return { ...record, awds: give(player, floor.awards) }
  },

  /** What the highest floor brings each day: once for nothing, and once more for a token or diamonds. */
  'dy.b': ({ player }) => {
    const { tower } = player
    if (tower.f < FIRST_SWEEP) throw new Refusal(Status.failed, '尚未解锁每日奖励')
    if (tower.t >= SWEEPS) throw new Refusal(Status.failed, '今日奖励已领完')
    if (tower.t && owned(player, PropId.towerItem)) take(player, PropId.towerItem, 1)
    else if (tower.t) take(player, PropId.gc, SWEEP_PRICE)
    tower.t++
    return { awds: give(player, towerFloors[tower.f]!.dailyAwards) }
  },
} satisfies Routes
