/*
 * Keeps a snow movie and a repeated taunt in step with the fight against the master. Each look
 * checks whether the master has a standing target and whether the guest still stands, then starts
 * or removes the snow and picks the guest's words. Changes to the guest's health are told
 * separately as they arrive, and both the movie and the interval are disposed of on exit.
 */
import { tr } from '../../../framework/data/locale'
import { display } from '../../../framework/runtime/display'
import type { Disposable } from '../../../framework/runtime/disposable'
import { setInterval } from '../../../framework/runtime/timers'
import { screens } from '../../core/session/screens'
import { disposeNull } from '../../core/view/delays'
import type { FightChangePush } from '../../shared/fight'
import { playMovie } from '../../ui/widgets/playMovie'
import { ChapterPanel, isStanding, monsterName } from './chapterPanel'

const master = 337
const guest = 342
const tauntMs = 5000

/** From the roof somebody lets it snow on all who fight the master below. */
export class ChapterPanel33 extends ChapterPanel {
  private snow: Disposable | null = null
  private taunt: Disposable | null = null
  private words = ''

  override look(): void {
    const target = this.record(master)?.target
    // Having a target is not enough; whoever is aimed at must still be standing.
    const isFought = !!target && isStanding(this.getFighterInfo(target))
    const snows = this.isIn && isFought && isStanding(this.record(guest))
    // A movie already running is kept, so repeated looks neither restart the snow nor pile up a
    // second one.
    if (snows)
      this.snow ??= playMovie({
        movie: 'group_3_2_ske_json',
        parent: this,
        playTimes: 0,
        pool: false,
        x: display.stageW / 2,
        y: this.height / 2,
      })
    else this.snow = disposeNull(this.snow)
    this.keepSaying(snows ? 'main@blc_tip1' : 'main@blc_tip4')
  }

  /** The same words go on in their own time, whatever else happens. */
  private keepSaying(words: string): void {
    // Restarting the interval at every look would push the next line back again and again; only
    // new words replace it.
    if (words === this.words) return
    this.words = words
    this.taunt?.dispose()
    this.taunt = setInterval(() => this.say(guest, words, { dir: 3, time: 2000 }), null, tauntMs)
  }

  override onMonsterPropertyChange(change: FightChangePush): boolean {
    const isShown = super.onMonsterPropertyChange(change)
    const role = this.record(guest)
    // Changes to others, or those that carry no health, are passed over; a health of 0 is still a
    // value and gets through.
    if (!this.isMine(change) || role?.id !== change.id || change.hp === undefined) return isShown
    const name = monsterName(guest)
    if (isStanding(role)) screens.tooltip(tr('main@blc_tip2', { name }))
    else screens.tellSuccess(tr('main@blc_tip3', { name }))
    return isShown
  }

  override onExit(): void {
    this.snow = disposeNull(this.snow)
    this.taunt = disposeNull(this.taunt)
    super.onExit()
  }
}
