import { checkAchievement } from '../../game/shared/growth/rows/checkAchievement'
import { weaponGrades } from '../../game/shared/growth/rows/shenbing'
import { Refusal, Status } from '../refusal'
import { give } from '../world/holdings'
import { type Player, playerHas } from '../world/player'
import type { Routes } from './route'

declare module '../world/player' {
  interface Player {
    /** What the weapon's checks have shown, by those whose reward was taken. */
    armDeeds: { id: number; aw: 1 }[]
  }
}
playerHas(() => ({ armDeeds: [] }))

const deeds = checkAchievement[1].detail
const weaponLevel = ({ i }: Player) => weaponGrades[i.arm]?.showLv ?? 0

/** What the weapon is good enough for: 1 once its reward was taken, 2 while it waits. */
function deedsOf(player: Player) {
  const level = weaponLevel(player)
  return deeds
    .filter(({ lv }) => lv <= level)
    .map(({ id }) => ({ id, aw: player.armDeeds.some((taken) => taken.id === id) ? 1 : 2 }))
}

export const achievementRoutes = {
  'ach.a': ({ player, view }) => view.follow('CheckArm.getList', () => ({ l: deedsOf(player) })),
  'ach.b': ({ player, params }) => {
    const id = params.int('id')
    const deed = deedsOf(player).find((each) => each.id === id)
    if (deed?.aw !== 2) throw new Refusal(Status.failed, deed ? '奖励已领取' : '神兵等级不足')
    player.armDeeds.push({ id, aw: 1 })
    return { awds: give(player, deeds.find((each) => each.id === id)!.awards) }
  },
} satisfies Routes
