import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { setTimeout } from '../../../framework/runtime/timers'
import type { List } from '../../../framework/ui/widgets/lists'
import { getItemRow } from '../../core/items/itemTables'
import { CRPPropItem } from '../items/crpPropItem'
import type { PropItemData } from '../items/propItemData'
import { addMovieTo } from '../widgets/movies'

/** When each cell comes, and how long all of them take. */
export interface RevealTimes {
  starts: number[]
  all: number
}

interface RevealOptions {
  timesOf?: (cells: readonly PropItemData[]) => RevealTimes
  /** A cell's turn has come. */
  appears?: (cell: CRPPropItem) => void
  /** What was changed is to be seen for so long. */
  rest?: number
  /** Once: everything shows, whether it has had its turn or not. */
  done: () => void
}

/** Treasures are shown off in the middle of the screen first. */
const isTreasure = ({ propId }: PropItemData): boolean => !!getItemRow(propId ?? 0)?.hEffect

const cellMs = 100
const treasureMs = 500

const atOnce = (cells: readonly PropItemData[]): RevealTimes => ({ starts: cells.map(() => 0), all: 0 })

export function oneByOne(cells: readonly PropItemData[]): RevealTimes {
  let all = 0
  const starts = cells.map((cell) => {
    const start = all
    all += isTreasure(cell) ? treasureMs : cellMs
    return start
  })
  return { starts, all }
}

/** Rewards pop up one after the other, and what was changed into something else shows that. */
export class RewardReveal implements Disposable {
  private timers: Disposable[] = []
  private movies: { player: MoviePlayer; use: number }[] = []
  private isOver = false

  constructor(
    private readonly lists: readonly List[],
    private readonly options: RevealOptions,
  ) {}

  get isOn(): boolean {
    return !this.isOver
  }

  /** Whatever has not had its turn has it now. */
  hurry(): void {
    if (this.isOver) return
    this.timers = dispose(this.timers)
    this.start(atOnce)
  }

  start(timesOf = this.options.timesOf ?? oneByOne): void {
    const { rest = 0 } = this.options
    const lists = this.lists.map(cellsOf)
    const cells = lists.flat()
    const ends = lists.map((row) => {
      const { starts, all } = timesOf(row.map(({ data }) => data as PropItemData))
      for (const [at, cell] of row.entries()) this.later(starts[at]!, () => this.reveal(cell))
      return all
    })
    for (const [at, cell] of cells.entries()) if (cell.canAuto()) this.later(cellMs * at, () => cell.auto())
    const isChanged = cells.some((cell) => cell.canTrans())
    const end = Math.max(0, ...ends) + (isChanged ? 500 : 300)
    if (isChanged) {
      this.later(end + 300, () => this.settle((cell) => cell.land()))
      // It changes in the flash, not before.
      this.later(end + 500, () => {
        for (const cell of cells) if (cell.canTrans()) this.play('icon_lvup_ske_json', cell).play('1', 1)
      })
      this.later(end + 700, () => {
        for (const cell of this.cells) if (cell.canTrans()) cell.trans()
      })
    }
    this.later(end + (isChanged ? 700 + rest : 300), () => this.dispose())
  }

  private reveal(cell: CRPPropItem): void {
    if ((cell.data as PropItemData).showEffect !== undefined) return
    this.options.appears?.(cell)
    const light = this.play('icon_3_ske_json', cell)
    cell.mv = light
    // A treasure plays it when it lands.
    if (!isTreasure(cell.data as PropItemData)) light.play('1', 1)
    cell.showEffect()
  }

  /** In the cell itself, which may be scrolled meanwhile. */
  private play(name: string, cell: CRPPropItem): MoviePlayer {
    const player = addMovieTo(name, cell, true)
    player.x = player.y = cell.width / 2
    this.movies.push({ player, use: player.useNumber })
    return player
  }

  private later(ms: number, act: () => void): void {
    setTimeout(act, null, ms, this.timers)
  }

  private get cells(): CRPPropItem[] {
    return this.lists.flatMap(cellsOf)
  }

  private settle(stop: (cell: CRPPropItem) => void): void {
    for (const cell of this.cells) {
      stop(cell)
      cell.mv = null
    }
    // One that has ended may play for somebody else.
    for (const { player, use } of this.movies.splice(0)) if (player.useNumber === use) player.dispose()
  }

  /** Everything shows at once, as it will be in the end. */
  dispose(): void {
    if (this.isOver) return
    this.isOver = true
    this.timers = dispose(this.timers)
    this.settle((cell) => cell.stopEffect())
    this.options.done()
  }
}

function cellsOf(list: List): CRPPropItem[] {
  return Array.from({ length: list.dataProvider?.length ?? 0 }, (_, at) =>
    list.getVirtualElementAt(at),
  ).filter((cell) => cell instanceof CRPPropItem)
}
