import { pull } from '../../../framework/runtime/events'
import { FightType } from '../../shared/fight'
import { screens } from '../session/screens'
import { getSessionValue } from '../session/sessionValues'

/** All that services ask of the open scene; the scene itself knows more. */
export interface SceneOfFight {
  /** The table row of the scene. */
  readonly cId: number
  fightType(): FightType
  sceneId(): string
  /** The inner of a place's two levels. */
  isIn(): boolean
  /** Tells the server that the player fights with another power now. */
  fpChange?(): Promise<unknown>
}

/** Where the player is, whatever covers it. */
export function openScene(): SceneOfFight | null {
  return getSessionValue<SceneOfFight | null | undefined>('in_fight') ?? null
}

/** A scene counts once it is on the screen; the war for the city has a map in its place. */
export function isInFightScene(type: FightType): boolean {
  if (openScene()?.fightType() !== type) return false
  return screens.isOpen('FightPanel') || (type === FightType.cityWar && screens.isOpen('CityWarMap'))
}

const within =
  (...types: FightType[]) =>
  (): boolean =>
    types.some(isInFightScene)

/** Also every map of the world. */
export const isInWorldbossScene = within(FightType.worldboss)
export const isInWorldbossServerScene = within(FightType.worldbossServer)
export const isInCityScene = within(FightType.city)
export const isInGroupScene = within(FightType.group)
export const isInGroupWarScene = within(FightType.groupWar)
export const isInBloodBattleScene = within(FightType.bloodBattle)
export const isInCrossTokenScene = within(FightType.crossToken)
export const isInHeroLandScene = within(FightType.heroLand)
export const isInCityWarScene = within(FightType.cityWar, FightType.cityWarBoss)
export const isInVisitCapitalScene = within(FightType.visitCapital)
export const isInGuildBattleScene = within(FightType.guildBattle)
export const isInGuildBossScene = within(FightType.guildBoss)
export const isInDailyBossScene = within(FightType.dailyBoss)
export const isInTombBossScene = within(FightType.tombBoss)
export const isInGuildDailyScene = within(FightType.guildDaily)

export function isInPeaceScene(): boolean {
  return openScene()?.fightType() === FightType.peace && !pull('in_peace_scene', false)
}
