/*
 * Shows the powers of both players kind by kind, as pairs of bars with a button for the details.
 * The page reads both players once it is ready and builds one row for each category, with the two
 * powers in the order of the sides. A row does not know the panel around it: its button sends the
 * category's event, and the panel that listens for it changes the view.
 */
import type { ProgressBar } from '../../../../engine/ui/controls/progressBar'
import type { Scroller } from '../../../../engine/ui/scroller'
import { put } from '../../../../framework/runtime/events'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { refreshImageSources } from '../../../ui/items/refreshImageSources'
import { TabPage } from '../../../ui/views/tabHost'
import { setListData } from '../../../ui/widgets/listData'
import { initScrollListVisible } from '../../../ui/widgets/scrollCulling'
import { InfoViewEvents as events } from '../infoEvents'
import { InfoModuleId } from '../infoModules'
import { playerAt, sides } from './contrastView'

/**
 * The module is the key into the player's powers, the id picks the label, and the event leads to
 * the view with the details. An event has to be among those DataContrastPanel listens for, or the
 * button does nothing there.
 */
const categories = [
  { module: 'newCard', id: InfoModuleId.card, event: events.show_contrast_wuxue_view },
  { module: 'arm', id: InfoModuleId.arm, event: events.show_contras_arm_view },
  { module: 'equip', id: InfoModuleId.equip, event: events.show_contras_equip_view },
  { module: 'fate', id: InfoModuleId.fate, event: events.show_contras_relation_view },
  { module: 'role', id: InfoModuleId.role, event: events.show_contras_role_view },
  { module: 'pill', id: InfoModuleId.pill, event: events.show_contras_pill_view },
  { module: 'booty', id: InfoModuleId.booty, event: events.show_contras_booty_view },
] as const

interface Total {
  id: InfoModuleId
  event: (typeof categories)[number]['event']
  powers: number[]
}

/** All powers of both, kind by kind. */
export class ContrastTotalView extends TabPage {
  declare scr: Scroller
  declare list_contrast_all: List

  constructor() {
    super()
    this.skinName = 'GrpDataContrastTotalSkin'
    this.top = this.bottom = 0
  }

  override onReady(): void {
    refreshImageSources(this)
    // The viewer comes first and the other second, because sides is [1, 2]. The row matches its
    // two bars to the powers by this position.
    const players = sides.map((side) => playerAt(side).powers)
    // A missing power counts as 0, and so does a plain number in place of an object, since it has
    // no fp.
    const powerOf = (module: unknown) => (module as { fp: number } | undefined)?.fp ?? 0
    const rows = categories.map(
      ({ module, id, event }): Total => ({ id, event, powers: players.map((each) => powerOf(each[module])) }),
    )
    this.list_contrast_all.itemRenderer = ContrastTotalRow
    setListData(this.list_contrast_all, rows)
    initScrollListVisible(this.scr, this.list_contrast_all, this.disposeArr)
  }
}

class ContrastTotalRow extends Item {
  declare lbl_type: Label
  declare pro_my: ProgressBar
  declare pro_other: ProgressBar
  declare btn_detail: Button

  override onReady(): void {
    this.tap(this.btn_detail, () => put((this.data as Total).event))
  }

  override onDataUpdate(total: Total | null): void {
    if (!total) return
    const { id, powers } = total
    this.lbl_type.text = `main@module${id}`
    // Both bars take the higher power as their maximum, so their lengths can be compared. With 300
    // and 1200 the first is a quarter full and the second full.
    const most = Math.max(...powers)
    for (const [at, bar] of [this.pro_my, this.pro_other].entries()) {
      const power = formatBigNumber(powers[at])
      // The label is made from the powers and not from the bar's numbers. When both have nothing
      // the bars stand full at 1 of 1, and the text still has to say 0.
      bar.labelFunction = () => (most ? `${power}/${formatBigNumber(most)}` : '0')
      // Two who both have nothing are equals.
      bar.maximum = most || 1
      bar.value = most ? powers[at]! : 1
    }
  }
}
