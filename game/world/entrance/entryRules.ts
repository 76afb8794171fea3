import { pull } from '../../../framework/runtime/events'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { getGameSetValue, setGameSetValue } from '../../core/player/gameSet'
import { getUserField } from '../../core/player/userField'
import { inSession } from '../../core/session/onSessionEnd'
import { NewWuxueModel } from '../../models/newWuxue/newWuxueModel'
import { getEquipMasterLv } from '../../models/role/equipMaster'
import { FunKey } from '../../shared/funKey'
import type { MissionRow } from '../../shared/world/rows'
import { MissionAniView } from '../../ui/details/missionAniView'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import { DuiZhangView } from './duiZhangView'
import type { MissionEntranceView } from './missionEntranceView'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** Asks whether the player goes as a woman. */
    getYHGIsDisguise: true
  }
}

/** Whether the player may go in now. Who may not has been told, and may have angered the boss. */
type EntryRule = (door: MissionEntranceView, inner: MissionRow) => boolean | Promise<boolean>

const byCondition: EntryRule = (door, inner) => door.conditionCheck(inner)

const knocking: EntryRule = (door, inner) => door.conditionCheck(inner) || door.provoke()
/** The boss answers by himself. */
const silent: EntryRule = (door, inner) => door.conditionCheck(inner, false) || door.provoke()

const tellUnless = (isFine: boolean, tip: string): boolean => {
  if (!isFine) tooltipTR(tip)
  return isFine
}

const man = 1

/** Chapters whose doors have a rule of their own, by the map. */
const rules: Record<number, EntryRule> = {
  2(door, inner) {
    if (door.conditionCheck(inner)) return true
    door.sayBoss('main@gusu1', { res: 'map_2_137_sp_1' }, 60)
    return door.provoke()
  },
  4: () => tellUnless(FunUnlockManager.i.isOpen(FunKey.yanbing), 'main@yanbing'),
  5: pastArrows,
  9: intoTemple,
  12(door) {
    const isIn = pull('getYHGIsDisguise', false) || getUserField('sex') !== man || door.isBossDead()
    return tellUnless(isIn, 'main@yhgTip1')
  },
  14: knocking,
  16: silent,
  17({ fightView }) {
    const isIn = !!fightView.canSwitch?.()
    if (isIn && fightView._hasTrans) tooltipTR('main@gf_tip3')
    return tellUnless(isIn, 'main@gf_tip1')
  },
  18: (door) => tellUnless(getEquipMasterLv() >= 3 || door.isBossDead(), 'main@jqgtip1'),
  21: (door) => tellUnless(NewWuxueModel.getWuXueNumByQuality(4) >= 6 || door.isBossDead(), 'main@ljgTip1'),
  23: silent,
  27: knocking,
  28: silent,
  41: knocking,
}

export const entryRuleOf = (map: number): EntryRule => rules[map] ?? byCondition

/** A rain of arrows, which hits only who may not pass. Who has passed once is spared the sight. */
async function pastArrows(door: MissionEntranceView, inner: MissionRow): Promise<boolean> {
  const mayPass = door.conditionCheck(inner, false)
  if (mayPass && getGameSetValue('main_als_feijian')) return true
  const sight = MissionAniView.play('mission_map_4_2_ske_json')
  if (mayPass) setGameSetValue('main_als_feijian', 1)
  await new Promise<void>((resolve) => sight.exit(inSession(resolve)))
  if (mayPass) tellSuccess('main@als_tip2')
  else tooltipTR('main@als_tip1')
  return mayPass || door.provoke()
}

/** The abbot measures whoever comes, and those whom he knows no more. */
export async function intoTemple(door: MissionEntranceView, inner: MissionRow): Promise<boolean> {
  const mayPass = door.conditionCheck(inner, false)
  if (mayPass && getGameSetValue('main_tls_duizhang')) return true
  DuiZhangView.show(mayPass)
  if (!mayPass) return door.provoke()
  await door.wait(1000)
  setGameSetValue('main_tls_duizhang', 1)
  return true
}
