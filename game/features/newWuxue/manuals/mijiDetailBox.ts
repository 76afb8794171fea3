/*
 * Shows one manual in a box of its own and lets the player put it on, take it off or open the box
 * that mends it. The id given to show() picks a table row for pictures and texts, while the
 * buttons, the durability and img_red come from MijiModel and are read again whenever the cached
 * list of manuals changes. Both buttons end in the same request, whose id is 0 for taking off.
 * Without a table row the box sets up nothing and listens to nothing.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { syncFightPower } from '../../../core/fight/fightPower'
import { getItemIcon } from '../../../core/items/itemIcons'
import { getItemRow } from '../../../core/items/itemTables'
import { isReply, singly, socketRequest } from '../../../core/net/requests'
import { getSessionValue } from '../../../core/session/sessionValues'
import { GREEN } from '../../../core/view/colours'
import { colorHtml } from '../../../core/view/format'
import { setKnownSource } from '../../../core/view/layout'
import { setHtmlText } from '../../../core/view/richText'
import { MijiModel, manualRow, setMijiDesc } from '../../../models/newWuxue/mijiModel'
import { TokenItemModel } from '../../../models/token/tokenItemModel'
import { UIOpen } from '../../../ui/views/uiOpen'
import { playMovie } from '../../../ui/widgets/playMovie'
import type { FightDelegate } from '../../../world/delegates/fightDelegate'
import { MijiDurabilityBox } from './mijiDurabilityBox'

/** A manual and its skill. One of them is ready for fights. */
export class MijiDetailBox extends UIComponent {
  declare img_type: Image
  declare icon_type: Image
  declare img_name: Image
  declare img_red: DisplayObject
  declare lbl_mengpai: Label
  declare lbl_des: Label
  declare mv_detail: Group
  declare lbl_num: Label
  declare grp_token: Group
  declare img_token: Image
  declare lbl_token: Label
  declare btn_wear: Button
  declare btn_unwear: Button
  declare btn_durable_add: Button

  static show(id: number): MijiDetailBox {
    return UIOpen.openBox(new MijiDetailBox(id))
  }

  constructor(private readonly id: number) {
    super()
    this.skinName = 'PanelMijiDetailSkin'
  }

  override onReady(): void {
    const { id } = this
    const row = manualRow(id)
    if (!row) return
    this.currentState = 'have'
    this.tap(this.btn_wear, () => this.wear(id))
    this.tap(this.btn_unwear, () => this.wear(0))
    this.tap(this.btn_durable_add, () => MijiDurabilityBox.show(id))
    // Just the changing parts follow the cache; disposeArr takes the listener so that it ends with
    // the box.
    cache.onChange('cardEsoterica.getList', this.showButtons, this, this.disposeArr)
    const { icon, quality } = getItemRow(row.propId) ?? {}
    this.img_type.source = `icon_arm_god_${quality}_png`
    const kind = `img_arm_type_${row.label}_png`
    setKnownSource(this.icon_type, kind)
    this.img_name.source = `tip_miji_${icon}_png`
    this.lbl_mengpai.text = tr('main@mijiTip', { num: row.cost })
    setMijiDesc(this.lbl_des, id)
    const movie = `secret_skill_detail_${icon}_ske_json`
    playMovie({ movie, parent: this.mv_detail, playTimes: 0, pool: false, context: this })
    const isOwned = !!MijiModel.get(id)
    // A manual with a limitScene shows 'activity' whether it is owned or not; otherwise a missing
    // one turns 'have' into 'no_have'.
    if (row.limitScene) this.currentState = 'activity'
    else if (!isOwned) this.currentState = 'no_have'
    this.showToken(isOwned)
    this.showButtons()
  }

  /**
   * A manual the player lacks leaves these parts as they are; an owned one shows exactly one of
   * the two buttons.
   */
  private showButtons(): void {
    const manual = MijiModel.get(this.id)
    if (!manual) return
    this.btn_unwear.visible = manual.isDress
    this.btn_wear.visible = !manual.isDress
    this.lbl_num.text = String(manual.durability)
    this.img_red.visible = manual.isRed
  }

  /** The token in use lets it last longer. */
  private showToken(isOwned: boolean): void {
    const token = TokenItemModel.getUseToken()
    // Needs both an owned manual and a token, so the group is set before the early return below.
    this.grp_token.visible = isOwned && !!token
    if (!token) return
    this.img_token.source = getItemIcon(token.cId)
    this.lbl_token.text = ''
    const seconds = colorHtml(token.c?.duration ?? 0, GREEN)
    setHtmlText(this.lbl_token, tr('wuxue@tokenAdd1', { 0: seconds }))
  }

  private readonly wear = singly(async (cId: number) => {
    const fight = getSessionValue<FightDelegate | null | undefined>('in_fight')
    // Outside a fight the value is undefined and passes; nothing but an explicit false stops the
    // change here.
    if (fight?.getMijiChangeEnable() === false) {
      tooltipTR('main@unMijiAct')
      return
    }
    // A manual that is not owned counts as durability 0 and stops here as well.
    if ((MijiModel.get(this.id)?.durability ?? 0) <= 0) {
      tooltipTR('main@unMijiDurability')
      return
    }
    if (!isReply(await socketRequest('cde.b', { cId }))) return
    syncFightPower(true)
    // Fight power and the list of new manuals outlive the box, so both are handled before the
    // check whether it is still open.
    MijiModel.newList = MijiModel.newList.filter((each) => each !== this.id)
    if (!this.isEnter) return
    this.showButtons()
    const { x, y, parent } = this.mv_detail
    // Putting on plays weaponskin_1, taking off with cId 0 plays weaponskin_2, at the place of
    // mv_detail in the same parent.
    const movie = `weaponskin_${cId ? 1 : 2}_ske_json`
    playMovie({ movie, parent: parent!, x, y, onceAutoDispose: true, context: this })
  })
}
