/*
 * Shows the info box of an event boss and guards the way to his scene. The activity's round is
 * looked up by name at each use, and it decides whether a challenge is refused, closes the box or
 * goes on. Subclasses supply boss, activity, ticket and look, and can override the entry check.
 */
import type { Image } from '../../../engine/ui/image'
import type { UIElement } from '../../../engine/ui/uiElement'
import { tr } from '../../../framework/data/locale'
import { UI } from '../../../framework/ui/ui'
import type { Label } from '../../../framework/ui/widgets/labels'
import { ActivityManager } from '../../core/activity/activityManager'
import { getItemIcon } from '../../core/items/itemIcons'
import { PropModel } from '../../core/items/propModel'
import { screens } from '../../core/session/screens'
import { isOver } from '../../core/time/gameDay'
import type { TrialBoss } from '../../models/bosses/trialBoss'
import { BossInfoBox, type BossLook } from '../../ui/bosses/bossInfoBox'
import { BGMoHuBehavior } from '../../ui/views/bgMoHuBehavior'
import { jumpTo } from '../router/jumpTo'
import { serversOf, showServerLine } from './serverLine'

/** A boss for whom players of several servers fight while an event runs. Each paid win takes a ticket. */
export abstract class EventBossInfoBox<Boss extends TrialBoss = TrialBoss> extends BossInfoBox<Boss> {
  declare grp_facts: UIElement
  declare lbl_num2: Label
  declare img_cost: Image
  declare img_type_place: Image
  declare btn_server: UIElement
  declare grp_tips_server: UIElement
  declare lbl_server: Label

  constructor(
    boss: Boss,
    private readonly activity: string,
    private readonly ticket: number,
    look: Omit<BossLook, 'skin' | 'pause'> & Partial<Pick<BossLook, 'pause'>>,
  ) {
    // A caller's pause replaces the 5000, but the skin comes after the spread and so cannot be
    // replaced.
    super(boss, { pause: 5000, ...look, skin: 'PanelBloodybattleInfoSkin' })
    this.addBehavior(new BGMoHuBehavior())
  }

  private get round() {
    return ActivityManager.getActivity(this.activity)
  }

  override onReady(): void {
    this.img_cost.source = getItemIcon(this.ticket)
    // The names cross here: lbl_number shows the server line, while this box's own lbl_server
    // takes the description.
    showServerLine(this, serversOf(this.activity), {
      g_server: this.grp_facts,
      lbl_server: this.lbl_number,
      btn_server: this.btn_server,
      grp_tips_server: this.grp_tips_server,
      lbl_server_des: this.lbl_server,
    })
    super.onReady()
  }

  protected override leftFights(): string {
    return 'x1'
  }

  protected override showFighters(): void {
    this.lbl_num2.text = String(this.boss.onNum)
  }

  protected override async challenge(): Promise<void> {
    const { boss, round } = this
    if (!round || isOver(round.end)) {
      screens.tooltip(tr('main@actIsEnd'))
      // The box closes only when the award time is over too. With end at 100 and awardEnd at 200,
      // a tap at 150 only shows the tooltip, and one at 250 also clears the box. Without awardEnd
      // both happen at once.
      if (!round || isOver(round.awardEnd ?? round.end)) UI.clearBox()
      return
    }
    if (!isOver(round.start)) return screens.tooltip(tr('main@activityClose'))
    // Where he stands is known once the server has told of him.
    if (!boss.pData || boss.isLock(true) || !(await this.mayEnter()) || !this.isEnter) return
    // A refused jump leaves the box open, so the player can try again.
    if ((await jumpTo(boss.sceneId)) !== 'refused') UI.remove(this)
  }

  /** Says so where the fight will bring nothing. */
  protected async mayEnter(): Promise<boolean> {
    const { ticket } = this
    // A missing ticket only brings a message; the result stays true and the challenge goes on.
    if (!PropModel.hasEnough(ticket, 1))
      screens.tooltip(tr('main@actTickLack', { name: PropModel.getName(ticket) }))
    return true
  }
}
