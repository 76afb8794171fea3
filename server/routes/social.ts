import { isRedName } from '../../game/shared/killTitles'
import { stageOf } from '../fight/maps'
import { Refusal, Status } from '../refusal'
import { playersOf } from '../world/areas'
import { playerCard, playerRow, playerRows } from '../world/cards'
import { guildOf } from '../world/guilds'
import { personCard } from '../world/people'
import type { Player } from '../world/player'
import type { World } from '../world/world'
import type { Routes } from './route'

/** Somebody who can be gone after, with the scene where he is. */
const huntRow = (world: World, other: Player) => ({
  ...playerRow(world, other),
  stage: stageOf(world, other),
  isHide: 0,
})

export const socialRoutes: Routes = {
  'f.a': ({ world, player, view }) =>
    view.follow('Friend.getList', () => ({ l: playerRows(world, player.friends) })),

  'f.c': ({ world, player, view }) =>
    view.follow('Friend.getBlackList', () => ({ l: playerRows(world, player.blacklist) })),

  'uem.c': ({ world, player, clock, view }) => {
    player.enemies = player.enemies.filter((enemy) => enemy.until > clock.seconds)
    return view.follow('Enemy.getList', () => ({
      l: player.enemies.flatMap(({ uId, until, attempts }) => {
        const enemy = world.players.get(uId)
        return enemy ? { ...huntRow(world, enemy), tl: until, bnum: attempts } : []
      }),
    }))
  },

  /** Those of the area whom everybody may hunt, the worst first. */
  'by.c': ({ world, player }) => {
    const killers = playersOf(world, player.i.sId).filter(
      (other) => other !== player && isRedName(other.i.kill),
    )
    return {
      l: killers
        .sort((a, b) => b.i.kill - a.i.kill)
        .map((killer) => {
          const row = huntRow(world, killer)
          return { ...row, kill: killer.i.kill, status: row.online, killNum: killer.counts.slain ?? 0 }
        }),
      i: player.counts.arrest ?? 0,
    }
  },

  /** The page of a player: the viewer's own half and, for somebody else, the other's. */
  'f.b': ({ world, player, params }) => {
    const id = params.int('fId', player.i.uId)
    const card = (one: Player) => playerCard(one, guildOf(world, one)?.name)
    if (id === player.i.uId) return { u: card(player) }
    const other = world.players.get(id)
    const f = other ? card(other) : personCard(id)
    if (!f) throw new Refusal(Status.failed, '查无此人')
    return { u: card(player), f }
  },
}
