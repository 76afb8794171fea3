import { type PalaceKind, type PalaceStage, palaceKinds, stageId } from '../../game/shared/events/palace'
import '../fight/events/palace'
import { bandOf } from '../../game/shared/events/palace'
import { groupOf } from '../fight/trials/events'
import { Refusal, Status } from '../refusal'
import { activitiesOf, activityHas, runningRound } from '../world/activities'
import { meetingAreas } from '../world/areas'
import { drawDisguise, endVisit, startVisit, sweepVisit, visitOf } from '../world/palace'
import { crossAddress, crossLists } from './missions'
import type { Routes } from './route'

for (const kind of palaceKinds)
  activityHas(kind, {
    start: { awardNode: [] },
    deed: 'costPhy',
    field: 'phy',
    read: (_world, { i }) => ({
      level: bandOf(i.mlv),
      ...(kind === 'crossPalace' && { servers: meetingAreas(i.sId) }),
    }),
  })

/** All servers are one here, which carries every stage. */
crossLists.crossPalace = (call) => {
  const gId = groupOf(call.player.i.sId)
  const stages = [1, 2, 3, 4, 5] as PalaceStage[]
  return { l: stages.map((stage) => ({ id: stageId('crossPalace', stage), gId, ...crossAddress(call) })) }
}

const MOST_LETTERS = 6

/** Clients send it in the way of addresses. */
function nameIn(sent: string): string {
  let name = ''
  try {
    name = decodeURIComponent(sent).trim()
  } catch {
    // Nobody could read it.
  }
  if (!name || [...name].length > MOST_LETTERS || /[@<%]/.test(name))
    throw new Refusal(Status.failed, '名字不可用')
  return name
}

const keys: Record<PalaceKind, string> = { palace: 'Palace.getInfo', crossPalace: 'CrossPalace.getInfo' }

/** The same requests for both kinds, under their own names. */
const routesOf = (kind: PalaceKind, prefix: string): Routes => ({
  [`${prefix}a`]: ({ world, player, view }) => {
    runningRound(world, kind, true)
    return view.follow(keys[kind], () => {
      const round = activitiesOf(world, player).find(({ id }) => id === kind)
      return Object.assign({ gifts: round?.gifts ?? {}, giftsExpire: round?.giftsExpire ?? 0 }, player[kind])
    })
  },
  [`${prefix}b`]: (call) => {
    startVisit(call, call.player, kind)
    return {}
  },
  [`${prefix}c`]: ({ player, params, clock }) => {
    visitOf(player, kind, clock.seconds).name = nameIn(params.text('name'))
    return {}
  },
  [`${prefix}d`]: ({ player, clock }) => {
    drawDisguise(player, kind, clock.seconds)
    return {}
  },
  [`${prefix}e`]: (call) => ({ awds: sweepVisit(call, call.player, kind) }),
  [`${prefix}f`]: (call) => {
    endVisit(call, call.player, kind)
    return {}
  },
})

export const palaceRoutes: Routes = { ...routesOf('palace', 'ac.p'), ...routesOf('crossPalace', 'ac.cp') }
