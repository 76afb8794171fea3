import { FightHeadType } from '../../game/shared/fight'
import { type Quest, quests, TaskType } from '../../game/shared/world/quests'
import type { Player } from '../world/player'
import { countForDoor } from './doors'
import { isCommon, rowFighter } from './fighters'
import type { Fighter } from './place'
import type { Scene } from './scene'

/** The player's quest, if it is to be done in this place and is not done yet. */
function questHere({ place }: Scene, { i }: Player): Quest | undefined {
  const quest = quests.find(({ id }) => id === i.mainTask.id)
  return quest && quest.missionId === place.missionId && i.mainTask.do < quest.value ? quest : undefined
}

const names = ({ bossId = '' }: Quest, cId = 0): boolean => String(bossId).split(',').includes(String(cId))

/** Somebody fell by this player's hand, or with his help. */
export function countFall(scene: Scene, by: Fighter, fallen: Fighter): void {
  const { player } = by
  const quest = questHere(scene, player!)
  const counts =
    quest?.type === TaskType.ClickToFight8 ? fallen.belongId === by.uId : quest?.type === TaskType.RunTime5
  if (quest && counts && names(quest, fallen.cId)) player!.i.mainTask.do++
  if (isCommon(fallen)) countForDoor(player!, scene.place.missionId ?? 0)
}

/** Some quests are about a monster that comes for this player only. */
export function bringOwnMonster(scene: Scene, who: Fighter): void {
  const quest = questHere(scene, who.player!)
  const present = scene.all().find(({ player, belongId }) => !player && belongId === who.uId)
  const wanted = quest?.type === TaskType.ClickToFight8 ? Number(quest.bossId) : 0
  if (present?.cId === wanted) return
  if (present) scene.remove(present)
  if (!wanted) return
  const own = rowFighter(0, FightHeadType.Monster, wanted)
  scene.add(Object.assign(own, { belongId: who.uId, isTask: 1 }))
}
