import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Scroller } from '../../../../engine/ui/scroller'
import { on, pull } from '../../../../framework/runtime/events'
import { Component } from '../../../../framework/ui/component'
import type { List } from '../../../../framework/ui/widgets/lists'
import { openScene } from '../../../core/fight/fightScene'
import { serverNow } from '../../../core/time/serverClock'
import { callLaterTwice } from '../../../core/view/delays'
import { ArmBookModel } from '../../../models/arm/armBookModel'
import { FightType } from '../../../shared/fight'
import { setListData } from '../../../ui/widgets/listData'
import { initScrollListVisible } from '../../../ui/widgets/scrollCulling'
import { clearBookNewFlags } from '../bookNews'
import { ArmBookTypeItem, type BookRow } from './armBookTypeItem'
import { watchBook } from './watchBook'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    refreshArmBookView: true
  }
}

/** Rows are built one after the other, so that no frame has to build them all. */
const pace = 50

/** All treasures by their grades. */
export class ArmBookItem extends Component {
  declare scr: Scroller
  declare list: List
  /** What was there at the last refresh, as far as a fight may change it all the time. */
  private drawn = ''

  constructor(private _filter: boolean) {
    super()
    this.skinName = 'ItemVsBookSkin'
  }

  /** Only what the player has. */
  get filter(): boolean {
    return this._filter
  }
  set filter(value: boolean) {
    if (value === this._filter) return
    this._filter = value
    if (this.isEnter) this.refresh()
  }

  override onReady(): void {
    this.list.itemRenderer = ArmBookTypeItem
    initScrollListVisible(this.scr, this.list, this.disposeArr)
    watchBook(this, () => this.follow(), ['Booty.getList'])
    on('refreshArmBookView', this.refresh, this, this.disposeArr)
    this.disposeArr.push(
      callLaterTwice(() => {
        this.refresh()
        this.keepClear()
      }),
    )
  }

  override onExit(): void {
    clearBookNewFlags()
  }

  /** Whoever fights on the world's maps moves counters with every blow, and only looks at what he finds. */
  private follow(): void {
    const isFighting = openScene()?.fightType() === FightType.worldboss
    if (!isFighting || this.drawn !== holdings()) this.refresh()
  }

  private refresh(): void {
    this.drawn = holdings()
    const now = serverNow(false)
    const groups = Object.entries(ArmBookModel.getClassifys()).sort(([a], [b]) => Number(a) - Number(b))
    const rows = groups.flatMap(([type, ids]): BookRow[] => {
      const all = ids.flatMap((id) => ArmBookModel.get(id) ?? [])
      const models = this._filter ? all.filter((entry) => entry.has()) : all
      if (!models.length) return []
      return [{ type: Number(type), all: all.length, models: models.sort(ArmBookModel.sortFunc), due: 0 }]
    })
    for (const [at, row] of rows.entries()) row.due = now + pace * at
    setListData(this.list, rows, { resetScrollerHV: true })
  }

  /** The last row can be scrolled above the buttons. */
  private keepClear(): void {
    const button = pull('getLevelGroup') as DisplayObject | undefined
    if (!button || !this.list.layout) return
    const top = this.scr.toLocal(0, button.toGlobal(0, 0).y).y
    Object.assign(this.list.layout, { paddingBottom: Math.max(0, this.scr.height - top) })
  }
}

function holdings(): string {
  const entries = ArmBookModel.getList()
  return `${entries.length}_${entries.reduce((sum, { num }) => sum + num, 0)}`
}
