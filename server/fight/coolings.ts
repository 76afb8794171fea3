import { EntryRefusal } from '../../game/shared/fight'
import { Refusal } from '../refusal'
import { type Player, playerHas } from '../world/player'

declare module '../world/player' {
  interface Player {
    /** When the player may come back to places that he left in the middle of a fight, by their scenes. */
    coolings: Record<string, number>
  }
}
playerHas(() => ({ coolings: {} }), {
  // Every find in the tomb is a place of its own, and none comes back.
  passing({ coolings }, now) {
    for (const [sceneId, until] of Object.entries(coolings)) if (now >= until) delete coolings[sceneId]
  },
})

/** Requests name a place by its kind and number, "main_201"; where servers meet, its scene also names their group. */
export const isNamed = (sceneId: string, name: string): boolean =>
  sceneId.startsWith(name) && !/\d/.test(sceneId.charAt(name.length))

export function coolDown({ coolings }: Player, sceneId: string, until: number): void {
  if (until) coolings[sceneId] = until
  else delete coolings[sceneId]
}

/** 0 when he may; each request forgets before what is over. */
export function coolingOf({ coolings }: Player, name: string): number {
  const sceneId = Object.keys(coolings).find((each) => isNamed(each, name))
  return sceneId ? coolings[sceneId]! : 0
}

export function checkCooling(player: Player, sceneId: string, now: number): void {
  const time = coolingOf(player, sceneId) - now
  if (time > 0) throw new Refusal(EntryRefusal.cooling, '冷却中，剩余{time}秒', { time })
}
