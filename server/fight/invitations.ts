import { anyOf } from '../../game/shared/chance'
import { chapters, findLevel } from '../../game/shared/world/chapters'
import { firstQuestOf } from '../../game/shared/world/quests'
import { nextDay, ZONE } from '../clock'
import { areaMates } from '../features/chat'
import type { Call, Game } from '../routes/route'
import { Agenda } from '../world/agenda'
import { isResident } from '../world/areas'
import { type Player, playerHas } from '../world/player'
import { mapOf } from './maps'

/** Players ask each other into their fights. Residents follow, and now and then they ask first. */

declare module '../world/agenda' {
  interface Due {
    /** A resident is expected in a scene. */
    residentComes: { uId: number; missionId: number }
    friendsCall: object
  }
}
declare module '../world/player' {
  interface Player {
    /** Until then no friend among the residents asks him along again. */
    calledUntil: number
  }
}
playerHas(() => ({ calledUntil: 0 }))

/** Seconds until the same one may be asked again. */
const PATIENCE = 15
/** So long a resident needs to come. */
const WAY = 3

const asked = new WeakMap<Player, Map<number, number>>()

export function invite({ world, player, clock, push, fights }: Call, uId: number, scene: string): void {
  const friend = world.players.get(uId)
  const before = asked.get(player) ?? new Map<number, number>()
  if (!friend || fights.where(uId) === scene || (before.get(uId) ?? 0) + PATIENCE > clock.seconds) return
  asked.set(player, before.set(uId, clock.seconds))
  const missionId = Number(scene.replace('main_', ''))
  if (!isResident(friend)) push(uId, 'push.is', { name: player.i.uNa, scene })
  else if (findLevel(missionId) && friend.i.sId === player.i.sId)
    world.agenda.at(clock.seconds + WAY, 'residentComes', { uId, missionId })
}

Agenda.on('residentComes', ({ uId, missionId }, { world, fights }: Game) => {
  const resident = world.players.get(uId)
  if (resident) fights.follow(resident, mapOf(missionId, resident.i.sId))
})

const EVERY = 900
/** Before this level players have enough to do. */
const FROM = 20
/** When he looks whether the player has come. */
const LOOKS = [20, 40, 60, 90]

Agenda.every(EVERY, 'friendsCall', (game) => {
  const { world } = game
  if (!world.isTalkative) return
  for (const sId of world.areaStates.keys())
    for (const uId of areaMates(world, sId)) call(game, world.players.get(uId)!)
})

/** Once a day a friend would like to fight a boss together with the player. */
function call({ world, clock, push, fights }: Game, player: Player): void {
  const { uId, sId, lv, mainTask } = player.i
  const now = clock.seconds
  if (lv < FROM || player.calledUntil > now || fights.where(uId)) return
  const friends = player.friends.flatMap((id) => world.players.get(id) ?? []).filter(isResident)
  const friend = anyOf(friends, Math.random)
  const known = chapters.findLast((chapter) => chapter.lv <= lv && firstQuestOf(chapter.g) <= mainTask.id)
  const missionId = known?.levels[0]?.id
  if (!friend || !missionId || fights.isBossDead(mapOf(missionId, sId))) return
  player.calledUntil = nextDay(now, ZONE)
  push(uId, 'push.is', { name: friend.i.uNa, scene: `main_${missionId}` })
  for (const wait of LOOKS) world.agenda.at(now + wait, 'residentComes', { uId: friend.i.uId, missionId })
}
