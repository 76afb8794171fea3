import { everyone, guard } from '../../../engine/events/failures'
import { tr } from '../../../framework/data/locale'
import type { Disposable } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import type { UserRecord } from '../../shared/userRecord'
import type { UserInfoEvents } from '../const/events'
import { showLevelUp } from '../flow/levelUps'
import { levelSpotStat, statEvent } from '../report/statReport'
import { screens } from '../session/screens'
import { leftSeconds } from '../time/gameDay'
import { getGameSetValue, setGameSetValue } from './gameSet'
import { getKillTitle } from './killTitle'
import { playerPorts } from './playerPorts'

/** Runs now or when the fight result has gone; true when it will call `done` itself. */
export type Effect = (done?: () => void) => boolean

const levelEvent = 1101

/** What changes of one player's record lead to beyond the plain events. */
export class PlayerEffects {
  private level: number
  private coins: number
  private killTitle: number
  private buffTimer: Disposable | null = null

  constructor(
    private readonly record: UserRecord,
    private readonly hold: (effect: Effect) => void,
    readonly sync: () => void,
  ) {
    this.level = record.lv
    this.coins = record.sc
    this.killTitle = getKillTitle(record.kill).id
  }

  dispose(): void {
    this.buffTimer?.dispose()
  }

  levelChanged(): void {
    this.hold((done) => {
      const before = this.level
      const { lv } = this.record
      this.level = lv
      // Several rises that were held back are one: the first to run shows them all.
      const risen = lv > before
      // Whoever released the effect must learn that the box will call back, even if somebody else fails meanwhile.
      if (risen) guard(() => this.showRise(before, lv, done))
      for (const event of ['user_lv_change', 'client_task_change', 'fight_myinfo_change'] as const)
        guard(() => put(event))
      return risen
    })
  }

  private showRise(before: number, level: number, done?: () => void): void {
    // No box may cover what a guide points at.
    if (screens.isOpen('GuideClickView')) done?.()
    else showLevelUp(before, level, done)
    statEvent({ type: levelEvent })
    levelSpotStat(before, level)
  }

  later(...events: (keyof typeof UserInfoEvents)[]): void {
    this.hold(() => {
      everyone(events, (event) => put(event))
      return false
    })
  }

  coinsChanged(): void {
    const before = this.coins
    this.coins = this.record.sc
    if (this.coins > before) put('user_sc_add')
  }

  killsChanged(): void {
    const before = this.killTitle
    this.killTitle = getKillTitle(this.record.kill).id
    if (this.killTitle > 1 && !getGameSetValue('isFirstRedName', false)) {
      screens.tooltip(tr('main@tagRedName'))
      setGameSetValue('isFirstRedName', true)
    }
    if (this.killTitle > before) playerPorts.showRedName()
  }

  /** Told once more when the buff ends, which changes nothing in the record. */
  bossBuffChanged(): void {
    this.buffTimer?.dispose()
    const left = leftSeconds(this.record.bossBuff?.end ?? 0)
    if (left) this.buffTimer = setTimeout(() => put('boss_buff_change'), null, left * 1000)
  }
}
