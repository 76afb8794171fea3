/*
 * Lists the things that can restore durability, with what each restores and how many the player
 * owns, and uses one of them per tap. Subclasses name the candidates in refills and carry out the
 * use in refill, while the base class fills the list, redraws it when the cache changes and
 * reports success. The box hands its use function to the rows inside their data, so a row's button
 * leads back here with its propId.
 */
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { getItemRow } from '../../core/items/itemTables'
import { PropModel } from '../../core/items/propModel'
import { singly } from '../../core/net/requests'
import { setStatusColor } from '../../core/view/format'
import { setHtmlText } from '../../core/view/richText'
import { BGMoHuBehavior } from '../views/bgMoHuBehavior'
import { setListData } from '../widgets/listData'
import { tellSuccess } from '../widgets/tellSuccess'
import type { PropItemComp } from './propItemComp'

export interface Refill {
  propId: number
  /** Of durability, for one. */
  amount: number
}

/** What became of it, for the player. */
export interface Refilled {
  name: string
  color: number
  durability: number
}

/** Which grade or kind of things it mends, and by how much. */
export function mendingOf(propId: number): { kind: number; amount: number } {
  // A value of "3~50" gives kind 3 and amount 50, and "3" alone gives amount 0. The defaults
  // replace only missing parts: one that is no number comes out as NaN.
  const [kind = 0, amount = 0] = String(getItemRow(propId)?.value ?? '')
    .split('~')
    .map(Number)
  return { kind, amount }
}

/** Things that restore the durability of a costume, a skin or a manual. */
export abstract class RefillBox extends UIComponent {
  declare list_naijiu: List

  constructor(
    /** The list with what wears out. */
    private readonly block: string,
  ) {
    super()
    this.skinName = 'PanelCommonNaijiuSkin'
    this.addBehavior(new BGMoHuBehavior(false))
  }

  protected abstract refills(): Refill[]
  /** Nothing after a refusal. */
  protected abstract refill(propId: number): Promise<Refilled | undefined>

  override onReady(): void {
    this.list_naijiu.itemRenderer = RefillItem
    // Means are also made or bought from here, by way of what their icon tells.
    for (const block of [this.block, 'Bag.getList'])
      cache.onChange(block, this.refresh, this, this.disposeArr)
    this.refresh()
  }

  /**
   * Copies each refill before adding the function, so the objects from refills stay as they were.
   */
  private refresh(): void {
    setListData(
      this.list_naijiu,
      this.refills().map((refill) => ({ ...refill, use: this.use })),
    )
  }

  /**
   * An arrow function, because rows call it as a member of their data and it must still reach the
   * box.
   */
  private readonly use = singly(async (propId: number) => {
    if (!PropModel.hasEnough(propId, 1, true)) return
    const done = await this.refill(propId)
    if (!done) return
    const { name, color, durability: v } = done
    tellSuccess('main@tip12', { name, color, v })
    // The box may have been left while the request was under way. The success message is shown
    // either way, but only an entered box redraws its list.
    if (this.isEnter) this.refresh()
  })
}

class RefillItem extends Item {
  declare icon: PropItemComp
  declare lbl_name: Label
  declare lbl_num: Label
  declare lbl_num_1: Label
  declare btn_use: Button

  override onReady(): void {
    // Looks up the data at the moment of the tap, so this one listener stays right when the row is
    // given another refill.
    this.tap(this.btn_use, () => this.data.use(this.data.propId))
  }

  override onDataUpdate(refill: Refill | null): void {
    if (!refill) return
    const { propId, amount } = refill
    const owned = PropModel.getNum(propId)
    this.icon.setProp({ propId, opts: { nameVisible: false } })
    this.lbl_name.text = getItemRow(propId)?.name ?? ''
    this.lbl_num.text = ''
    setHtmlText(this.lbl_num, tr('main@info2', { v: amount }))
    this.lbl_num_1.text = String(owned)
    setStatusColor(this.lbl_num_1, owned > 0, true)
    this.btn_use.enabled = owned > 0
    // Takes the name from the label, so it has to come after the label was filled above.
    this.btn_use.whyNot = tr('main@itemLack', { name: this.lbl_name.text })
  }
}
