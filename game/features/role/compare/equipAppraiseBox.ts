/*
 * Shows an appraised piece in two steps. Name, quality, power and properties are there from the
 * start, while the entries first appear with a blanked id. After a short wait reveal puts in the
 * real entries, plays a light on each row and lets the player touch the rect again.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Image } from '../../../../engine/ui/image'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import type { EquipPropModel } from '../../../models/role/equipPropModel'
import { EquipEntryItem } from '../../../ui/details/equipEntryItem'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { playMovie } from '../../../ui/widgets/playMovie'
import { showPiece } from './pieceView'

/**
 * How long the entries stay blanked before reveal runs.
 */
const suspense = 500

/** What a found piece can do comes to light. */
export class EquipAppraiseBox extends UIComponent {
  declare rect: Image
  declare zb: PropItemComp
  declare lbl_name: Label
  declare lbl_quality: Label
  declare lbl_pingfen: Label
  declare list_shuxing: List
  declare list_citiao: List
  declare g_tip: DisplayObject

  static show(piece: EquipPropModel): EquipAppraiseBox {
    return UIOpen.openBox(new EquipAppraiseBox(), piece)
  }

  constructor() {
    super()
    this.skinName = 'PanelEquipAppraisalSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(piece: EquipPropModel): void {
    showPiece(this, piece)
    this.list_shuxing.itemRenderer = PropertyRowItem
    this.list_citiao.itemRenderer = EquipEntryItem
    setListData(this.list_shuxing, piece.getPropertys())
    // Read once and handed on to reveal, so both steps draw the same entries in the same order.
    const entries = piece.getEntriesDatas()
    // The copies have entryId 0 and keep all other fields, so the list already has its final
    // number of rows. The originals must stay untouched, since reveal shows them later.
    setListData(
      this.list_citiao,
      entries.map((entry) => ({ ...entry, entryId: 0 })),
    )
    // Untouchable until reveal has run, and the tip that goes with it stays hidden as long.
    this.rect.touchEnabled = false
    this.g_tip.visible = false
    void this.delayFun(() => this.reveal(entries), suspense)
  }

  override onExit(): void {
    releaseFeatureRes('', ['title_equip_appraisal_png', 'bg_get_png'])
  }

  private reveal(entries: ReturnType<EquipPropModel['getEntriesDatas']>): void {
    setListData(this.list_citiao, entries)
    // The real entries go in first; the light then plays on the rows that the list holds at this
    // moment, and a piece without entries gets none.
    for (const parent of this.list_citiao.children as readonly EquipEntryItem[])
      playMovie({
        movie: 'entry_light_ske_json',
        parent,
        x: 120,
        y: 27,
        pool: false,
        onceAutoDispose: true,
        context: this,
      })
    this.rect.touchEnabled = true
    this.g_tip.visible = true
  }
}
