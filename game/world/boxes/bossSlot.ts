import { resources } from '../../../engine/resource/resourceManager'
import type { ProgressBar } from '../../../engine/ui/controls/progressBar'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import type { Disposable } from '../../../framework/runtime/disposable'
import type { Component } from '../../../framework/ui/component'
import type { Label } from '../../../framework/ui/widgets/labels'
import { Countdown } from '../../core/time/countdown'
import { getRoleImage } from '../../core/view/heads'
import { setShownInLayout } from '../../core/view/layout'
import { setGrey } from '../../ui/widgets/greyed'
import { BossState, type MissionBoss } from '../bosses/missionBoss'

/** A boss in a list or a box: his figure and life, or when he is back. */
export interface BossSlot extends Component {
  img_role: Image
  grp_dead: Group
  lbl_time: Label
  pro_hp: ProgressBar
}

/** Whoever has no picture of his own. */
const nobody = 'role_half_34_png'

/** The picture of a boss's upper half. */
export function bossPicture({ monsterIcon }: MissionBoss): string {
  const own = getRoleImage(monsterIcon ?? '', 'half')!
  return resources.knows(own) ? own : nobody
}

/** Shows a boss, or nothing; a dead one counts down until `back` runs. */
export function showBoss(slot: BossSlot, boss: MissionBoss | undefined, back: () => void): Disposable[] {
  setShownInLayout(slot, !!boss)
  if (!boss) return []
  const isDead = boss.state === BossState.dead
  slot.img_role.source = bossPicture(boss)
  setGrey(slot.img_role, !isDead)
  slot.grp_dead.visible = isDead
  const name = `${tr(boss.name ?? '')}(${tr('main@lv', { lv: boss.monsterLv })})`
  slot.pro_hp.labelFunction = () => name
  slot.pro_hp.value = slot.pro_hp.maximum * boss.hpPercent
  return isDead ? [new Countdown({ component: slot.lbl_time, endTime: boss.nextTime, complete: back })] : []
}
