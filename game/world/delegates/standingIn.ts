import { openScene, type SceneOfFight } from '../../core/fight/fightScene'

/** The scene the player stands in, as the roads of the world need to know it. */
export interface StandingScene extends SceneOfFight {
  cId: number
  groupId: number
  /** Whom to attack on arrival at the next level, for revenge (1) or to arrest him (2). */
  target?: number
  btype?: number
  isOut(): boolean
  isCross(): boolean
  leave(full?: boolean): Promise<unknown>
  fightTarget(uId: number, btype?: number): Promise<unknown>
}

export function standingIn(): StandingScene | null {
  return openScene() as StandingScene | null
}
