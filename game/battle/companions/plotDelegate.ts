import type { AudioPlayer } from '../../../framework/audio/audioPlayer'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { setTimeout } from '../../../framework/runtime/timers'
import { playSound } from '../../core/audio/sounds'
import { serverNow } from '../../core/time/serverClock'
import { randomItem } from '../../core/util/lists'
import type { FighterId } from '../../shared/fight'
import type { PlotGroup, PlotLine } from '../../shared/world/rows'
import type { FightDelegate } from '../../world/delegates/fightDelegate'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from '../panel/fightPanel'

/** What is said in quiet moments, and at the first blow of a monster. */
const priorities = { idle: 10, firstHit: 50 }
/** Seconds of silence before somebody speaks by himself. */
const silence = 5
const lineMs = 2000
const sides: Record<number, string> = { 1: 'left', 2: 'right', 3: 'leftBottom', 4: 'rightBottom' }

const orderOf = ({ pid, pId }: PlotLine & { pId?: number }) => pid ?? pId ?? Number.NEGATIVE_INFINITY
const speakersOf = ({ cId = 0 }: PlotLine) => String(cId).split(',').map(Number)

/** Lets the fighters of a scene talk to each other: one plot at a time, the more important one wins. */
export class PlotDelegate {
  /** Of the running plot. */
  _priority?: number
  /** When the last one ended, in server seconds. */
  _plotEndTime?: number
  private running: Disposable[] = []
  private voices: AudioPlayer[] = []
  /** The second in which somebody was last looked for who might speak. */
  private looked = 0

  constructor(
    readonly panel: FightPanel,
    readonly delegate: FightDelegate,
  ) {}

  onReady(): void {
    this._plotEndTime = serverNow()
  }

  canPlotTick(): boolean {
    const { _priority, _plotEndTime: end } = this
    return _priority === undefined && end !== undefined && serverNow() - end >= silence
  }

  plotTick(_now: number): void {
    if (!this.canPlotTick() || this.looked === serverNow()) return
    this.looked = serverNow()
    this.plot(this.randomPlot(this.delegate.plots('random'))?.word, priorities.idle)
  }

  // Who may speak

  randomPlot(groups: PlotGroup[]): PlotGroup | null {
    return randomItem(groups.flatMap((group) => Array<PlotGroup>(this.chances(group)).fill(group))) ?? null
  }

  /** How often a group stands among those to choose from. */
  private chances({ type, word }: PlotGroup): number {
    if (!this.canPlot(word)) return 0
    if (!type) return 1
    if (type.normal) return Number(type.normal.every((id) => this.isIdle(id)))
    const { hit, fhit } = type
    return Number(!!hit && this.isAlive(hit) && this.isFighting(hit)) + Number(!!fhit && this.isAlive(fhit))
  }

  private isAlive(monster: number): boolean {
    return (this.getPlotFighter(monster, 3)?.hp ?? 0) > 0
  }

  private isFighting(monster: number): boolean {
    return !!this.panel._ownerMap.get(this.getPlotFighter(monster, 3)?.id ?? 0)
  }

  private isIdle(monster: number): boolean {
    return !!this.getPlotFighter(monster, 3)?.hp && !this.isFighting(monster)
  }

  getPlotFighter(cId: number, role: number): FightHeadBase | null {
    const { panel } = this
    if (role === 1) return panel.my ?? null
    const kind = role === 2 ? 'npc' : role === 3 ? 'monster' : null
    return (kind && panel.getFighterByCId(cId, kind)) ?? null
  }

  canPlot(lines: readonly (PlotLine | null)[]): boolean {
    return lines.every(
      (line) => !line || speakersOf(line).some((id) => (this.getPlotFighter(id, line.role)?.hp ?? 0) > 0),
    )
  }

  // What is said

  /** With `keepsEqual` a running plot of the same importance goes on. */
  plot(lines: readonly PlotLine[] | null | undefined, priority = 30, keepsEqual = false): void {
    const { _priority: running } = this
    if (!lines?.length) return
    if (running && (running > priority || (keepsEqual && running === priority))) return
    this.stopAllPlots(true)
    this._priority = priority
    // The rows of tables are said again another time.
    this.speak(lines.filter(Boolean).sort((a, b) => orderOf(a) - orderOf(b) || 0))
  }

  /** One line, and then the others, as long as all who have something to say are there. */
  private speak([line, ...rest]: readonly PlotLine[]): void {
    const head = line && this.canPlot([line, ...rest]) ? this.speakerOf(line) : null
    if (!line || !head) {
      this.stopAllPlots()
      this._plotEndTime = serverNow()
      return
    }
    const { desc, dir = 0, time = lineMs, res } = line
    const voice = res && playSound(`${res}_mp3`)
    if (voice) this.voices.push(voice)
    this.running = [head.oneTalk(desc, sides[dir], time), setTimeout(() => this.speak(rest), null, time)]
  }

  private speakerOf(line: PlotLine): FightHeadBase | null {
    for (const id of speakersOf(line)) {
      const head = this.getPlotFighter(id, line.role)
      if (head) return head
    }
    return null
  }

  /** With `markEnd` also the voices, and the silence begins. */
  stopAllPlots(markEnd = false): void {
    this.running = dispose(this.running)
    if (markEnd) {
      this._plotEndTime = serverNow()
      for (const voice of this.voices.splice(0)) voice.off()
    }
    this._priority = undefined
  }

  msTargetChangePlot(id: FighterId): void {
    const head = this.panel.getFighter(id, this.delegate.sceneId())
    if (head) this.plot(this.randomPlot(this.delegate.plots('fhit', head.cId))?.word, priorities.firstHit)
  }

  dispose(): void {
    this.stopAllPlots(true)
  }
}
