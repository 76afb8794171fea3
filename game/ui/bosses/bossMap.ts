import { partOf } from '../../../engine/ui/partOf'
import { display } from '../../../framework/runtime/display'
import { setInterval } from '../../../framework/runtime/timers'
import { Component } from '../../../framework/ui/component'
import { setSkin } from '../../../framework/ui/setSkin'
import type { UIComponent } from '../../../framework/ui/uiComponent'
import type { DailyBossItem, ShownBoss } from '../widgets/dailyBossItem'
import { addPressScale } from '../widgets/pressScale'
import { askOnce } from './askOnce'
import { forgetWish } from './bossInfoBox'

const POLL = 2000
/** So far beyond the stage's edge nobody sees them move. */
const MARGIN = 100

/** A map with bosses on it, each in the next of the places "boss_1", "boss_2" … that its skin has. */
export class BossMap<Boss extends ShownBoss> extends Component {
  /** The box of a boss is open, or the player fights one of them: nobody looks at the map. */
  isResting = () => false
  private box: UIComponent | undefined
  private readonly look = askOnce(async () => {
    await this.ask()
    this.refresh()
  })

  constructor(
    skin: string,
    private readonly bosses: () => readonly Boss[],
    private readonly open: (boss: Boss) => UIComponent | undefined | void,
    private readonly ask: () => Promise<unknown>,
  ) {
    super()
    setSkin(this, skin)
  }

  private get slots(): DailyBossItem<Boss>[] {
    const found: DailyBossItem<Boss>[] = []
    const next = () => partOf<DailyBossItem<Boss>>(this, `boss_${found.length + 1}`)
    for (let slot = next(); slot; slot = next()) found.push(slot)
    return found
  }

  override onReady(): void {
    for (const slot of this.slots) {
      slot.setCallback((boss) => this.choose(boss))
      addPressScale(slot, this)
    }
    setInterval(this.poll, this, POLL, this.disposeArr)
    this.refresh()
  }

  override onExit(): void {
    forgetWish()
    super.onExit()
  }

  /** Where it matters the answer is worth a question also while nobody looks. */
  poll(isForced = false): void {
    if (this.box?.isEnter || (!isForced && this.isResting())) return
    this.look()
  }

  refresh(): void {
    if (!this.isEnter) return
    const bosses = this.bosses()
    for (const [at, slot] of this.slots.entries()) slot.refreshView(bosses[at] ?? null, at + 1)
  }

  pause(): void {
    for (const slot of this.slots) slot.pause()
  }

  resume(): void {
    for (const slot of this.slots) slot.resume()
  }

  /** For maps that are wider than the stage. */
  checkVisible(): void {
    for (const [at, slot] of this.slots.entries()) {
      const { x } = slot.toGlobal(0, 0)
      slot.visible = !!this.bosses()[at] && x - MARGIN <= display.stage.width && x + slot.width + MARGIN >= 0
    }
  }

  private choose(boss: Boss): void {
    this.box = this.open(boss) ?? undefined
  }
}
