import { isRedName } from '../../game/shared/killTitles'
import { PropId } from '../../game/shared/propIds'
import { playerRow } from '../features/cards'
import { stageOf } from '../fight/maps'
import { playersOf } from '../world/areas'
import { take } from '../world/holdings'
import type { Player } from '../world/player'
import type { World } from '../world/world'
import type { Routes } from './route'

/** Somebody who can be gone after, with the scene where he is. Nobody finds who is disguised. */
const huntRow = (world: World, other: Player) => ({
  ...playerRow(world, other),
  stage: stageOf(world, other),
  isHide: other.hideTs && other.hideTs > other.i.nowTime ? 1 : 0,
})

/** Who kills whom, who may be paid back for it, and who is wanted for it. */
export const feudRoutes = {
  'uem.a': ({ player }) => ({ l: player.deaths }),

  'uem.c': ({ world, player, clock, view }) => {
    player.enemies = player.enemies.filter((enemy) => enemy.until > clock.seconds)
    return view.follow('Enemy.getList', () => ({
      l: player.enemies.flatMap(({ uId, until, attempts }) => {
        const enemy = world.players.get(uId)
        return enemy ? [{ ...huntRow(world, enemy), tl: until, bnum: attempts }] : []
      }),
    }))
  },

  /** Whom the constable speaks of: the worst of the area, and who has arrested most. */
  'by.a': ({ world, player }) => {
    const most = (count: (one: Player) => number) => {
      const [first] = playersOf(world, player.i.sId).sort((a, b) => count(b) - count(a))
      return first && count(first) ? first.i.uNa : ''
    }
    const kill = most(({ i }) => (isRedName(i.kill) ? i.kill : 0))
    return { l: { kill, bounty: most(({ counts }) => counts.arrest ?? 0) } }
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

  /** A diamond for each point. */
  'by.b': ({ player, params }) => {
    const points = params.within('decr', 1, player.i.kill)
    take(player, PropId.gc, points)
    player.i.kill -= points
    return {}
  },
} satisfies Routes
