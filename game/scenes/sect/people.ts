/*
 * Decides what a tap on one of the three people of a sect's courtyard leads to. Each meeting first
 * asks whether a quest claims that position and ends there if so; otherwise it sends the guide
 * event and then opens the talk. The two readers of partial fighters are shared with the crowd of
 * the scene, so that both agree on who holds a position.
 */
import { put } from '../../../framework/runtime/events'
import type { Fighter } from '../../battle/fighter'
import { isNpcId } from '../../core/player/players'
import { NpcPosition } from '../../core/scenes/sects'
import { isOver } from '../../core/time/gameDay'
import { isMainTaskFightNpc, talkGroupTaskNpc, talkMainTaskNpc } from '../../models/quests/plots'
import { getGroupWarDetailTime, getGroupWarInfo } from '../../world/events/eventSchedule'
import { talkToDaShiXiong, talkToXiaoShiDi, talkToZhangMen } from '../../world/talk/sectMenus'

/** What somebody of the courtyard is there; the youngest has 0. */
export const positionOf = ({ pos, position }: Partial<Fighter>): number | undefined => pos ?? position

/** A player has the title. */
export const isHeldByPlayer = ({ uId }: Partial<Fighter>): boolean => !!uId && !isNpcId(uId)

/** A quest has the first word. */
const isForQuest = (sect: number, position: NpcPosition): boolean =>
  isMainTaskFightNpc(sect, position) || talkGroupTaskNpc(sect, position) || talkMainTaskNpc(sect, position)

export function meetYoungest(sect: number): void {
  if (isForQuest(sect, NpcPosition.XiaoShiDi)) return
  put('btn_click', { name: 'guide_btn_gxiaoshidi' })
  void talkToXiaoShiDi(sect)
}

export function meetMaster(sect: number): void {
  if (isForQuest(sect, NpcPosition.ZhangMen)) return
  put('btn_click', { name: 'guide_btn_gzhangmen' })
  talkToZhangMen(sect)
}

/** Around a war he has nothing else on his mind. */
export function meetBrother(sect: number, role: Partial<Fighter> | null, tellWar: () => void): void {
  if (isForQuest(sect, NpcPosition.DaShiXiong)) return
  const war = getGroupWarInfo()
  // The war comes first from the detail time until one second past its end: with et at 2800 the
  // second bound is 2801.
  if (war && isOver(getGroupWarDetailTime()) && !isOver(war.et + 1)) {
    tellWar()
    return
  }
  put('btn_click', { name: 'guide_btn_gdashixiong' })
  // Somebody from the tables is passed on as null; a player who holds the title is handed over
  // himself.
  talkToDaShiXiong(sect, role && isHeldByPlayer(role) ? role : null)
}
