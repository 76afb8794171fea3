import { FightHeadType } from '../../game/shared/fight'
import { param } from '../../game/shared/growth/rows/param'
import { doubledThings } from '../../game/shared/killWorth'
import type { AwardRow } from '../../game/shared/tables'
import { HOUR } from '../../game/shared/time'
import { findLevel } from '../../game/shared/world/chapters'
import { throne } from '../../game/shared/world/monsters'
import { nextDay, ZONE } from '../clock'
import type { Player } from '../world/player'
import { join, refuse } from './chapters/common'
import { isSeat } from './fighters'
import type { Fighter, LevelScene, Place, SceneScript } from './place'

const TAKING = Number(param.crossThreadPositionTime!.value)
const BONUS = Number(param.crossThreadPosition!.value)
/** Once worn out, it stands again when its hours begin on the next day. */
const BEGIN = Number.parseInt(param.crossThreadPositionRefresh!.value, 10)

const seatOf = (scene: LevelScene): Fighter | undefined => scene.all().find(isSeat)

/** What a place is known for, where players can get more of it. */
function giftOf({ missionId = 0 }: Place): number | undefined {
  const drop: number = findLevel(missionId)?.drop ?? 0
  return drop ? doubledThings[drop]?.propId : undefined
}

/** Whoever holds the throne finds more of what the place gives. It stands only where he can be fought for it. */
export function withThrone(place: Place): Place {
  if (place.pk() !== 1 || !giftOf(place)) return place
  const spawns = [...place.spawns, { cId: throne.id, kind: FightHeadType.PickCrossThread }]
  return { ...place, spawns, script: join(place.script ?? {}, rules) }
}

const rules: SceneScript = {
  chosen(scene, who, seat) {
    if (!isSeat(seat)) return undefined
    const taker = seat.holder || seat.owner
    // Clients ask once more when the time is over.
    if (taker === who.uId) return {}
    if (taker) refuse('宝座已有人占据')
    scene.turn(who, null)
    scene.change(seat, { owner: who.uId, timeSpot: scene.now + TAKING })
    scene.after(TAKING, 'sitDown')
    return {}
  },
  left: getUp,
  fell: getUp,
  steps: {
    sitDown(scene) {
      const seat = seatOf(scene)
      if (seat?.owner) scene.change(seat, { holder: seat.owner, owner: 0, timeSpot: 0 })
    },
    mend(scene) {
      const seat = seatOf(scene)
      if (seat) scene.change(seat, { hp: seat.maxHp, nextTime: 0 })
    },
  },
}

function getUp(scene: LevelScene, { uId }: Fighter): void {
  const seat = seatOf(scene)
  if (seat && uId && [seat.owner, seat.holder].includes(uId))
    scene.change(seat, { owner: 0, holder: 0, timeSpot: 0 })
}

/** How much more of an award the throne gives this player, in fractions too. Each time wears it. */
export function throneGift(scene: LevelScene, { i }: Player, { propId, num }: AwardRow): number {
  const seat = seatOf(scene)
  if (seat?.holder !== i.uId || giftOf(scene.place) !== propId) return 0
  wear(scene, seat)
  return num * BONUS
}

function wear(scene: LevelScene, seat: Fighter): void {
  const hp = seat.hp - 1
  if (hp > 0) {
    scene.change(seat, { hp })
    return
  }
  const nextTime = nextDay(scene.now, ZONE) + BEGIN * HOUR
  // Without its kind clients would take it for somebody who has fallen.
  scene.change(seat, { type: seat.type, hp, holder: 0, nextTime })
  scene.after(nextTime - scene.now, 'mend')
}
