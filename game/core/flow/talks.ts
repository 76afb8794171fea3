import type { QuestPlotLine } from '../../shared/world/rows'

/** A line as the dialogue plays it: whoever speaks may be given himself in place of a number. */
export interface SpokenLine extends QuestPlotLine {
  roleInfo?: object
  [field: string]: unknown
}

export interface PlotOptions {
  plot: SpokenLine[]
  /** The line to begin with; the first where there is none of that number. */
  jumpTo: number
  /** Hears the line behind each choice, and nothing at the end. */
  callBk(answer?: number | null): void
}

/** What people offer while they speak, by the numbers that badges and guides know too. */
export enum TalkAction {
  arena = 33,
  bxs_rank = 37,
  bxs_jhl = 38,
  escort = 42,
}

/** The panel in which people speak comes with a feature, which puts its functions here. */
export const talks: {
  show?(page: object): void
  /** Closes the dialogue and does what was chosen. Whoever shows a page without a callback of his own gives this one. */
  onSelect?(action: TalkAction | null, ...about: unknown[]): void
  plot?(options: PlotOptions): void
  close?(): void
  /** With the master of the player's sect. */
  toMaster?(): void
} = {}
