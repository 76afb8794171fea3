import { FightHeadSplitBase } from './split'

/** Somebody or something that shows time in place of health: picked up, held, or waited for. */
export class TimeCountFightHead extends FightHeadSplitBase {
  /** Runs when a pick ends. */
  pickEndFunc: (() => void) | null = null

  constructor(
    readonly maxTimeMs: number,
    skin?: string,
  ) {
    super('', skin)
  }

  /** Milliseconds. */
  getLeftTime(): number {
    return 0
  }
}

/** Only counts down. */
export class JSFightHead extends TimeCountFightHead {}
