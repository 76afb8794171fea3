import type { DrawSize } from '../../shared/draws'

export enum LotteryTimes {
  ONE = 1,
  TEN = 10,
}

export enum LotteryTier {
  NONE = 0,
  PRIMARY = 1,
  MIDDLE = 2,
  HIGH = 3,
}

/** What was drawn last, for whoever wants the same again. */
export interface LotteryParams {
  qlty: LotteryTier
  times: DrawSize
}

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** With the tier and the size of a draw that was made. */
    SAVE_LOTTERY_PARAMS: true
    /** Asks for them. */
    FEEDBACK_LOTTERY_PARAMS: true
    /** The next draw is free from now on. */
    ON_LOTTERY_TIMES_UP: true
    /** A draw has changed what the library's shop sells. */
    wuxue_shop_change: true
  }
}
