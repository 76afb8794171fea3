/*
 * Drives one skill button through its states of running, resting and ready. refreshView reads the
 * end times out of the fighter and goes to showCount or showRest, which paint the button and hand
 * the counting to refreshJueXueMiJiCount. When a count ends, it calls refreshView again after a
 * short wait, so a run passes into its rest without a new entry from outside. A tap takes its own
 * way: release asks canRelease about the times, then looks at the charge, and puts a fight event
 * or shows a tooltip. End times are in seconds, the fight clock in milliseconds.
 */
import type { Label } from '../../../engine/text/label'
import type { ProgressBar } from '../../../engine/ui/controls/progressBar'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { Movie } from '../../../framework/movie/movie'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { setInterval, setTimeout } from '../../../framework/runtime/timers'
import { Component } from '../../../framework/ui/component'
import { fightClock } from '../../core/fight/fightClock'
import { FightEvents } from '../../core/fight/fightEvents'
import { screens } from '../../core/session/screens'
import { Countdown } from '../../core/time/countdown'
import { registerGlobal } from '../../core/util/registerGlobal'
import { SkillKind } from '../../shared/fight'
import { setEnabled } from '../../ui/widgets/greyed'
// The skin makes it by its name.
import '../../ui/widgets/movieView'
import type { MovieView } from '../../ui/widgets/movieView'
import { addPressScaleQuick } from '../../ui/widgets/pressScale'
import type { SkillButton, SkillEntry } from '../heads/parts'
import { durationOf, endOf, faceOf, restOf, sideOf } from './skillFace'

interface SkillParts extends Component {
  lbl_time: Label
  /** Its thumb uncovers the button from below. */
  progress: ProgressBar & { bg: Image; bg1: Image; thumb: Group; img_thumb: Image }
  img_tip: Image
  mv_1: MovieView
}

/**
 * An end that is just reached counts as over, and so does the 0 that stands for a missing one.
 */
const isAhead = (end: number) => end * 1000 > fightClock()

/** Releases one of the player's skills, and shows how long it runs and rests. */
class JueXueItem extends Component implements SkillButton {
  /**
   * Declared for its type alone: a real field here would reset to undefined what the base class
   * has put there.
   */
  declare btn_miji: SkillParts
  entry: SkillEntry | null = null
  /** What is being counted, so that a head's many redraws leave it alone. */
  private counted = ''
  /**
   * Timers and countdown of the present count; whatever is started for it must be added here, or
   * disposeEvt cannot stop it.
   */
  private counting: Disposable[] = []

  override onReady(): void {
    this.tap(this.btn_miji, this.release, this)
    addPressScaleQuick(this.btn_miji, this)
    if (this.entry) this.refreshView(this.entry)
  }

  /**
   * The entry is kept even before the skin is there, and onReady then draws it. A run goes before
   * a rest: with ts 3 and cd 6 seconds ahead, the first 3 seconds count the run and the next 3 the
   * rest.
   */
  refreshView(entry: SkillEntry): void {
    this.entry = entry
    if (!this.isSetSkin) return
    const { type, d } = entry
    const rest = type === SkillKind.MiJi ? (d.skill?.[type]?.cd ?? 0) : 0
    if (isAhead(endOf(d, type))) this.showCount(entry, endOf(d, type), true)
    else if (isAhead(rest)) this.showCount(entry, rest, false)
    else this.showRest(entry)
  }

  private showCount(entry: SkillEntry, end: number, runs: boolean): void {
    // Phase and end together, so a rest gets its own count after the run, while the same entry
    // drawn again returns before it restarts the timers.
    const what = `${runs} ${end}`
    if (this.counted === what) return
    this.counted = what
    this.showFace(entry, runs)
    const { img_tip, mv_1, progress } = this.btn_miji
    img_tip.visible = mv_1.visible = false
    progress.bg1.visible = runs
    setEnabled(progress.bg, runs)
    setEnabled(progress.thumb, runs)
    this.refreshJueXueMiJiCount(end, runs ? durationOf(entry) : restOf(entry))
  }

  private showRest(entry: SkillEntry): void {
    // An end of 0 is not ahead, so this stops the timers, hides the label and empties the bar.
    if (this.counted) this.refreshJueXueMiJiCount(0)
    this.counted = ''
    this.showFace(entry, false)
    const { type, d } = entry
    const { img_tip, mv_1, progress } = this.btn_miji
    // A manual counts as ready here once its rest is over; whether it has any du left is asked in
    // release. An ultimate needs its full cost, and 50 of 50 is enough.
    const isReady = type === SkillKind.MiJi || (d.cardSkillVal ?? 0) >= (d.cardSkillOneCon ?? 0)
    progress.bg1.visible = false
    img_tip.visible = true
    mv_1.visible = isReady
    setEnabled(progress.bg, isReady)
    setEnabled(progress.thumb, true)
  }

