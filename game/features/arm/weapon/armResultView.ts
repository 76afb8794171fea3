/*
 * Shows the outcome of a weapon step by comparing the player's current grade row with the one
 * before it. The background is loaded first, then the box opens, and onReady picks the skin state,
 * draws the weapon and fills in totals and gains. A tap on the background removes the view, and
 * its exit disposes the picture, releases the background and announces shenbing_result_close. The
 * player's grade must already be raised when onReady runs, since the comparison looks backwards
 * from it.
 */
import { resources } from '../../../../engine/resource/resourceManager'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getUserField } from '../../../core/player/userField'
import { whileInSession } from '../../../core/session/onSessionEnd'
import { ArmDataManager } from '../../../models/arm/armDataManager'
import type { AttributeKey } from '../../../shared/power'
import { withBonus } from '../../../shared/power'
import type { ArmView } from '../../../ui/items/armView'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { playMovie } from '../../../ui/widgets/playMovie'
import { WeaponPicture } from '../weaponPicture'
import { attributeRows, gradeRows, masterRow } from './grades'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** Guides go on: what a step of the weapon has brought was read, or there was none. */
    shenbing_result_close: true
  }
}

const background = 'bg_arm_main_success_jpg'

/** What a step of the weapon has brought. */
export class ArmResultView extends UIComponent {
  declare img_bg: Image
  declare com_arm: ArmView
  declare list_shuxing: List
  declare img_name: Image
  declare lbl_level: Label
  declare lbl_breakthrough: Label
  declare lbl_shuxing_1: Label
  declare lbl_shuxing_2: Label
  declare lbl_shuxing_3: Label
  private readonly weapon = new WeaponPicture()

  static async show(): Promise<ArmResultView> {
    // A failed load is logged and swallowed, so the box opens even without its background.
    await whileInSession(resources.load(background).catch(console.warn))
    return UIOpen.openBox(new ArmResultView())
  }

  constructor() {
    super()
    this.skinName = 'ArmResultSkin'
  }

  override onReady(): void {
    const now = getUserField('arm')
    // At grade 0 the index -1 gives undefined, and gain then counts from 0. The current grade must
    // have a row, as after is read without a check.
    const [before, after] = [gradeRows()[now - 1], gradeRows()[now]!]
    const tier = masterRow(ArmDataManager.Instance.curArmMaster)
    this.setState(after.star ? 'qianghua' : 'tupo')
    this.tap(this.img_bg, () => UI.remove(this))
    this.weapon.show(this.com_arm, now)
    this.list_shuxing.itemRenderer = PropertyRowItem
    setListData(this.list_shuxing, attributeRows(withBonus(after, tier)))
    this.img_name.source = `img_arm_main_${after.icon}_png`
    this.lbl_level.text = tr('main@lv', { lv: after.showLv })
    if (this.lbl_breakthrough) this.lbl_breakthrough.text = tr('arm@info5', { name: tr(after.name) })
    const gain = (key: AttributeKey) => (after[key] ?? 0) - (before?.[key] ?? 0)
    // The current tier's bonus is a percentage: an attack gain of 120 with atkPer 25 shows as 150,
    // and without a tier it stays 120.
    const atk = gain('atk') * (1 + (tier?.atkPer ?? 0) / 100)
    // The order must match the labels below, which are paired by index. perCrit and critHurt are
    // in tenths of a percent, so a gain of 25 shows as 2.5%.
    const gains = [short(atk), `${short(gain('perCrit') / 10)}%`, `${short(gain('critHurt') / 10)}%`]
    for (const [at, label] of [this.lbl_shuxing_1, this.lbl_shuxing_2, this.lbl_shuxing_3].entries())
      label.text = tr('arm@gain', { v: gains[at] })
    const movie = 'effect_common_ske_json'
    playMovie({ movie, parent: this, x: 375, y: 250, onceAutoDispose: true, context: this })
  }

  override onExit(): void {
    this.weapon.dispose()
    releaseFeatureRes('', [background])
    put('shenbing_result_close')
  }
}

/** At most two decimals. */
const short = (value: number): string => String(Number(value.toFixed(2)))
