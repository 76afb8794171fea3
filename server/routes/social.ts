import { Refusal, Status } from '../refusal'
import { playerCard, playerRow, playerRows } from '../world/cards'
import { guildOf } from '../world/guilds'
import { personCard } from '../world/people'
import type { Player } from '../world/player'
import type { Routes } from './route'

export const socialRoutes: Routes = {
  'f.a': ({ world, player, view }) =>
    view.follow('Friend.getList', () => ({ l: playerRows(world, player.friends) })),

  'f.c': ({ world, player, view }) =>
    view.follow('Friend.getBlackList', () => ({ l: playerRows(world, player.blacklist) })),

  'uem.c': ({ world, player, clock, view }) => {
    player.enemies = player.enemies.filter((enemy) => enemy.until > clock.seconds)
    return view.follow('Enemy.getList', () => {
      const until = new Map(player.enemies.map((enemy) => [enemy.uId, enemy.until]))
      return { l: playerRows(world, [...until.keys()]).map((row) => ({ ...row, tl: until.get(row.uId) })) }
    })
  },

  /** Players with a name for killing, the worst first. */
  'by.c': ({ world, player }) => {
    const killers = [...world.players.values()].filter((other) => other !== player && other.i.kill > 0)
    killers.sort((a, b) => b.i.kill - a.i.kill)
    return {
      l: killers.map((killer) => ({
        ...playerRow(world, killer),
        kill: killer.i.kill,
        isHide: 0,
      })),
      i: 0,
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
