import type { DamageRank, DamageRanks } from '../../../game/shared/fight'
import { guildOf } from '../../features/guilds'
import { bossOf } from '../chapters/common'
import { isAlive } from '../fighters'
import type { Fighter, LevelScene, SceneScript } from '../place'

/** So many of the ranking are told. */
const SHOWN = 10

/**
 * Everybody sees who has hurt the boss most: `sideOf` says for whom a fighter counts, himself or his guild. Where the best
 * side owns the boss, he fights the one of it who hurts him most.
 */
export function ranked(
  field: 'rankList' | 'rankPsList',
  sideOf: (fighter: Fighter) => number,
  ownsBest: boolean,
): SceneScript {
  const sides = (scene: LevelScene, boss: Fighter) => {
    const found = new Map<number, { best: Fighter; score: number }>()
    for (const [id, taken] of [...boss.own.hurt].sort((a, b) => b[1] - a[1])) {
      const fighter = scene.get(id)
      if (!fighter || !taken) continue
      const side = found.get(sideOf(fighter)) ?? { best: fighter, score: 0 }
      side.score += taken
      found.set(sideOf(fighter), side)
    }
    found.delete(0)
    return [...found].sort(([, a], [, b]) => b.score - a.score)
  }

  const owner = (scene: LevelScene, boss: Fighter): number => {
    for (const [id] of sides(scene, boss)) {
      const living = scene.players().filter((one) => sideOf(one) === id && boss.own.hurt.get(one.id))
      const [best] = living.sort((a, b) => boss.own.hurt.get(b.id)! - boss.own.hurt.get(a.id)!)
      if (best) return best.id
    }
    return 0
  }

  const ranks = (scene: LevelScene, who: Fighter): DamageRanks => {
    const boss = bossOf(scene)
    const l = (boss ? sides(scene, boss) : []).map(([id, { best, score }], at) => ({
      ...(id === best.id ? { name: best.name ?? '' } : guildNames(scene, best)),
      id,
      score,
      rank: at + 1,
      sId: best.player?.i.sId,
    }))
    return { l: l.slice(0, SHOWN), self: l.find(({ id }) => id === sideOf(who)) ?? null }
  }

  return {
    extra: (scene, who) => ({ [field]: ranks(scene, who) }),
    // Whoever left has given up what he had done, and begins anew.
    came(scene, { id }, again) {
      if (!again) bossOf(scene)?.own.hurt.delete(id)
    },
    ...(ownsBest && {
      owner,
      struck(scene, { on }) {
        // The blow counts first.
        if (on === bossOf(scene)) scene.after(0, 'turnToBest')
      },
      steps: {
        turnToBest(scene) {
          const boss = bossOf(scene)
          const best = boss && isAlive(boss) && scene.get(owner(scene, boss))
          if (best && best.id !== boss.target) scene.turn(boss, best)
        },
      },
    }),
  }
}

function guildNames(
  { world }: LevelScene,
  { player, guildName = '' }: Fighter,
): Pick<DamageRank, 'name' | 'flag'> {
  return { name: guildName, flag: guildOf(world!, player!)?.icon }
}

/** What each member of a guild has done to the boss of a scene, the best first. */
export function memberRanks(scene: LevelScene | undefined, guild: number): DamageRank[] {
  const boss = scene && bossOf(scene)
  const members = [...(boss?.own.hurt ?? [])].flatMap(([id, score]) => {
    const fighter = scene!.get(id)
    return fighter?.guild === guild ? [{ id, name: fighter.name ?? '', score }] : []
  })
  members.sort((a, b) => b.score - a.score)
  return members.map((member, at) => ({ ...member, rank: at + 1 }))
}
