import { singleton } from '../../../framework/runtime/singleton'
import { UserInfoService } from '../../core/player/userInfoService'
import { floorName } from '../../core/view/floorName'
import { type FightSnapshot, FightType } from '../../shared/fight'
import { FightDelegate } from '../../world/delegates/fightDelegate'
import { openFightResult } from '../results/openFightResult'

/** What the server answers to somebody who wants to see a fight: its whole record, and what came of it. */
export interface FightReply {
  fightResult: FightSnapshot & { isWin?: boolean }
  /** Of a fight in the tower. */
  towerFloor?: number
}

/** Shows what came of the fight; the function that it is given closes the record. */
export type ReplayEnd = (close: () => void) => unknown

/** The rules of a fight that is over. */
export class FightReplayDelegate extends FightDelegate {
  callback: ReplayEnd | null = null
  type: FightType | -1 = -1
  dropRes: FightReply | null = null

  /** What a new record begins with; those who are already open keep their own. */
  set(type: FightType, reply: FightReply, callback: ReplayEnd | null = null): this {
    this.type = type
    this.dropRes = reply
    this.callback = callback
    return this
  }

  override isReplay(): boolean {
    return true
  }

  override showPlace(): boolean {
    return this.type === FightType.tower
  }

  override name(): string {
    return this.type === FightType.tower ? floorName(this.dropRes?.towerFloor ?? 0) : ''
  }

  /** `close` takes the record off the screen. */
  override drop(close: () => void = () => {}): void {
    const { callback, dropRes } = this
    this.callback = null
    if (callback) callback(close)
    else if (dropRes) openFightResult(dropRes, () => singleton(UserInfoService).lockChange(false, close))
    else close()
  }

  override showTopHpBar(): boolean {
    return this.type === FightType.jinlanBoss
  }

  override res(): string {
    return this.type === FightType.tower ? 'battlescene_10_jpg' : 'bg_main_fight_1_jpg'
  }
}

export const fightReplayDelegate = new FightReplayDelegate()
