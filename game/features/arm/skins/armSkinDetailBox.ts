/*
 * Shows one weapon skin in a box where it can be worn, taken off or sent to the durability box.
 * show loads two pictures before it opens the box; onReady binds the events, fills in what follows
 * from the table row, then draws the changing part and starts the entrance. Whatever can change
 * later goes through refresh, which ends in showDurability. dress only sends the request and plays
 * a movie; the buttons follow the change events.
 */
import { resources } from '../../../../engine/resource/resourceManager'
import { Ease, removeTweens, tween } from '../../../../engine/time/tween'
import type { Image } from '../../../../engine/ui/image'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { cache } from '../../../../framework/data/cache'
import { put } from '../../../../framework/runtime/events'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { syncFightPower } from '../../../core/fight/fightPower'
import { getItemRow } from '../../../core/items/itemTables'
import { isReply, serverRequest, singly } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { whileInSession } from '../../../core/session/onSessionEnd'
import { setSessionValue } from '../../../core/session/sessionValues'
import { setStatusColor } from '../../../core/view/format'
import { setShownInLayout } from '../../../core/view/layout'
import { ArmSkinModel } from '../../../models/arm/armSkinModel'
import { POWERLESS, salaryText, skinAttributes, skinRows } from '../../../models/arm/skinWorth'
import { tableRows } from '../../../models/tableRows'
import { powerOf } from '../../../shared/power'
import type { ArmView } from '../../../ui/items/armView'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import type { MovieView } from '../../../ui/widgets/movieView'
import { playMovie } from '../../../ui/widgets/playMovie'
import { explainPower, type FigureTip } from '../../../ui/widgets/powerFigures'
import { goodWear } from '../../../ui/widgets/wearBar'
import { WeaponPicture } from '../weaponPicture'
import { ArmSkinDurabilityBox } from './armSkinDurabilityBox'
import { skinFigures, wearText } from './skinTexts'

/** A skin of the weapon from near, to be put on, taken off and mended. */
export class ArmSkinDetailBox extends UIComponent {
  declare img_skin: Image
  declare img_type: Image
  declare com_arm: ArmView & UIElement
  declare img_effect: Image
  declare img_rotation: UIElement
  declare mv_wu: MovieView
  declare btn_zhanli: Button & { lbl_num: Label }
  declare g_tip: FigureTip
  declare lbl_mengpai: Label
  declare lbl_addition: Label
  declare list_shuxing: List
  declare grp_activity: UIElement
  declare img_activity_limit: UIElement
  declare lbl_num: Label
  declare btn_durable_add: Button
  declare g_wear: UIElement
  declare btn_wear: Button
  declare btn_unwear: Button
  private readonly weapon = new WeaponPicture()

  static async show(id: number): Promise<ArmSkinDetailBox> {
    const pictures = ['box_panel_2_png', 'img_arm_god_middle_png']
    // Each load catches its own failure, so a picture that fails is only logged and the box still
    // opens.
    await whileInSession(Promise.all(pictures.map((name) => resources.load(name).catch(console.warn))))
    return UIOpen.openBox(new ArmSkinDetailBox(id))
  }

