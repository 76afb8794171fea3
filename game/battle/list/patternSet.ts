/*
 * Lets the player choose whom he attacks and how he answers an attack, and has the fight's
 * delegate send each choice to the server. A change made on a box runs setRange or setAnswer,
 * which either refuses with a tip or goes on to save. Both ways lead back to refreshView, which
 * sets the boxes from the pvpSets record. The record is what counts: a box that the finger has
 * already flipped goes back if the record did not follow.
 */
import { Event } from '../../../engine/events/event'
import type { Group } from '../../../engine/ui/group'
import { tr } from '../../../framework/data/locale'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { CheckBox } from '../../../framework/ui/widgets/toggles'
import { isInVisitCapitalScene } from '../../core/fight/fightScene'
import { isReply } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { screens } from '../../core/session/screens'
import { addDisposableListener } from '../../core/util/disposables'
import { FightType } from '../../shared/fight'
import type { PvpSets } from '../../shared/userRecord'
import { UIOpen } from '../../ui/views/uiOpen'
import type { FightDelegate } from '../../world/delegates/fightDelegate'

/** Whom the player attacks, by the box that says so. */
const ranges = { check_1: 0, check_2: 1, check_6: 2 } as const
/**
 * Indexed by the numbers in ranges: check_6 stands for 2, so its tip is the third,
 * main@fightMode14.
 */
const rangeTips = ['main@fightMode1', 'main@fightMode2', 'main@fightMode14']

/** What he does by himself when somebody attacks him; the tips say that it is on, or off. */
const answers = {
  check_3: { set: 'beatBack', tips: ['main@fightMode9', 'main@fightMode8'] },
  check_4: { set: 'autoSkill', tips: ['main@fightMode11', 'main@fightMode10'] },
  check_5: { set: 'autoDefSkill', tips: ['main@fightMode13', 'main@fightMode12'] },
} as const

type Range = keyof typeof ranges
type Answer = keyof typeof answers

/** How the player treats others in fights, and answers them. */
export class PanelPatternSetSkin extends UIComponent {
  declare check_1: CheckBox
  declare check_2: CheckBox
  declare check_3: CheckBox
  declare check_4: CheckBox
  declare check_5: CheckBox
  declare check_6?: CheckBox
  declare btn_help: Button
  declare grp_tip: Group

  static show(sceneId: string, type: FightType, delegate: FightDelegate): PanelPatternSetSkin {
    return UIOpen.openBox(new PanelPatternSetSkin(sceneId, type, delegate))
  }

  constructor(
    readonly sceneId: string,
    readonly type: FightType,
    readonly delegate: FightDelegate,
  ) {
    super()
    this.name = this.skinName = 'PanelPatternSetSkin'
  }

  override onReady(): void {
    this.on('leave_fight_scene', () => UI.remove(this))
    this.onCheck(Object.keys(ranges) as Range[], this.setRange)
    this.onCheck(Object.keys(answers) as Answer[], this.setAnswer)
    this.refreshView()
    this.tap('btn_help', () => {
      this.grp_tip.visible = !this.grp_tip.visible
    })
  }

  /** Heard from the finger only: the record sets them as well. */
  private onCheck<Name extends Range | Answer>(names: Name[], change: (name: Name) => Promise<void>): void {
    for (const name of names) {
      // check_6 may be missing from the skin, so a box that is not there is skipped. The methods
      // come in unbound, hence change.call with this.
      const box = this[name]
      if (box) this.disposeArr.push(addDisposableListener(box, Event.CHANGE, () => change.call(this, name)))
    }
  }

  /**
   * Fights across servers keep a range of their own in the record. The answers have one field each
   * for both kinds of fight.
   */
  private get rangeKey(): 'crossAtkRange' | 'atkRange' {
    return this.delegate.isCross() ? 'crossAtkRange' : 'atkRange'
  }

  refreshView(): void {
    const sets = getUserField('pvpSets')
    this.currentState = this.delegate.isCross() ? 'state_cross' : 'state_normal'
    for (const name of Object.keys(ranges) as Range[]) {
      const box = this[name]
      // The three numbers differ, so at most one box is left selected: a record of 1 selects
      // check_2 and clears the others.
      if (box) box.selected = sets[this.rangeKey] === ranges[name]
    }
    for (const name of Object.keys(answers) as Answer[]) this[name].selected = sets[answers[name].set] === 1
  }

  private async setRange(name: Range): Promise<void> {
    if (name === 'check_2' && this.type === FightType.guildBoss) this.refuse('main@fightMode5')
    else if (name === 'check_1' && isInVisitCapitalScene()) this.refuse('visitCapital@tip19')
    else await this.save(this.rangeKey, ranges[name], rangeTips)
  }

  private async setAnswer(name: Answer): Promise<void> {
    const { set, tips } = answers[name]
    // Both skill answers depend on beatBack being 1 in the record, for switching off as well as
    // on. beatBack itself is exempt, or it could not be switched on.
    if (set !== 'beatBack' && getUserField('pvpSets').beatBack !== 1) this.refuse('main@fightMode7')
    else await this.save(set, Number(this[name].selected), tips)
  }

  /**
   * The refused tap has already changed the box, and refreshView takes that back.
   */
  private refuse(tip: string): void {
    screens.tooltip(tr(tip))
    this.refreshView()
  }

  /** Told and shown is what the server has noted. */
  private async save(set: keyof PvpSets, value: number, tips: readonly string[]): Promise<void> {
    // The tip follows the record after the reply, not the value sent: autoSkill noted as 1 picks
    // tips[1], main@fightMode10. A value without a tip gives an empty key.
    if (isReply(await this.delegate.fightSet(set, value)))
      screens.tellSuccess(tr(tips[getUserField('pvpSets')[set]] ?? ''))
    // The view may have closed during the wait. Without a reply the refresh still runs, so the box
    // returns to what the record says.
    if (this.isEnter) this.refreshView()
  }
}
