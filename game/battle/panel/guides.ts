import type { DisplayObject } from '../../../engine/display/displayObject'
import { callLater } from '../../../engine/time/frame'
import { getConfig } from '../../../framework/data/tables'
import { isVisibleOnStage } from '../../core/view/layout'
import { FightHeadType, FightType } from '../../shared/fight'
import { gGotoAllEnd, stepOnce } from '../../ui/gotoPointer/gotoPointer'
import { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from './fightPanel'

type Target = string | DisplayObject | null | undefined

/** In some places somebody has to help through the door. */
type Scene = FightPanel & { findHelper?(): DisplayObject | null | undefined }

/** What the pointer of a guide asks for by name; a name that means nothing here comes back. */
export function getComp(panel: FightPanel, name: string | DisplayObject): string | DisplayObject {
  if (!isVisibleOnStage(panel)) return name
  let found: Target = panel._taskDelegate?.getComp(name) ?? name
  found = (panel._btnView?.getComp(found) as Target) ?? found
  if (typeof found === 'string') found = findPart(panel, found) ?? found
  // Heads are tapped at their picture.
  return found instanceof FightHeadBase ? found.clickComp : found
}

const parts: Record<string, (panel: FightPanel) => Target> = {
  guide_myPlayerHead_c: ({ my }) => my,
  guide_fight_panel_exp: ({ cop_bottom }) => cop_bottom?.progress_exp,
  guide_prey_c: ({ monsterList }) =>
    monsterList.find(({ userType, hp }) => userType === FightHeadType.Monster && hp > 0),
  guide_grp_exp_add: ({ cop_top }) => cop_top?.g_exp,
  guide_grp_exp_add_area: ({ cop_top }) => cop_top?.g_tip,
  guide_map_placeNode: ({ cop_top }) => cop_top?.placeNode,
  guide_juexueAtkBtn_c({ _fightType, my }) {
    const button = _fightType === FightType.worldboss ? my?.btn_juexue_atk : null
    return isVisibleOnStage(button) ? button!.btn_miji : null
  },
}

function findPart(panel: FightPanel, name: string): Target {
  if (parts[name]) return parts[name](panel)
  const [what = '', value] = name.split('|')
  const id = Number(value)
  if (what.includes('talk_to_npc')) return panel.getFighterByCId(id, 'npc')
  const isMap = panel._fightType === FightType.worldboss
  if (isMap && what.startsWith('guide_main_map_boss_c'))
    return findBoss(panel, (boss) => (boss.getUserInfo?.lv ?? 0) >= id)
  return what.startsWith('guide_enter_mission_c') ? findWay(panel, id, name) : null
}

function findBoss({ monsterList }: FightPanel, fits: (boss: FightHeadBase) => boolean): Target {
  return monsterList.find(
    (head) => head.userType === FightHeadType.Boss && fits(head) && isVisibleOnStage(head),
  )
}

/** To the other level: through its door, or first past its boss. */
function findWay(panel: Scene, mission: number, name: string): Target {
  const { cId } = panel._delegate
  if (mission === cId) {
    stepOnce()
    return name
  }
  const region = getConfig('mission_json', cId)?.groupId
  const levels = getConfig('mission_region_json', region ?? 0)?.missionId ?? []
  // The way to other maps leads out of this one, by other controls.
  if (!panel._btnView || !levels.some(({ missionId }) => missionId === mission)) return name
  const door = panel._btnView.getSwitchSceneComp()
  // Most doors open when he has fallen.
  const boss = findBoss(panel, ({ hp }) => hp > 0)
  const inner = getConfig('mission_json', mission)
  const opens = panel._delegate.isIn() || !inner || panel._btnView.conditionCheck(inner, false)
  if (isVisibleOnStage(door) && (opens || !boss)) return panel.findHelper?.() ?? door
  if (boss) return boss
  callLater(gGotoAllEnd)
  return name
}
