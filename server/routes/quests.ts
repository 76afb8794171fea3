import { BONE_SWORD, shenbingSkin } from '../../game/shared/growth/rows/shenbingSkin'
import type { QuestRow } from '../../game/shared/world/rows'
import { TaskType } from '../../game/shared/world/taskType'
import { advance, complete, hearLine, isReached, type QuestKind, questOf } from '../features/quests'
import { ownSkin } from '../features/wearables'
import { Refusal, Status } from '../refusal'
import { give } from '../world/holdings'
import { opens } from '../world/modules'
import type { Call, Routes } from './route'

opens('juqing')

export const questRoutes = {
  'tk.e': (call) => report(call, 'main'),
  'tk.f': (call) => claim(call, 'main'),
  'gp.tc': (call) => report(call, 'group'),
  'gp.tb': (call) => claim(call, 'group'),
} satisfies Routes

const { TalkToNpc1, PickItem4, ClickToTalk6, Treat7, OpenBook9, ClickToReduceHp10, special12 } = TaskType
/** The game cannot see these happen; the client tells of them, some from wherever the player is. */
const anywhere = [TalkToNpc1, ClickToTalk6, OpenBook9]
const onItsMap = [PickItem4, Treat7, ClickToReduceHp10, special12]
/** A request of its own looks at the weapon. */
const weaponCheck = 'yanbing'

/** The player has done something that a quest asks for, or has come by a line of its dialogue. */
function report(call: Call, kind: QuestKind) {
  const { player, params } = call
  const row = currentQuest(call, kind)
  if (params.has('pg')) return { awds: give(player, hearLine(player, kind, row, params.int('pg'))) }
  if (isReached(player, kind, row) || !canTellOf(call, row))
    throw new Refusal(Status.failed, '任务条件未达成')
  advance(player, kind)
  // As an item it would lie in the bag until the weapon's panel opens.
  if (row.value1 === 'armSkinBaJian') ownSkin(player, shenbingSkin[BONE_SWORD]!)
  return {}
}

function canTellOf({ fights, player }: Call, { type, value1, missionId }: QuestRow): boolean {
  if (anywhere.includes(type) || String(value1).startsWith('mod_open|')) return true
  const isThere = fights.where(player.i.uId) === `main_${missionId}`
  return onItsMap.includes(type) && value1 !== weaponCheck && isThere
}

function claim(call: Call, kind: QuestKind) {
  const { player } = call
  const row = currentQuest(call, kind)
  if (!isReached(player, kind, row)) throw new Refusal(Status.failed, '任务尚未完成')
  return { awds: give(player, complete(player, kind, row)) }
}

/** What is late or comes twice is about a quest that has gone. */
function currentQuest({ player, params }: Call, kind: QuestKind): QuestRow {
  const row = questOf(player, kind)
  if (row?.id !== params.int('cId')) throw new Refusal(Status.failed, '任务已变更')
  return row!
}
