import { PropId } from '../../../game/shared/propIds'
import type { SectRow } from '../../../game/shared/tables'
import { HOUR } from '../../../game/shared/time'
import { quests } from '../../../game/shared/world/quests'
import { JOIN_LEVEL, sects, sectsFor } from '../../../game/shared/world/sects'
import { joinSect, leaveSect, ownSect } from '../../features/sects'
import { badParam, Refusal, Status } from '../../refusal'
import { take } from '../../world/holdings'
import type { Player } from '../../world/player'
import type { Call, Routes } from '../route'

/** When the main road comes to the sects. */
const JOIN_QUEST = quests.find(({ value1 }) => value1 === 'joinGroup')!.id

export const membershipRoutes = {
  /** The sect that the player means to join. Who has not heard the answer chooses the same one again. */
  'gp.d': (call) => {
    const { i } = call.player
    const sect = openSect(call)
    if (i.preGroup && i.preGroup !== sect.id) throw isPromised(i.preGroup)
    i.preGroup = sect.id
    return {}
  },

  'gp.a': (call) => {
    const { player, clock } = call
    const { i } = player
    const sect = openSect(call)
    if (i.lv < JOIN_LEVEL) throw new Refusal(Status.levelLack, '人物等级不足')
    if (i.mainTask.id < JOIN_QUEST) throw new Refusal(Status.failed, '主线任务尚未完成')
    if (i.preGroup && i.preGroup !== sect.id) throw isPromised(i.preGroup)
    const time = i.groupTime.ts - clock.seconds
    if (time > 0) throw new Refusal(Status.cooling, '冷却中，剩余{time}秒', { time })
    joinSect(call, player, sect.id)
    return {}
  },

  /** Pays for not waiting until the next sect may be joined, by each hour that has begun. */
  'gp.p': ({ player, clock }) => {
    const { ts, cost } = player.i.groupTime
    const hours = Math.ceil(Math.max(0, ts - clock.seconds) / HOUR)
    if (hours) take(player, PropId.gc, hours * cost)
    player.i.groupTime.ts = 0
    return {}
  },

  /** Named, so that a late wish ends no later membership. */
  'gp.c': (call) => {
    const { player, params } = call
    if (ownSect(player) !== params.int('gId')) throw new Refusal(Status.failed, '并非此门派弟子')
    leaveSect(call, player)
    return {}
  },
} satisfies Routes

function openSect({ player, params }: Call): SectRow {
  const sect = sects[params.int('gId')]
  if (!sect) throw badParam('gId')
  if (player.i.group) throw new Refusal(Status.failed, '请先退出当前门派')
  if (!admits(sect, player)) throw new Refusal(Status.failed, '性别不符')
  return sect
}

const admits = (sect: SectRow, { i }: Player) => sectsFor(i.sex).includes(sect)

const isPromised = (sect: number) =>
  new Refusal(Status.failed, '已选择{name}，不可更改', { name: sects[sect]!.group })
