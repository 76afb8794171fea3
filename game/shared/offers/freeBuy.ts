export enum FreeBuyStatus {
  offered = 0,
  bought = 1,
  paidBack = 2,
}

/** A purchase whose price is paid back later. */
export interface FreeBuyRow {
  id: number
  status: FreeBuyStatus
  /** From when on the price can be drawn; 0 at once. */
  rebate: number
}
