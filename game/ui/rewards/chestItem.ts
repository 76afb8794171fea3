import type { Disposable } from '../../../framework/runtime/disposable'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { AwardRow } from '../../shared/tables'
import { addTapTip } from '../items/tapTips'
import type { MovieView } from '../widgets/movieView'

/** Ready to be opened, not yet, or open. */
type ChestState = 'have' | 'no' | 'open'

export interface Chest {
  /** The same chest keeps its key, whatever becomes of it. */
  id: number
  state: ChestState
  /** What it takes, as the chest says it. */
  need: number
  awards: AwardRow[]
}

/** A chest for something reached, with the skin "ItemRenwuCaseSkin". Whoever shows it opens it on a tap while it is ready. */
export class ChestItem extends Item {
  declare mv: MovieView
  declare lbl_num: Label
  /** While it is ready, and as it opens. */
  protected readonly movies: readonly [ready: string, opening: string] = [
    'daily_task_1_ske_json',
    'daily_task_2_ske_json',
  ]
  /** Where what lies in it is told. */
  protected readonly tipPlace: { side: 'up' | 'down'; offset: { x: number; y: number } } = {
    side: 'down',
    offset: { x: 0, y: -30 },
  }
  /** The one that was ready here: only that one is seen opening. */
  private ready = 0
  private tip: Disposable | undefined

  override onDataUpdate(chest: Chest | null): void {
    if (!chest) return
    const { id, state, need, awards } = chest
    this.currentState = state
    this.lbl_num.text = String(need)
    const opens = state === 'open' && this.ready === id
    this.ready = state === 'have' ? id : 0
    this.mv.visible = state === 'have' || opens
    if (state === 'have') this.show(this.movies[0], 0)
    else if (opens) this.show(this.movies[1], 1)
    this.explain(state === 'have' ? null : awards, state === 'open')
  }

  override onExit(): void {
    super.onExit()
    this.explain(null)
    this.ready = 0
  }

  private show(file: string, times: number): void {
    this.mv.playTime = times || undefined
    this.mv.file = file
  }

  private explain(awards: AwardRow[] | null, autoPosition = false): void {
    addTapTip(this, null)
    const shown = awards?.map(({ propId, num }) => ({ propId, num }))
    const { side, offset } = this.tipPlace
    this.tip = shown ? (addTapTip(this, shown, autoPosition, side, offset) ?? this.tip) : undefined
  }
}
