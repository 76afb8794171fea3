import { chapters, findLevel } from '../../game/shared/world/chapters'
import { quests } from '../../game/shared/world/quests'
import { mapOf } from '../fight/maps'
import type { Params } from '../params'
import { Refusal, Status } from '../refusal'
import { Agenda } from '../world/agenda'
import { isResident } from '../world/areas'
import type { Player } from '../world/player'
import type { Call, Game, Routes } from './route'

declare module '../world/agenda' {
  interface Due {
    /** A resident follows an invitation. */
    residentComes: { uId: number; missionId: number }
  }
}

const missionIds = chapters.flatMap(({ levels }) => levels.map(({ id }) => id))

export const missionRoutes: Routes = {
  /** How the bosses of the world's maps are, and whether the player may come back there. */
  'm.e': (call) => {
    const wanted = idsIn(call.params, 'mId') ?? missionIds
    const known = wanted.filter(findLevel).map((id) => [id, missionState(call, id)] as const)
    // Where the boss hides nobody can tell how he is.
    return { l: Object.fromEntries(known.filter(([, { ms }]) => ms.length)) }
  },

  /** What the player has killed before doors that open for it. */
  'm.i': ({ player, view }) => view.follow('Scene.condition', () => ({ l: player.doorKills })),

  /** Asks others into the scene that the player is in. */
  'f.p': (call) => {
    const scene = call.fights.where(call.player.i.uId)
    if (!scene || call.params.text('scene') !== scene) throw new Refusal(Status.failed, '侠士不在战斗中')
    for (const uId of idsIn(call.params, 'fIds') ?? []) invite(call, uId, scene)
    return {}
  },

  /** The player's weapon is checked, which one of the main quests is about. */
  'ach.c': ({ player }) => {
    const { mainTask } = player.i
    if (quests.find(({ id }) => id === mainTask.id)?.value1 !== 'yanbing')
      throw new Refusal(Status.failed, '现在无需验兵')
    mainTask.do = 1
    return {}
  },
}

function missionState({ fights, player, clock }: Call, id: number) {
  const cd = player.coolings[id] ?? 0
  return { id, ...fights.state(mapOf(id, player.i.sId)), cd: cd > clock.seconds ? cd : 0 }
}

/** Seconds until the same one may be asked again. */
const PATIENCE = 15
/** So long a resident needs to come. */
const WAY = 3

const asked = new WeakMap<Player, Map<number, number>>()

function invite({ world, player, clock, push, fights }: Call, uId: number, scene: string): void {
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

/** At most one for every map, or a long list of friends. */
const MANY = 200

function idsIn(params: Params, name: string): number[] | undefined {
  const list = params.has(name) ? Object.values(params.record(name)).map(Number) : undefined
  if (list && list.length > MANY) throw new Refusal(Status.badParams, '参数错误：{name}', { name })
  return list
}