  constructor(private readonly id: number) {
    super()
    this.skinName = 'PanelArmSkinSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  /**
   * The id must have a row in the table; there is no fallback for one that has none.
   */
  private get row() {
    return tableRows.row('shenbing_skin', this.id)!
  }

  override onReady(): void {
    const { row } = this
    this.tap(this.btn_durable_add, () => ArmSkinDurabilityBox.show(this.id))
    // One wrapped function serves both buttons, so whatever singly holds back applies across
    // wearing and taking off. An id of 0 takes the skin off.
    const dress = singly((id: number) => this.dress(id))
    this.tap(this.btn_wear, () => dress(this.id))
    this.tap(this.btn_unwear, () => dress(0))
    // A change of the worn skin or of the list redraws buttons and state; a change of durability
    // needs only its own part.
    this.on('user_armSkin_change', this.refresh, this)
    this.on('current_armSkinDu_change', this.showDurability, this)
    cache.onChange('ArmSkin.getList', this.refresh, this, this.disposeArr)
    explainPower(this, this.btn_zhanli, this.g_tip, () => skinFigures(row, 'arm@skinPower'))

    this.img_skin.source = `title_${this.id}_png`
    // An item without a row or quality gets the picture for quality 1.
    this.img_type.source = `icon_arm_god_${getItemRow(this.id)?.quality ?? 1}_png`
    this.img_effect.source = `img_arm_type_${row.label}_png`
    this.weapon.showSkin(this.com_arm, this.id)
    setShownInLayout(this.btn_zhanli, row.label !== POWERLESS)
    const isLimited = !!row.limitScene
    setShownInLayout(this.grp_activity, isLimited)
    this.img_activity_limit.visible = isLimited
    // A skin bound to a scene shows the activity parts in place of its durability and the button
    // to restore it.
    for (const part of [this.btn_durable_add, this.g_wear]) setShownInLayout(part, !isLimited)
    this.showWorth()
    this.refresh()
    this.arrive()
  }

  override onExit(): void {
    // The entrance may still be running when the box closes, so its tweens on both parts are ended
    // here.
    for (const part of [this.img_rotation, this.com_arm]) removeTweens(part)
    this.weapon.dispose()
    releaseFeatureRes('ArmSkinPanel')
  }

  private showWorth(): void {
    const { row } = this
    const salary = salaryText(row)
    this.btn_zhanli.lbl_num.text = String(powerOf(skinAttributes(row).total))
    this.lbl_mengpai.text = wearText(row)
    this.lbl_addition.text = salary
    // Salary text and attribute list take turns: a skin with a salary shows the text, any other
    // the list. The list is filled either way.
    setShownInLayout(this.lbl_addition, !!salary)
    setShownInLayout(this.list_shuxing, !salary)
    this.list_shuxing.itemRenderer = PropertyRowItem
    setListData(this.list_shuxing, skinRows(row), { maxNum: 2 })
  }

  private refresh(): void {
    const owned = ArmSkinModel.getSkinModelById(this.id)
    this.setState(owned ? 'have' : 'no_have')
    const isWorn = getUserField('armSkin') === this.id
    // Exactly one of the two buttons shows, depending on whether the player's worn skin has this
    // id.
    this.btn_wear.visible = !isWorn
    this.btn_unwear.visible = isWorn
    this.showDurability()
  }

  private showDurability(): void {
    const { du: left } = ArmSkinModel.getSkinModelById(this.id)?.data ?? {}
    // A skin that is not owned has no durability; the number and the wear button are then left as
    // they are.
    if (left === undefined) return
    this.lbl_num.text = String(left)
    setStatusColor(this.lbl_num, left >= goodWear)
    // Two limits apart: goodWear decides the colour of the number, wearCost whether the skin can
    // be put on. Durability equal to wearCost is still enough.
    this.btn_wear.enabled = left >= ArmSkinModel.wearCost
    this.btn_wear.whyNot = 'main@ArmNoNaiJiu'
  }

  // Motions

  private arrive(): void {
    const { img_rotation: disc, com_arm: weapon, mv_wu: mist } = this
    disc.rotation = -45
    tween(disc).to({ rotation: 0 }, 300, Ease.circIn)
    this.playOnDisc('weaponskin_5_ske_json')
    // Starts at 750 ms, just when the weapon reaches its largest size in the tween below.
    void this.delayFun(() => {
      mist.file = 'weaponskin_5_2_ske_json'
      this.playOnDisc('weaponskin_5_1_ske_json')
    }, 750)
    Object.assign(weapon, { visible: false, ...scaled(0.5) })
    // The weapon appears at 500 ms at half size, reaches 0.83 at 750, holds until 830 and settles
    // at 0.78 by 1330.
    tween(weapon).wait(500).set({ visible: true }).to(scaled(0.83), 250).wait(80).to(scaled(0.78), 500)
  }

  private playOnDisc(movie: string): void {
    // The place is read from the disc at each call, and the disc must still have a parent to hold
    // the movie.
    const { x, y, parent } = this.img_rotation
    playMovie({ movie, parent: parent!, x, y, pool: false, onceAutoDispose: true, context: this })
  }

  // Requests

  private async dress(id: number): Promise<void> {
    // Without a proper reply nothing below runs, so neither the new mark nor the movie changes.
    if (!isReply(await serverRequest('arm.b', { id }))) return
    setSessionValue('wb_fp', 0)
    syncFightPower()
    if (id) {
      // Once put on, a skin no longer counts as new. The list is replaced by a filtered copy, not
      // changed in place, and taking off leaves it alone.
      ArmSkinModel.newList = ArmSkinModel.newList.filter((each) => each !== id)
      put('on_up_date_wear')
    }
    // The box may have been closed while the request ran, and the movie needs the disc on display.
    if (this.isEnter) this.playOnDisc(id ? 'weaponskin_1_ske_json' : 'weaponskin_2_ske_json')
  }
}

const scaled = (scale: number) => ({ scaleX: scale, scaleY: scale })
