import { singleton } from '../../../framework/runtime/singleton'
import { ActivityManager } from '../../core/activity/activityManager'
import type { RoundOf } from '../../core/net/replies'
import { paramNumber } from '../../core/util/param'
import { type DiceAward, type DiceCell, SPECIAL_CELL } from '../../shared/dice'

/** `rollTimes`: the luck that the player has gathered. */
interface DiceRound extends RoundOf<'dice'> {
  list: { luckyValue: { value: number }[]; detail: Record<number, DiceCell | undefined> }
}

/** Of twelve or more prizes the reel has each once; the rows have to be equally long. */
const REEL = 12

/** What the round of the dice offers, and how much luck the player has in it. */
export class DiceDrawData {
  static get Inst(): DiceDrawData {
    return singleton(DiceDrawData)
  }

  readonly specialIndex = SPECIAL_CELL

  /** Nothing once the round has left the list. */
  get info(): DiceRound | undefined {
    return ActivityManager.getActivity('dice') as DiceRound | undefined
  }

  get sysAwards(): Record<number, DiceCell | undefined> {
    return this.info?.list.detail ?? {}
  }

  get curLuckyNum(): number {
    return this.info?.rollTimes ?? 0
  }

  get maxLuckyNum(): number {
    return this.info?.list.luckyValue[0]?.value ?? 0
  }

  get needLuckyNum(): number {
    return this.maxLuckyNum - this.curLuckyNum
  }

  get oneCost(): number {
    return paramNumber('diceCost')
  }

  get specialAwds(): DiceAward[] {
    return this.sysAwards[SPECIAL_CELL]?.awards ?? []
  }

  get bigAwds(): DiceAward[] {
    return this.specialAwds.filter(({ big_awards: big }) => big === 1)
  }

  get superiorAwds(): DiceAward[] {
    return this.specialAwds.filter(({ big_awards: big }) => !big)
  }

  get specialProp(): DiceAward | undefined {
    return this.bigAwds[0] ?? this.specialAwds[0]
  }

  get hasSpecialProp(): boolean {
    return this.bigAwds.length > 0
  }

  /** What turns in the reel. */
  get showSpecialAwds(): DiceAward[] {
    const { specialAwds: prizes } = this
    if (!prizes.length) return []
    const count = prizes.length <= REEL ? REEL : 2 * Math.ceil(prizes.length / 2)
    return Array.from({ length: count }, (_, at) => prizes[at % prizes.length]!)
  }
}
