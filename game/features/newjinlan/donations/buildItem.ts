/*
 * Draws one donation as a row and sends it when its button is tapped. onDataUpdate turns an Offer
 * into texts, icons and the state of the button; build reads the same offer again from the row's
 * data at the time of the tap. The row does not mark itself as given: that follows when the list
 * gets new offers.
 */
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { tooltip } from '../../../../framework/ui/tooltip'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getItemIcon } from '../../../core/items/itemIcons'
import { PropModel } from '../../../core/items/propModel'
import { singly } from '../../../core/net/requests'
import { checkDayChange } from '../../../core/player/dayChange'
import { registerGlobal } from '../../../core/util/registerGlobal'
import { JinLanProxy } from '../../../models/guild/jinLanProxy'
import { FlyPropItem } from '../../../ui/items/flyPropItem'
import { setEnabled } from '../../../ui/widgets/greyed'
import type { Offer } from './offers'

/** Something that members may give to their guild. */
export class JinLanBuildItem extends Item {
  declare img_build: Image
  declare lbl_name: Label
  declare lbl_devote: Label
  declare lbl_exp: Label
  declare lbl_gold: Label
  declare img_cost: Image
  declare lbl_cost: Label
  declare lbl_already: Label
  declare btn_build: Button

  override onReady(): void {
    this.tap(
      'btn_build',
      singly(() => this.build()),
    )
  }

  override onDataUpdate(offer: Offer | null): void {
    if (!offer) return
    const { row, price, tokens, state } = offer
    this.img_build.source = `icon_guild_construct_${row.icon}_png`
    this.lbl_name.text = tr(row.name)
    this.lbl_devote.text = `+${row.guildTreasure}`
    this.lbl_exp.text = `+${row.exp}`
    this.lbl_gold.text = `+${row.contribution}`
    this.img_cost.source = getItemIcon(price.propId)
    // With tokens the label sets those in hand against the one needed, as in 2/1; without, it
    // shows the plain price, as in x5000.
    this.lbl_cost.text = tokens ? `${tokens}/1` : `x${price.num}`
    this.btn_build.visible = state !== 'given'
    this.lbl_already.visible = state === 'given'
    // A closed offer keeps its button in view but disabled, whereas a given one hides it and shows
    // lbl_already instead.
    setEnabled(this.btn_build, state !== 'closed')
    this.btn_build.whyNot = 'jinlan@builtOther'
  }

  private async build(): Promise<void> {
    const { row, price, isTrans }: Offer = this.data
    // A change of day is looked for before anything else, because the offer on screen may belong
    // to yesterday; if there is one, nothing is sent.
    if (checkDayChange()) return
    // Such an offer is still open to the tap, as offersIn closes nothing in this case, so the
    // refusal has to be told here.
    if (isTrans) tooltip(tr('jinlan@buildTip'))
    else if (PropModel.hasEnough(price.propId, price.num, true))
      await JinLanProxy.build({ id: row.id }, ({ awds }) => FlyPropItem.show(awds))
  }
}
registerGlobal('JinLanBuildItem', JinLanBuildItem)
