import type { FighterId } from '../../shared/fight'
import type { PlotGroup, PlotLine } from '../../shared/world/rows'
import type { FightDelegate } from '../../world/delegates/fightDelegate'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from '../panel/fightPanel'

/** Lets the fighters of a scene talk to each other: one plot at a time, the more important one wins. */
export class PlotDelegate {
  /** Of the running plot. */
  _priority?: number
  /** When the last one ended, in server seconds. */
  _plotEndTime?: number

  constructor(
    readonly panel: FightPanel,
    readonly delegate: FightDelegate,
  ) {}

  onReady(): void {}

  canPlotTick(): boolean {
    return false
  }

  plotTick(_now: number): void {}

  randomPlot(_groups: PlotGroup[]): PlotGroup | null {
    return null
  }

  getPlotFighter(_cId: number, _role: number): FightHeadBase | null {
    return null
  }

  canPlot(_lines: PlotLine[]): boolean {
    return false
  }

  plot(_lines: PlotLine[] | null | undefined, _priority = 30, _keepsEqual = false): void {}
  stopAllPlots(_markEnd = false): void {}
  msTargetChangePlot(_id: FighterId): void {}

  dispose(): void {
    this.stopAllPlots(true)
  }
}
