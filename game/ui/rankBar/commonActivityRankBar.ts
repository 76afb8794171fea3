/*
 * Shows the first places of an activity's rankings, tabs to choose between two of them, and a line
 * of time that follows the activity's phases. setUp reads which rankings there are, watches the
 * status, and starts both the list and the time; it runs when the bar is ready and again when
 * another activity is set on a bar in use. A chosen tab leads through chooseKind to refresh, which
 * draws an answer only if no later request or exit came in between. showTime keeps itself going,
 * as each finished countdown calls it for the next phase.
 */
import { Event } from '../../../engine/events/event'
import { now } from '../../../engine/time/clock'
import type { Image } from '../../../engine/ui/image'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { RadioButton } from '../../../framework/ui/widgets/toggles'
import { ActivityManager } from '../../core/activity/activityManager'
import { OpenModule } from '../../core/openers/openModule'
import { getUserField } from '../../core/player/userField'
import { Countdown } from '../../core/time/countdown'
import { isOver } from '../../core/time/gameDay'
import { serverNow } from '../../core/time/serverClock'
import { addDisposableListener } from '../../core/util/disposables'
import { registerGlobal } from '../../core/util/registerGlobal'
import { CREAM, GREEN, RED } from '../../core/view/colours'
import { setShownInLayout } from '../../core/view/layout'
import { RankDataCache } from '../../models/rankDataCache'
import { asFlag } from '../widgets/delayComponent'
import { isGuildKind, nobodyIn, type RankKind, titlesOf } from './activityRankRow'
import { BAR_ROWS, RankBar } from './rankBar'

type Tab = RadioButton & { img_up: Image; img_down: Image }

/** Milliseconds between two looks at the ranking of an activity that waits for its beginning. */
const PERIOD = 15_000
/** An activity that was ended before its time. */
const ENDED = 2

const pictures: Record<RankKind, string> = {
  locale: 'personal',
  personal: 'personal',
  sv: 'server',
  guild: 'guild',
  pGuild: 'guild',
}
const colours = { over: RED, time: GREEN, running: CREAM }

/** The first places of an activity's rankings on its own screen, with the time that is left. */
export class CommonActivityRankBar extends RankBar {
  declare btn_1: Tab
  declare btn_2: Tab
  declare lbl_1: Label
  declare lbl_2: Label
  declare lbl_3: Label
  declare lbl_7: Label

  private activity = ''
  private updates = false
  private hidesTime = false
  private isFolded = false
  private kinds: RankKind[] = []
  private kind: RankKind = 'locale'
  /**
   * Number of the latest request. Raising it makes the answers to all earlier ones void.
   */
  private asked = 0
  /**
   * When the last request was sent, not answered, in milliseconds of the engine's clock.
   */
  private updatedAt = 0
  private countdown: Disposable | null = null
  private watches: Disposable[] = []

  get actType(): string {
    return this.activity
  }
  set actType(id: string) {
    this.activity = id
    // Before the bar is ready the id is only stored, and onReady does the setting up.
    if (this.isEnter && this.isSetSkin) this.setUp()
  }

  /** Looks again every 15 seconds until the activity begins. */
  get autoUpDate(): boolean {
    return this.updates
  }
  set autoUpDate(value: boolean) {
    this.updates = asFlag(value)
  }

  get hideTime(): boolean {
    return this.hidesTime
  }
  set hideTime(value: boolean) {
    this.hidesTime = asFlag(value)
    if (this.isSetSkin) setShownInLayout(this.lbl_time, !this.hidesTime)
  }

  /** At first only its title shows, where it would hide too much. */
  get folded(): boolean {
    return this.isFolded
  }
  set folded(value: boolean) {
    this.isFolded = asFlag(value)
  }

  override onReady(): void {
    // Set ahead of the base class, so that whatever it reads of the button is already the folded
    // state.
    this.btn_check.selected = this.isFolded
    super.onReady()
    // Both tabs belong to one radio group, so a single listener hears either of them.
    this.disposeArr.push(addDisposableListener(this.btn_1.group!, Event.CHANGE, this.chooseKind, this))
    this.tap(this.btn_rank, () => void OpenModule.openCommActPart('rank', this.activity, this.kind))
    this.setUp()
  }

  override onExit(): void {
    super.onExit()
    this.watches = dispose(this.watches)
    this.countdown?.dispose()
    // What is still under way comes too late.
    this.asked++
  }

