/*
 * Lists the martial arts of both players with picture, quality, level, talent and power. It does
 * not use the player that fill is offered, but takes models from artsOf, and the renderer asks
 * these for its texts.
 */
import { tr } from '../../../../framework/data/locale'
import { getItemIcon } from '../../../core/items/itemIcons'
import type { NewWuxueModel } from '../../../models/newWuxue/newWuxueModel'
import { artsOf } from '../shownPlayer'
import { ContrastView, type Side } from './contrastView'
import { ThingRow } from './thingRow'

/** The six martial arts. */
export class ContrastWuxueView extends ContrastView {
  constructor() {
    super('GrpDataContrastWuxueSkin')
  }

  protected override fill(side: Side): void {
    const arts = artsOf(side === 1 ? 'my' : 'other')
    // The model is wrapped because showRows spreads the rows to add the side; spreading the model
    // itself would lose the methods of its class, which the renderer calls.
    this.showRows(
      side,
      ContrastWuxueItem,
      arts.map((art) => ({ art })),
    )
  }
}

class ContrastWuxueItem extends ThingRow {
  override onDataUpdate(row: { side: Side; art: NewWuxueModel } | null): void {
    if (!row) return
    const { side, art } = row
    const { c: talent, p } = art.talent()
    this.show({
      side,
      picture: getItemIcon(art.propId()),
      quality: art.quality,
      name: `${tr(art.c.info?.name ?? '')}(${tr('main@lv', { lv: art.lv })})`,
      text: `${tr(talent?.name ?? '')}:${p.val}\n${tr('main@fp', { num: art.fp })}`,
    })
  }
}
