import type { UIElement } from '../../../engine/ui/uiElement'
import { tr } from '../../../framework/data/locale'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import { ActivityManager } from '../../core/activity/activityManager'
import { funOpen } from '../../core/gates/funOpen'
import { screens } from '../../core/session/screens'
import { isOver } from '../../core/time/gameDay'
import { BossReminderBox } from '../../ui/bosses/bossReminderBox'
import type { CommonActivityRankBar } from '../../ui/rankBar/commonActivityRankBar'
import type { CoinItem } from '../../ui/shop/coinItem'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { openEventPage } from './eventPages'
import { type ServerLine, serversOf, showServerLine } from './serverLine'

interface EventLook {
  skin: string
  /** Locale key of its name, under which the rules stand too. */
  name: string
  /** What a fight takes. */
  ticket: number
  /** The badge of its packs. */
  packs: string
}

type EventMap = EventLook &
  (
    | {
        activity: 'practice' | 'yumenPass'
        /** Whether it is known whose return the player awaits. */
        getRevive(): Promise<boolean>
      }
    // Nobody comes back there.
    | { activity: 'tomb' | 'crossTomb'; getRevive?: undefined }
  )

type Marked = Button & { red: RedPointView }

/** The map of an event and of who is found there, with all that belongs to the event. */
export abstract class EventMapPanel extends UIComponent implements ServerLine {
  declare lbl_title: Label
  declare coin_ticket: CoinItem
  declare btn_help: Button
  declare btn_reward: Marked
  declare btn_libao: Marked
  declare btn_revive: Button
  declare cop_rank: CommonActivityRankBar
  declare g_server: UIElement
  declare lbl_server: Label
  declare btn_server: UIElement
  declare grp_tips_server: UIElement
  declare lbl_server_des: Label

  private hasEnded = false

  constructor(private readonly event: EventMap) {
    super()
    this.skinName = event.skin
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    const { event } = this
    const { activity, name, ticket, packs } = event
    this.lbl_title.text = this.btn_help.extra = tr(name)
    this.coin_ticket.propId = ticket
    this.cop_rank.actType = activity
    this.btn_reward.red.funName = `副本排行_${activity}`
    this.btn_libao.red.funName = packs
    showServerLine(this, serversOf(activity), this)
    this.tap(this.btn_reward, () => void openEventPage('detail', activity))
    this.tap(this.btn_libao, () => this.openPacks())
    if (event.getRevive)
      this.tap(this.btn_revive, async () => {
        if ((await event.getRevive()) && this.isEnter) BossReminderBox.show(event.activity)
      })
    // The pass tells of its end to who challenges somebody.
    if (activity !== 'yumenPass')
      this.disposeArr.push(funOpen.watch(`${activity}Awd`, (isOpen) => void (isOpen || this.end())))
  }

  protected openPacks(): void {
    void openEventPage('gift', this.event.activity)
  }

  /** Its switch is off for who is too young, too: he may look around. */
  private async end(): Promise<void> {
    const round = ActivityManager.getActivity(this.event.activity)
    if (this.hasEnded || (round && !isOver(round.awardEnd ?? round.end))) return
    this.hasEnded = true
    await screens.confirm({ text: 'main@actIsEnd', showNo: false })
    if (this.isEnter) UI.clearBox()
  }
}