  private showFace(entry: SkillEntry, runs: boolean): void {
    const face = faceOf(entry)
    if (!face) return
    const { progress, img_tip, mv_1 } = this.btn_miji
    // During a run the mask lies in bg and the button's picture in bg1, which the callers show
    // only then.
    progress.bg.source = runs ? face.mask : face.button
    progress.bg1.source = progress.img_thumb.source = face.button
    img_tip.source = face.caption
    mv_1.file = face.movie
  }

  /** Counts to the end, in server seconds, while the button fills; without one ahead it stops. */
  refreshJueXueMiJiCount(end: number, total = 0): void {
    // First of all, since two counts at once would both write to the same bar.
    this.disposeEvt()
    const { lbl_time, progress } = this.btn_miji
    lbl_time.visible = isAhead(end)
    progress.value = 0
    if (!lbl_time.visible) return
    // In milliseconds, like the value. With a total of 10 and 3 seconds left, fill sets 10000 -
    // 3000 = 7000 of 10000.
    progress.maximum = total * 1000
    const fill = () => {
      progress.value = Math.max(0, total * 1000 - (end * 1000 - fightClock()))
    }
    const complete = () => {
      this.disposeEvt()
      lbl_time.visible = false
      // Started after disposeEvt, so it belongs to the new list, and a new count or onExit can
      // still cancel it.
      setTimeout(() => this.entry && this.refreshView(this.entry), null, 500, this.counting)
    }
    fill()
    setInterval(fill, null, 1000 / 30, this.counting)
    this.counting.push(new Countdown({ component: lbl_time, endTime: end, trKey: String, complete }))
  }

  disposeEvt(): void {
    this.counting = dispose(this.counting)
  }

  showMv(): void {
    const press = Movie.create('btn_juexue_down_ske_json')
    press.x = press.y = 75
    // It lies over the button and must not catch the taps meant for it.
    press.touchEnabled = press.touchChildren = false
    this.addChild(press)
    press.play('1', 1)
  }

  /** Tells the player what is in the way. */
  canRelease(): boolean {
    const { entry } = this
    if (!entry) return false
    const { type, d, head } = entry
    const side = sideOf(entry)
    const manual = head.btn_juexue_miji?.entry
    const ultimate = endOf(d, side === 'atk' ? SkillKind.JueXue : SkillKind.JueXueDef)
    // A manual of the other side gives 0 and is no hindrance, so a striking manual leaves the
    // defence free.
    const rival = manual?.d.cardEso?.id && sideOf(manual) === side ? endOf(manual.d, SkillKind.MiJi) : 0
    const isManual = type === SkillKind.MiJi
    // The skill's own time is asked first, so its message wins when several skills are under way.
    const refusal = isAhead(endOf(d, type))
      ? 'main@tarvelCd'
      : isAhead(Math.max(ultimate, rival)) && (isManual ? 'main@cding1' : 'main@cding2')
    if (refusal) screens.tooltip(tr(refusal))
    return !refusal
  }

  private release(): void {
    // canRelease has shown its own tooltip by then, so a refusal ends here without a second one.
    if (!this.entry || !this.canRelease()) return
    const { type, d, head } = this.entry
    const isManual = type === SkillKind.MiJi
    const isCharged = isManual ? (d.cardEso?.du ?? 0) > 0 : (d.cardSkillVal ?? 0) >= (d.cardSkillOneCon ?? 0)
    if (isCharged)
      put(
        isManual ? FightEvents.act_miJi : FightEvents.act_skill,
        sideOf(this.entry),
        d.id,
        head.sceneId,
        d,
        head,
      )
    else screens.tooltip(tr(isManual ? 'main@juexueTip2' : 'main@juexueTip1'))
  }

  pause(): void {
    this.btn_miji.mv_1.pause()
  }

  resume(): void {
    this.btn_miji.mv_1.resume()
  }

  /**
   * Forgetting the count matters as much as stopping it: with the old key still there, the same
   * end would start no timers when the button comes back.
   */
  override onExit(): void {
    this.resume()
    this.disposeEvt()
    this.counted = ''
    super.onExit()
  }
}

registerGlobal('JueXueItem', JueXueItem)
