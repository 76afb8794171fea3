/** Bouts with a sect's first disciple: who has beaten him the quickest, and what that brings each Monday. */

import { SystemText } from '../../game/shared/chat'
import { brotherReward } from '../../game/shared/growth/rows/brotherReward'
import { DAY } from '../../game/shared/time'
import { weekOf, ZONE } from '../clock'
import { Agenda } from '../world/agenda'
import { isResident, playersOf } from '../world/areas'
import { type Player, playerHas } from '../world/player'
import type { World } from '../world/world'
import { ranked, type Score } from './competitions'
import { sendMail } from './mail'

declare module '../world/player' {
  interface Player {
    /** Seconds of the quickest victory over one; 0 for none. */
    brotherTime: number
    /** The last week that was rewarded, at first that of the first victory. */
    brotherWeek: number
  }
}
declare module '../world/agenda' {
  interface Due {
    brotherPrizes: object
  }
}
playerHas(() => ({ brotherTime: 0, brotherWeek: 0 }))

export const CHALLENGE_LEVEL = 19

/** Those who live in the area have tried as well, once they were grown. */
function timeOf(player: Player): number {
  const { lv } = player.i
  if (isResident(player)) return lv < CHALLENGE_LEVEL ? 0 : 10 + Math.round(800 / lv)
  return player.brotherTime
}

export function quickest(world: World, sId: number, sect: number): Score[] {
  const mates = playersOf(world, sId).filter(({ i }) => i.group === sect)
  return ranked(mates, timeOf).reverse()
}

export const placeOf = (world: World, { i }: Player): number =>
  1 + quickest(world, i.sId, i.group).findIndex(({ uId }) => uId === i.uId)

export function noteVictory(player: Player, seconds: number, now: number): void {
  player.brotherTime = Math.min(player.brotherTime || seconds, seconds)
  player.brotherWeek ||= weekOf(now, ZONE)
}

/** Another sect's first disciple has yet to be beaten. */
export function forgetVictories(player: Player): void {
  player.brotherTime = player.brotherWeek = 0
}

// Each day, for the server may rest on a Monday.
Agenda.every(DAY, 'brotherPrizes', ({ world, clock }) => {
  const week = weekOf(clock.seconds, ZONE)
  for (const player of world.players.values()) {
    if (!player.brotherTime || !player.i.group || player.brotherWeek >= week) continue
    player.brotherWeek = week
    const rank = placeOf(world, player)
    const band = Object.values(brotherReward).find(
      ({ rankMin, rankMax }) => rankMin <= rank && rank <= rankMax,
    )
    if (band)
      sendMail(player, clock.seconds, {
        mtype: SystemText.brotherRank,
        params: { rank },
        award: band.awards.map((award) => ({ ...award })),
        days: 30,
      })
  }
})
