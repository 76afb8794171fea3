import { chapters, findLevel } from '../../game/shared/world/chapters'
import { hostingActivity } from '../../game/shared/world/hosting'
import { quests } from '../../game/shared/world/quests'
import type { islandClaims, islandKills } from '../features/island'
import { coolingOf } from '../fight/coolings'
import { crossMapOf, meetingOf } from '../fight/hosting'
import { invite } from '../fight/invitations'
import { mapOf } from '../fight/maps'
import type { Place } from '../fight/place'
import { sectOf } from '../fight/sects'
import type { PlaceState } from '../fight/states'
import type { Params } from '../params'
import { Refusal, Status } from '../refusal'
import type { Call, Routes } from './route'

const missionIds = chapters.flatMap(({ levels }) => levels.map(({ id }) => id))

export const missionRoutes = {
  /** How the bosses of the world's maps are, and whether the player may come back there. */
  'm.e': (call) => {
    const wanted = idsIn(call.params, 'mId') ?? missionIds
    const { sId } = call.player.i
    const states = wanted.flatMap((id) => {
      const place = sectOf(id, sId) ?? (findLevel(id) && mapOf(id, sId))
      return place ? stateOf(call, id, place) : []
    })
    // Where the boss hides nobody can tell how he is.
    return { l: byId(states.filter(({ ms }) => ms.length)) }
  },

  /** The same of what lies on cross servers, by kind, and how to get there. All servers are one here. */
  'cr.a': (call) => {
    const name = call.params.text('name', { fallback: 'practice' })
    const list = Object.hasOwn(crossLists, name) ? crossLists[name] : undefined
    if (!list) throw new Refusal(Status.failed, '没有这个列表')
    return { ...list(call), p: 1, t: call.crossToken() }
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
} satisfies Routes

/** Names the second server in addresses. */
const CROSS_PORT = 9100

/** Where the client finds the cross server of a place. */
export const crossAddress = ({ address, base }: Call) => ({
  h: address,
  p: `${base}/${CROSS_PORT}`.slice(1),
})

/** A place on a cross server, and where to find it. */
interface CrossPlace extends ReturnType<typeof crossAddress> {
  id: number
  gId: number
}

/** With how it stands there. */
interface CrossBoss extends CrossPlace, PlaceState {
  cd: number
  /** Who holds him. */
  guild?: string
}

interface CrossList {
  l: CrossPlace[] | CrossBoss[] | Record<string, CrossBoss>
  /** What the guild has won, and what of it the player has claimed. */
  gInfo?: ReturnType<typeof islandKills>
  uInfo?: ReturnType<typeof islandClaims>
}

/** What each kind of place on cross servers answers to who asks for its list. Later kinds add theirs. */
export const crossLists: Record<string, (call: Call) => CrossList> = {
  /** The maps that other servers carry now. */
  [hostingActivity]: (call) => {
    const { world, player, params, clock } = call
    const states = (idsIn(params, 'id') ?? missionIds).flatMap((id) => {
      const gId = findLevel(id) && meetingOf(world, player, id, clock.seconds)
      return gId ? { ...stateOf(call, id, crossMapOf(id, gId)), gId, ...crossAddress(call) } : []
    })
    return { l: byId(states) }
  },
}

const stateOf = ({ fights, player }: Call, id: number, place: Place) => ({
  id,
  ...fights.state(place),
  cd: coolingOf(player, place.sceneId),
})

const byId = <State extends { id: number }>(states: State[]) =>
  Object.fromEntries(states.map((state) => [state.id, state]))

/** At most one for every map, or a long list of friends. */
const MANY = 200

const idsIn = (params: Params, name: string): number[] | undefined =>
  params.has(name) ? params.ints(name, MANY) : undefined
