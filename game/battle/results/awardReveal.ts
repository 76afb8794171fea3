import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { setTimeout } from '../../../framework/runtime/timers'
import type { List } from '../../../framework/ui/widgets/lists'
import { getItemRow } from '../../core/items/itemTables'
import { CRPPropItem } from '../../ui/items/crpPropItem'
import type { PropItemData } from '../../ui/items/propItemData'
import { addMovieTo } from '../../ui/widgets/movies'

const cellMs = 100
/** Treasures are shown off in the middle of the screen first. */
const treasureMs = 500

/** Awards pop up one after the other, and what was changed into something else shows that. `done` comes once. */
export class AwardReveal implements Disposable {
  private timers: Disposable[] = []
  private movies: { player: MoviePlayer; use: number }[] = []
  private done: (() => void) | null

  constructor(
    private readonly lists: readonly List[],
    done: () => void,
  ) {
    this.done = done
  }

  get isOn(): boolean {
    return !!this.done
  }

  start(): void {
    const cells = this.lists.map(cellsOf)
    const isChanged = cells.flat().some((cell) => cell.canTrans())
    const last = Math.max(...cells.map((row) => this.revealAll(row))) + (isChanged ? 500 : 300)
    for (const [at, cell] of cells.flat().entries())
      if (cell.canAuto()) this.later(cellMs * at, () => cell.auto())
    if (isChanged)
      this.later(last + 500, () => {
        for (const cell of cells.flat())
          if (cell.canTrans()) this.play('icon_lvup_ske_json', cell)?.play('1', 1)
      })
    this.later(last + (isChanged ? 700 : 300), () => this.dispose())
  }

  private revealAll(cells: readonly CRPPropItem[]): number {
    let wait = 0
    for (const cell of cells) {
      const isTreasure = !!getItemRow((cell.data as PropItemData)?.propId ?? 0)?.hEffect
      this.later(wait, () => {
        const light = this.play('icon_3_ske_json', cell)
        cell.mv = light
        // A treasure plays it when it lands.
        if (!isTreasure) light.play('1', 1)
        cell.showEffect()
      })
      wait += isTreasure ? treasureMs : cellMs
    }
    return wait
  }

  /** In the cell itself, which may be scrolled meanwhile. */
  private play(name: string, cell: CRPPropItem): MoviePlayer {
    const player = addMovieTo(name, cell, true)
    player.x = cell.width / 2
    player.y = cell.width / 2
    this.movies.push({ player, use: player.useNumber })
    return player
  }

  private later(ms: number, act: () => void): void {
    setTimeout(act, null, ms, this.timers)
  }

  /** Everything shows as it will be in the end, whether all of it has had its turn or not. */
  dispose(): void {
    const { done } = this
    if (!done) return
    this.done = null
    this.timers = dispose(this.timers)
    for (const cell of this.lists.flatMap(cellsOf)) {
      cell.stopEffect()
      cell.mv = null
    }
    // One that has ended may play for somebody else.
    for (const { player, use } of this.movies.splice(0)) if (player.useNumber === use) player.dispose()
    done()
  }
}

function cellsOf(list: List): CRPPropItem[] {
  return Array.from({ length: list.dataProvider?.length ?? 0 }, (_, at) =>
    list.getVirtualElementAt(at),
  ).filter((cell) => cell instanceof CRPPropItem)
}
