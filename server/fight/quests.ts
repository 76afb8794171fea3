import { FightHeadType } from '../../game/shared/fight'
import type { QuestRow } from '../../game/shared/world/rows'
import { TaskType } from '../../game/shared/world/taskType'
import { advance, isReached, type QuestKind, questOf } from '../features/quests'
import type { Player } from '../world/player'
import { countForDoor } from './doors'
import { isCommon, rowFighter } from './fighters'
import type { Fighter, LevelScene } from './place'
import type { Scene } from './scene'

/** The player's quests that are to be done in this place and are not done yet. */
function questsHere({ place }: LevelScene, player: Player): { kind: QuestKind; row: QuestRow }[] {
  return (['main', 'group'] as const).flatMap((kind) => {
    const row = questOf(player, kind)
    const isHere = row && row.missionId === place.missionId && !isReached(player, kind, row)
    return isHere ? { kind, row } : []
  })
}

const names = ({ bossId = '' }: QuestRow, cId = 0): boolean => String(bossId).split(',').includes(String(cId))

/** A quest of the player's asks for him. */
export const isWanted = (scene: LevelScene, player: Player, { cId }: Fighter): boolean =>
  questsHere(scene, player).some(({ row }) => names(row, cId))

/** Somebody fell by this player's hand, or with his help. */
export function countFall(scene: Scene, by: Fighter, fallen: Fighter): void {
  const player = by.player!
  for (const { kind, row } of questsHere(scene, player)) {
    const isOwn = row.type === TaskType.ClickToFight8 && fallen.belongId === by.uId
    if ((isOwn || row.type === TaskType.RunTime5) && names(row, fallen.cId)) advance(player, kind)
  }
  if (isCommon(fallen)) countForDoor(player, scene.place.missionId ?? 0)
}

/** Some quests are about a monster that comes for this player only. */
export function bringOwnMonster(scene: Scene, who: Fighter): void {
  const rows = questsHere(scene, who.player!).map(({ row }) => row)
  const wanted = new Set(
    rows.filter(({ type }) => type === TaskType.ClickToFight8).map(({ bossId }) => Number(bossId)),
  )
  for (const own of scene.all().filter(({ player, belongId }) => !player && belongId === who.uId))
    if (!wanted.delete(own.cId ?? 0)) scene.remove(own)
  for (const cId of wanted)
    scene.add(
      Object.assign(rowFighter(0, FightHeadType.Monster, cId), { belongId: who.uId, isTask: 1 as const }),
    )
}
