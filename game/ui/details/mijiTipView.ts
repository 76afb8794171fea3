/*
 * Fills a box with a manual's pictures, description, limit and movie, and with its durability.
 * `show` hands id and kind to `onReady`, which lets `find` turn the id into a manual and a
 * durability before the parts are filled. An id that leads to no manual is logged, and the rest
 * stays unfilled.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import { getMijiGradeIcon } from '../../core/items/itemKinds'
import { getItemRow } from '../../core/items/itemTables'
import { setKnownSource } from '../../core/view/layout'
import { manualRow, setMijiDesc } from '../../models/newWuxue/mijiModel'
import { playMovie } from '../widgets/playMovie'
import { durabilityText, showLimit } from './lookTips'

/** A secret manual, with the skill that it teaches. */
export class MijiTipView extends UIComponent {
  declare img_title: Image
  declare lbl_durabel: Label
  declare img_effect: Image
  declare img_name: Image
  declare img_type: Image
  declare lbl_des: Label
  declare lbl_activity: Label
  declare img_activity_limit: Image
  declare mv_detail: Group

  /** Of a manual, or of an item that restores one. */
  static show(id: number | string, kind: 'title' | 'get' = 'title'): MijiTipView {
    return UI.openBox(new MijiTipView(), Number(id), kind)
  }

  constructor() {
    super()
    this.skinName = 'ViewMijiInfoSkin'
  }

  override onReady(id: number, kind: 'title' | 'get'): void {
    this.img_title.source = `tip_miji_${kind}_png`
    // Blanked before the lookup, so that no text of the skin stays when no manual is found.
    this.lbl_durabel.text = ''
    const { manual, durability } = find(id)
    if (!manual) {
      console.error(`${id} is no manual`)
      return
    }
    this.lbl_durabel.text = durabilityText(durability, true)
    const icon = getItemRow(manual.propId)?.icon
    setKnownSource(this.img_effect, `img_arm_type_${manual.label}_png`)
    setKnownSource(this.img_type, `icon_arm_god_${getMijiGradeIcon(manual.grade)}_png`)
    this.img_name.source = `tip_miji_${icon}_png`
    setMijiDesc(this.lbl_des, manual.id)
    // Without a `limitScene` the text is falsy, and `showLimit` hides both label and sign.
    showLimit(this, manual.limitScene && 'main@actSkinTip')
    const movie = `secret_skill_detail_${icon}_ske_json`
    playMovie({ movie, parent: this.mv_detail, playTimes: 0, pool: false, context: this })
  }
}

/**
 * The id is tried as a manual's own first, whose `count` is then the durability. Otherwise it is
 * an item's, with a value like '3~12~50': the first part is skipped, '12' is the manual to look up
 * and '50' the durability.
 */
function find(id: number) {
  const own = manualRow(id)
  if (own) return { manual: own, durability: own.count }
  const [, manual = '', durability = ''] = String(getItemRow(id)?.value ?? '').split('~')
  return { manual: manualRow(manual), durability }
}
