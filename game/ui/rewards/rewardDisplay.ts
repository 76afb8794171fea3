import type { DisplayContainer } from '../../../engine/display/displayContainer'
import { PropertyEvent } from '../../../engine/events/event'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { Scroller } from '../../../engine/ui/scroller'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { functions } from '../../../framework/runtime/functions'
import { setTimeout } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { setSessionValue } from '../../core/session/sessionValues'
import type { RewardEntry } from '../../core/types/records'
import { addDisposableListener } from '../../core/util/disposables'
import { gGotoAllEnd } from '../gotoPointer/gotoPointer'
import { CRPPropItem } from '../items/crpPropItem'
import type { PropItemData } from '../items/propItemData'
import { setListData } from '../widgets/listData'
import { addMovieTo } from '../widgets/movies'
import { rewardCells } from './rewardCells'
import { motion } from './rewardFlight'

const columns = 4
/** From so many rewards on they need the whole height. */
const many = 9
/** While the box comes in. */
const beginning = 200

/** Those on the screen: whoever waits until the player has seen his rewards waits for the last. */
const open = new Set<RewardDisplay>()

/** A movie that plays once. It comes from a pool: when it is over it may play for somebody else. */
class Effect {
  readonly player: MoviePlayer
  private readonly use: number

  constructor(
    movie: string,
    private readonly parent: DisplayContainer,
  ) {
    this.player = addMovieTo(movie, parent, true)
    this.use = this.player.useNumber
  }

  get isOn(): boolean {
    return this.player.useNumber === this.use && this.player.parent === this.parent
  }

  dispose(): void {
    if (this.isOn) this.player.dispose()
  }
}

/** Shows what the player has won, cell by cell. A first tap shows the rest at once, the next one closes. */
export abstract class RewardDisplay extends UIComponent {
  declare rect1: Image
  declare scr: Scroller
  declare list: List
  declare grp: Group
  declare img_title: Image
  declare lbl_des?: Label
  declare contentNode?: Group

  protected cells: PropItemData[] = []
  private isRevealing = false
  private timers: Disposable[] = []
  private readonly effects = new Map<number, Effect>()
  private readonly others: Effect[] = []

  /** The height of the window to the cells when there are many. */
  protected abstract readonly fullHeight: number
  /** Rewards that were changed into something else stand behind all others. */
  protected abstract readonly isChangedLast: boolean
  /** When each cell comes, and how long all of them take. */
  protected abstract timesOf(cells: readonly PropItemData[]): { starts: number[]; all: number }

  protected showRewards(rewards: readonly RewardEntry[]): void {
    gGotoAllEnd()
    this.tap(this.rect1, this.onSpTap, this)
    this.cells = rewardCells(rewards, this.isChangedLast)
    const { list, contentNode } = this
    list.itemRenderer = CRPPropItem
    list.useVirtualLayout = false
    setListData(list, this.cells, { maxNum: columns, donotReset: true })
    if (rewards.length >= many) this.grp.height = this.fullHeight
    open.add(this)
    setSessionValue('RewardShow', true)
    this.later(beginning, () => this.showEffect())
    const follow = functions.throttle(() => this.fixMvs(), 1000 / 30)
    this.disposeArr.push(addDisposableListener(list, PropertyEvent.PROPERTY_CHANGE, follow))
    if (contentNode) this.play('effect_common_ske_json', contentNode, this.width / 2, this.img_title.y + 60)
  }

  override onExit(): void {
    for (const effect of [...this.effects.values(), ...this.others]) effect.dispose()
    dispose(this.timers)
    open.delete(this)
    setSessionValue('RewardShow', open.size > 0)
    put('common_reward_closed')
    super.onExit()
    motion(this.cells)
  }

  private later(ms: number, act: () => void): void {
    setTimeout(act, null, ms, this.timers)
  }

  // The cells come one after the other

  private showEffect(): void {
    this.isRevealing = true
    const { starts, all } = this.timesOf(this.cells)
    for (const [at, start] of starts.entries()) this.later(start, () => this.reveal(at))
    const isChanged = this.cells.some(({ toId }) => toId)
    const end = all + (isChanged ? 500 : 300)
    this.later(end + 300, () => (isChanged ? this.settle() : this.stopEffect()))
    if (!isChanged) return
    this.later(end + 500, () => this.markChanges())
    this.later(end + 700, () => {
      for (const cell of this.changing()) cell.trans()
    })
    this.later(end + 800, () => this.stopEffect())
  }

  private reveal(at: number): void {
    const cell = this.cellAt(at)
    if (!cell) return
    this.showRowOf(cell)
    const effect = new Effect('icon_3_ske_json', this.grp)
    this.effects.set(at, effect)
    this.place(effect, cell)
    cell.mv = effect.player
    // What is shown off first plays it when it lands.
    if (!this.isShownOff(this.cells[at]!)) effect.player.play('1', 1)
    cell.showEffect()
  }

  protected isShownOff(_cell: PropItemData): boolean {
    return false
  }

  /** What was changed into something else shows what it has become. */
  private markChanges(): void {
    for (const cell of this.changing()) {
      const { x, y } = this.centreOf(cell)
      this.play('icon_lvup_ske_json', this.grp, x, y)
    }
  }

  private changing(): CRPPropItem[] {
    const rows = Math.round(this.scr.height / (this.cellAt(0)?.height || 1))
    const from = Math.max(0, this.cells.length - columns * rows)
    return this.allCells()
      .slice(from)
      .filter((cell) => cell.canTrans())
  }

  private settle(): void {
    for (const cell of this.allCells()) {
      cell.stopEffect()
      cell.mv = null
    }
    for (const effect of this.effects.values()) effect.dispose()
    this.effects.clear()
  }

  /** Everything shows at once, as it will be in the end. */
  stopEffect(): void {
    this.timers = dispose(this.timers)
    this.isRevealing = false
    this.settle()
  }

  onSpTap(): void {
    if (this.isRevealing) this.stopEffect()
    else UI.remove(this)
  }

  // Where the cells are

  private cellAt(at: number): CRPPropItem | null {
    return this.list.getVirtualElementAt(at) as CRPPropItem | null
  }

  private allCells(): CRPPropItem[] {
    return this.cells.flatMap((_, at) => this.cellAt(at) ?? [])
  }

  private showRowOf(cell: CRPPropItem): void {
    const { list, scr } = this
    list.scrollV = Math.max(list.scrollV, cell.y + cell.height - scr.height)
  }

  private centreOf(cell: CRPPropItem): { x: number; y: number } {
    const { x, y } = cell.toGlobal(cell.width / 2, cell.height / 2)
    return this.grp.toLocal(x, y)
  }

  private place({ player }: Effect, cell: CRPPropItem): void {
    const { x, y } = this.centreOf(cell)
    player.x = x
    player.y = y
  }

  /** Effects stay with their cells while these are scrolled, and end where they leave the window. */
  private fixMvs(): void {
    for (const [at, effect] of this.effects) {
      const cell = this.cellAt(at)
      if (!cell || !effect.isOn) continue
      this.place(effect, cell)
      if (effect.player.y >= 0) continue
      effect.dispose()
      cell.mv = null
    }
  }

  private play(movie: string, parent: DisplayContainer, x: number, y: number): void {
    const effect = new Effect(movie, parent)
    Object.assign(effect.player, { x, y })
    effect.player.play('1', 1)
    this.others.push(effect)
  }
}
