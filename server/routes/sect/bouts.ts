import { FightHeadType } from '../../../game/shared/fight'
import { isReadyToRise } from '../../../game/shared/growth/positions'
import { groupPosition } from '../../../game/shared/growth/rows/groupPosition'
import { usual } from '../../../game/shared/growth/usual'
import { PropId } from '../../../game/shared/propIds'
import { allSects, sectPeople } from '../../../game/shared/world/sects'
import { enrol, ownSect } from '../../features/sects'
import { duel } from '../../fight/duel'
import { newFighter, personFighter, playerFighter } from '../../fight/fighters'
import type { Fighter } from '../../fight/place'
import { Refusal, Status } from '../../refusal'
import { give } from '../../world/holdings'
import { playerHas } from '../../world/player'
import type { Routes } from '../route'

declare module '../../world/player' {
  interface Player {
    /** Which of the sects' people have lost a bout against the player today. */
    outfought: number[]
  }
}
const nobody = () => ({ outfought: [] })
playerHas(nobody, { day: nobody })

const COINS_A_LEVEL = 50
/** Of what is usual at a level: whoever has earned a position can win it. */
const GUARD = 0.8

export const boutRoutes = {
  /** A bout with somebody of a sect; the first victory of a day is paid. */
  'gp.r': ({ world, player, params }) => {
    const id = params.int('npcId')
    const person = sectPeople.find((row) => row.id === id)
    if (!person) throw new Refusal(Status.failed, '此人无意切磋')
    const record = duel(playerFighter(world, player), personFighter(person), Math.random)
    const isPaid = record.fightResult.isWin && !player.outfought.includes(id)
    if (isPaid) player.outfought.push(id)
    const coins = { propId: PropId.sc, num: COINS_A_LEVEL * player.i.lv }
    return { ...record, award: isPaid ? give(player, [coins]) : [] }
  },

  /** For the next position in the sect, against one of its guards. */
  'gp.v': ({ world, player }) => {
    const sect = ownSect(player)
    const { i } = player
    const [row, next] = [groupPosition[i.pos]!, groupPosition[i.pos + 1]]
    if (!next) throw new Refusal(Status.failed, '已是最高职位')
    if (!isReadyToRise(row, i)) throw new Refusal(Status.failed, '尚未满足晋升条件')
    const record = duel(playerFighter(world, player), guardOf(sect, row.lv), Math.random)
    if (!record.fightResult.isWin) return { ...record, award: [] }
    enrol(player, sect, next.id)
    return { ...record, award: give(player, next.awards) }
  },
} satisfies Routes

function guardOf(group: number, lv: number): Fighter {
  const { defender: id } = allSects[group - 1]!
  const { atk = 0, def = 0, hp = 0 } = usual(lv).total
  const strength = { atk: GUARD * atk, def: GUARD * def, hp: Math.round(GUARD * hp) }
  return newFighter({ id, cId: id, type: FightHeadType.GroupDefMonster_Npc, lv, group }, strength)
}