  private setUp(): void {
    const { activity } = this
    if (!activity) return
    // Watches on the former activity must go first, or its changes would still redraw this bar.
    this.watches = dispose(this.watches)
    ActivityManager.onActivityModify(activity, ['status'], this.statusChanged, this, this.watches)
    this.kinds = RankDataCache.getCommActTabListByType(activity) as RankKind[]
    // One ranking needs no tabs and shows grp_1, several show grp_2, and without any both stay
    // hidden.
    setShownInLayout(this.grp_1, this.kinds.length === 1)
    setShownInLayout(this.grp_2, this.kinds.length > 1)
    for (const [at, tab] of [this.btn_1, this.btn_2].entries()) {
      const kind = this.kinds[at]
      if (!kind) continue
      tab.img_up.source = `tip_common_activity_${pictures[kind]}_up_png`
      tab.img_down.source = `tip_common_activity_${pictures[kind]}_down_png`
    }
    setShownInLayout(this.lbl_time, !this.hidesTime)
    // Comes before showTime: refresh notes the time of its request at once, so the lookAgain of an
    // activity already over does not ask a second time.
    this.chooseKind()
    this.showTime()
  }

  /** Nobody tells places of a round that is no more: the player would read a refusal. */
  private get isGone(): boolean {
    const record = ActivityManager.getActivity(this.activity)
    // Places can still be asked for after the end, until the awards close; without an awardEnd the
    // end itself counts.
    return !record || isOver(record.awardEnd || record.end)
  }

  private statusChanged(): void {
    // An activity ended early changes its status, so the label follows without waiting for the
    // countdown.
    this.showTime()
    if (!this.isGone) void this.refresh()
  }

  private chooseKind(): void {
    const kind = this.kinds[this.btn_2.selected ? 1 : 0]
    if (!kind) return
    this.kind = kind
    // The three headings match the row states: locale goes with guild, personal with pGuild, and
    // servers stand alone.
    this.g_personal_locale.visible = kind === 'locale' || kind === 'guild'
    this.g_personal.visible = kind === 'personal' || kind === 'pGuild'
    this.g_server.visible = kind === 'sv'
    const [face, name, value] = titlesOf(kind)
    // An activity may have its own name for the value; otherwise the kind's usual title is taken.
    const title = RankDataCache.getCommActValNane(this.activity) ?? value
    this.lbl_4.text = this.lbl_1.text = face
    this.lbl_5.text = this.lbl_2.text = name
    this.lbl_6.text = this.lbl_3.text = this.lbl_7.text = title
    void this.refresh()
  }

  protected async refresh(force = false): Promise<void> {
    const { kind, activity } = this
    if (!activity || !this.kinds.length) return
    // If two tabs are chosen quickly, the requests are numbered 1 and 2; when answer 1 arrives,
    // asked is already 2 and it is dropped.
    const turn = ++this.asked
    // An answer that is long in coming is not asked for again every second.
    this.updatedAt = now()
    const reply = await RankDataCache.getCommActRank(activity, kind, BAR_ROWS, force)
    if (turn !== this.asked) return
    // Who has no guild has no place in a guild ranking, so lbl_none shows and the own row does
    // not.
    const lacksGuild = isGuildKind(kind) && !getUserField('guildId')
    this.showRows(reply, kind, !lacksGuild)
    setShownInLayout(this.lbl_none, lacksGuild)
    this.lbl_des.text = nobodyIn[kind]
  }

  private showTime(): void {
    // All phases write to the same label, so the old countdown has to end before another text is
    // set.
    this.countdown?.dispose()
    this.countdown = null
    const record = ActivityManager.getActivity(this.activity)
    if (!record || isOver(record.awardEnd || record.end)) return
    const { start, end, status } = record
    const label = this.lbl_time
    const time = serverNow()
    if (time >= end || status === ENDED) {
      label.text = 'main@actIsEnd'
      label.textColor = colours.over
      this.lookAgain()
      return
    }
    const isRunning = time >= start
    label.textColor = isRunning ? colours.running : colours.time
    // Counts to one second past the boundary, so that showTime surely finds the next phase on
    // completion. With a start at 2_000_000 and the time 1_999_995 it shows 6 seconds, completes
    // at 2_000_001 and then counts towards the end. Only the wait for the beginning looks at the
    // ranking at its steps.
    this.countdown = new Countdown({
      component: label,
      isAct: true,
      endTime: (isRunning ? end : start) + 1,
      trKey: isRunning ? 'main@simeventing2' : 'main@simeventing3',
      timeColor: isRunning ? colours.time : undefined,
      step: isRunning ? undefined : () => this.lookAgain(),
      // showTime may itself ask through lookAgain; the forced request for the final places comes
      // after it and has the higher number, so its answer is the one shown.
      complete: () => {
        this.showTime()
        if (isRunning) void this.refresh(true)
      },
    })
  }

  private lookAgain(): void {
    // Countdown steps come more often than this lets through: after a request at 40_000 ms, those
    // before 55_000 ask nothing.
    if (this.updates && !this.isGone && now() - this.updatedAt >= PERIOD) void this.refresh()
  }
}
registerGlobal('CommonActivityRankBar', CommonActivityRankBar)
