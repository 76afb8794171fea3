/*
 * Tells the player how a banquet ended, in one box with two faces. The class of the record
 * decides: an EatenRecord means that two have dined, a CookedDish that nobody came or the invited
 * one refused. The player and his dish are on the first side in both cases; the second side and
 * the sentence below depend on the outcome.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { tr } from '../../../../framework/data/locale'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { escapeMarkup, setHtmlText } from '../../../core/view/richText'
import { BanquetInviteState, BanquetType } from '../../../shared/food'
import { UIOpen } from '../../../ui/views/uiOpen'
import type { CookedDish } from '../records/cookedDish'
import { EatenRecord } from '../records/eatenRecord'
import { ownCard, type PairTable, seat, serve, served } from './table'

/** What came of a banquet: two who have dined, or a table that stayed empty. */
export class BanquetSituationView extends UIComponent {
  declare ct_show: PairTable
  declare lbl_situatioin: Label
  declare g_zhanli: DisplayObject
  declare lbl_zhanli: Label

  static show(record: EatenRecord | CookedDish): BanquetSituationView {
    return UIOpen.openBox(new BanquetSituationView(record))
  }

  constructor(private readonly record: EatenRecord | CookedDish) {
    super()
    this.name = 'BanquetSituationView'
    this.skinName = 'ViewBanquetSituationSkin'
  }

  override onReady(): void {
    const { record, ct_show: table } = this
    seat(table.cpn_goto, ownCard())
    serve(table, 1, served(record))
    // The check is on the class, so callers must pass a real EatenRecord; its bare data would be
    // shown as a failure.
    if (record instanceof EatenRecord) this.showGuests(record)
    else this.showFailure(record)
  }

  private showGuests(record: EatenRecord): void {
    const { data, name, power, tPower } = record
    this.setState('positive')
    // The label shows both powers together, the dish below only the other's: with 300 and 200 it
    // says 500, and the second dish 200.
    this.lbl_zhanli.text = formatBigNumber(power + tPower)
    this.tell(data.type === 1 ? 'cook@otherGoSuc' : 'cook@goBanquetSucTip', name, data.tName)
    // Without a card of the other player his name alone has to do.
    this.seatOther(data.tUser ?? { name: data.tName })
    const properties = record.getTPowerPropertys()
    // The later entries win: name and picture stay those of the record, while power and properties
    // are the other player's.
    serve(this.ct_show, 2, { ...served(record), power: formatBigNumber(tPower), properties })
  }

  private showFailure({ data: { type, status, tUser }, name }: CookedDish): void {
    this.setState('negative')
    serve(this.ct_show, 2, 'unknown')
    // This holds the invited player himself when the invitation was personal and he is known.
    // Otherwise it is falsy, the seat stays empty and the sentence names the dish alone.
    const isCalled = type === BanquetType.PERSON && tUser
    this.seatOther(isCalled ? tUser : null)
    if (!isCalled) this.tell('cook@goBanquetExpireTip1', name)
    else if (status === BanquetInviteState.REJECT) this.tell('cook@goBanquetFailedTip', name, tUser.name)
    else this.tell('cook@goBanquetExpireTip', name, tUser.name)
  }

  private seatOther(card: object | null): void {
    // The picture of an unknown guest gives way as soon as there is a card.
    this.ct_show.img_person_2.visible = !card
    seat(this.ct_show.cpn_invite, card)
  }

  private tell(key: string, name: string, other = ''): void {
    // The text is read as markup, so a player's name with such signs in it has to be escaped
    // first.
    setHtmlText(this.lbl_situatioin, tr(key, { name, uName: escapeMarkup(other) }))
  }
}
