/*
 * Counts the guards beaten in the visit against the number needed and opens the way when it is
 * reached. followVisit redraws button and count at each change, while tryWay checks the count
 * afresh at the tap and either goes on or says what is lacking.
 */
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { screens } from '../../../core/session/screens'
import { setHtmlText } from '../../../core/view/richText'
import { PalaceStage } from '../../../shared/events/palace'
import type { FightSnapshot, FightType } from '../../../shared/fight'
import type { FightDelegate } from '../../../world/delegates/fightDelegate'
import { GuardedStage } from './guardedStage'

/** The street before the camp: whoever beats enough guards may pass. */
export class VisitCapitalGuardScene extends GuardedStage {
  private seen = 0

  constructor(type: FightType, data: FightSnapshot, delegate: FightDelegate) {
    super(type, data, delegate, 'VisitCapitalFightScene2Skin')
  }

  /**
   * The number is kept with the captain's stage, as the condition for entering it; if there is
   * none, 0 leaves the street open.
   */
  private get need(): number {
    return this.palace.stage(PalaceStage.captain)?.condition?.[1] ?? 0
  }

  /**
   * Of the comma-separated ids only the first gives the name.
   */
  private get guard(): string {
    const [id = ''] = this.palace.stage(PalaceStage.guards)?.monsterId?.split(',') ?? []
    return tr(getConfig('monster_json', id)?.name ?? '')
  }

  protected followVisit(): void {
    const { need, guard, btn_goto, way, seen } = this
    const has = this.palace.actData.killMs ?? 0
    const isOpen = has >= need
    btn_goto.lbl_time.visible = !isOpen
    setHtmlText(btn_goto.lbl_time, tr('main@killTip1', { name: guard, has, need }))
    if (isOpen) {
      way.unlock()
      way.point()
    } else way.close()
    // Tells that further guards bring nothing more. With 10 needed, going from 9 to 10 is silent
    // and from 10 to 11 is told; the first call is silent too, since seen is still 0.
    if (seen && has > need && has > seen) screens.tooltip(tr('visitCapital@tip17'))
    this.seen = has
  }

  protected tryWay(): void {
    const { need: count, guard: name } = this
    if ((this.palace.actData.killMs ?? 0) < count) screens.tooltip(tr('visitCapital@tip11', { count, name }))
    else this.goOn()
  }
}
