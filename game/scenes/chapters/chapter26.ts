/*
 * Stages a fight in which sweeping blows are shown as waves, with one stunt inside and another
 * outside. Outside, the player can tap a stone to gather strength, which is then held back for a
 * pause. Each outer wave also sets a timer that warns of the next one, and that timer is dropped
 * when the view is set up anew or left.
 */
import { tr } from '../../../framework/data/locale'
import type { Disposable } from '../../../framework/runtime/disposable'
import { setTimeout } from '../../../framework/runtime/timers'
import type { Fighter, PlayedLog } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { TimeCountFightHead } from '../../battle/heads/timeCount'
import { screens } from '../../core/session/screens'
import { serverNow } from '../../core/time/serverClock'
import { disposeNull } from '../../core/view/delays'
import { FightLogKind } from '../../shared/fight'
import { isSweep, playStunt } from './bossStunt'
import { ChapterPanel, thing } from './chapterPanel'
import { PickUp } from './pickUp'

const stone = 286
/** Seconds that the gathered strength holds, and from one gathering to the next. */
const strong = 10
const pause = 30
const warnAfterMs = 25_000

/** Waves wash over the deck. Whoever gathers himself in time stands them. */
export class ChapterPanel26 extends ChapterPanel {
  private readonly gathering = new PickUp(this, 3)
  /** When the player may gather himself again. */
  private readyAt = 0
  private warning: Disposable | null = null

  override initView(first = true): void {
    this.gathering.stop()
    this.warning = disposeNull(this.warning)
    super.initView(first)
  }

  override createFightHead(role: Fighter): FightHeadBase {
    return role.cId === stone ? new TimeCountFightHead(20_000) : super.createFightHead(role)
  }

  override getNPCShowList(withTask = true): Fighter[] {
    const people = super.getNPCShowList(withTask)
    // The negated number serves as the id, here -286, while the cId stays 286 so that taps and the
    // head's creation can recognise the stone.
    if (!this.isIn) people.push(thing(-stone, stone))
    return people
  }

  override meet(head: FightHeadBase): boolean {
    if (head.cId !== stone) return false
    const now = serverNow()
    if (this.readyAt > now) screens.tooltip(tr('main@ghlcCdTip', { v: this.readyAt - now }))
    else
      this.gathering.begin(head, () => {
        // The pause counts from the tap, because now was read there, while the strength counts
        // from the end of the gathering. Tapped at 100 and finished at 103, the strength lasts
        // until 113 and the next try is open from 130; a tap at 110 is told to wait 20.
        this.readyAt = now + pause
        screens.tellSuccess(tr('main@ghlcBuffTip'))
        this.my?.setUserInfo({ firstAtk: 1, nextAoeTime: serverNow() + strong })
      })
    return true
  }

  override actAttackItem(log: PlayedLog, delay: number): void {
    // A group blow that names no attacker is a wave too, besides what the shared test calls a
    // sweep. Anything else is played by the base.
    const isWave = log.t === FightLogKind.group && !log.fId
    if (!isWave && !isSweep(this, log)) super.actAttackItem(log, delay)
    else if (this.isIn) {
      if (this._isReady && this.boss) this.say(this.boss.cId!, 'main@ghlcBossTalk', { time: 2500 })
      playStunt(this, log, delay, 'gaihailouchuanIn')
    } else {
      playStunt(this, log, delay, 'gaihailouchuanOut')
      const warn = () => screens.tooltip(tr('main@ghlcBAoeTip'))
      // The earlier warning is dropped first, so that two waves in quick succession leave one
      // warning, 25 seconds after the later wave.
      this.warning?.dispose()
      this.warning = setTimeout(warn, null, warnAfterMs)
    }
  }

  override onExit(): void {
    this.warning = disposeNull(this.warning)
    super.onExit()
  }
}
