import type { BitmapLabel } from '../../../../engine/text/bitmapLabel'
import type { ItemRenderer } from '../../../../engine/ui/lists'
import { partOf } from '../../../../engine/ui/partOf'
import type { Scroller } from '../../../../engine/ui/scroller'
import type { Component } from '../../../../framework/ui/component'
import type { List } from '../../../../framework/ui/widgets/lists'
import { refreshImageSources } from '../../../ui/items/refreshImageSources'
import { TabPage } from '../../../ui/views/tabHost'
import { setListData } from '../../../ui/widgets/listData'
import { initScrollListVisible } from '../../../ui/widgets/scrollCulling'
import { shownPlayer } from '../shownPlayer'

/** The viewer stands on the left, whom he looks at on the right. */
export type Side = 1 | 2
export const sides: readonly Side[] = [1, 2]

export type Shown = ReturnType<typeof shownPlayer>

export const playerAt = (side: Side): Shown => shownPlayer(side === 1 ? 'my' : 'other')

/** What a row of either column lies on. */
export const groundOf = (side: Side): string => `box_personaldata_${side === 1 ? 9 : 8}_png`

/** One kind of strength, of both players side by side; made anew at every visit. */
export abstract class ContrastView extends TabPage {
  declare scr: Scroller

  constructor(skin: string) {
    super()
    this.skinName = skin
    this.top = this.bottom = 0
  }

  protected abstract fill(side: Side, player: Shown): void

  override onReady(): void {
    refreshImageSources(this)
    for (const side of sides) this.fill(side, playerAt(side))
    if (this.scr)
      initScrollListVisible(
        this.scr,
        sides.map((side) => this.part<List>('list', side)),
        this.disposeArr,
      )
  }

  protected part<T>(name: string, side: Side): T {
    return partOf<T>(this, `${name}_${side}`)!
  }

  protected showPower(side: Side, power: string | number): void {
    this.part<BitmapLabel>('lbl_fp', side).text = String(power)
  }

  /** Whoever has nothing of the kind has a picture that says so. */
  protected showRows(side: Side, Row: new () => ItemRenderer, rows: readonly object[]): void {
    const list = this.part<List>('list', side)
    list.itemRenderer = Row
    setListData(
      list,
      rows.map((row) => ({ ...row, side })),
    )
    const nothing = this.part<Component | undefined>('img_tip', side)
    if (nothing) nothing.visible = !rows.length
  }
}
