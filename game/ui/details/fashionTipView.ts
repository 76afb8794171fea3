/*
 * Shows a costume on the player's own figure, with its power, attributes, durability and any limit
 * in time or to an event. The model and its table row are looked up by id, and the source merely
 * selects the title picture. All parts are filled once, when the box is ready.
 */
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { getUserField } from '../../core/player/userField'
import { daysLeft } from '../../core/time/timeTexts'
import { setQualityColor } from '../../core/view/format'
import { setShownInLayout } from '../../core/view/layout'
import { FashionModel } from '../../models/role/fashionModel'
import { FashionType } from '../../shared/growth/kinds'
import { PropertyRowItem } from '../items/propertyRowItem'
import { PropItemSource } from '../items/propItemData'
import type { FigureView } from '../people/avatarFigure'
import { clearAvatar } from '../people/avatarFigure'
import { setRoleFigure } from '../people/roleFigure'
import { setListData } from '../widgets/listData'
import { durabilityText, showLimit } from './lookTips'

/** A costume, worn by the player. */
export class FashionTipView extends UIComponent {
  declare img_title: Image
  declare lbl_name: Label
  declare lbl_zhanli: Label
  declare img_effect: Image
  declare img_type: Image
  declare lbl_activity: Label
  declare img_activity_limit: Image
  declare role: FigureView
  declare lbl_durabel: Label
  declare list_shuxing: List

  static show(id: number | string, source?: PropItemSource): FashionTipView {
    return UI.openBox(new FashionTipView(), Number(id), source)
  }

  constructor() {
    super()
    this.skinName = 'ViewFashionSkinInfo'
  }

  override onReady(id: number, source?: PropItemSource): void {
    this.img_title.source = `tip_fashion_${source === PropItemSource.FASHION ? 'get' : 'title'}_png`
    const model = FashionModel.get(id)
    const row = model?.conf
    // An unknown costume leaves the box open with its title and reports the id, as everything
    // below needs both the model and its row.
    if (!model || !row) {
      console.error(`costume ${id} has no row`)
      return
    }
    this.lbl_name.text = row.name
    setQualityColor(this.lbl_name, model.quality)
    const { masterPower, normalPower } = FashionModel.getPower(id)
    // The figure shown is the sum of both parts: 300 from mastery and 1200 normal give 1500.
    this.lbl_zhanli.text = String(masterPower + normalPower)
    // A row without a label hides the picture, so no name is built from an empty label.
    this.img_effect.visible = !!row.label
    if (row.label) this.img_effect.source = `img_arm_type_${row.label}_png`
    this.img_type.source = `icon_arm_god_${model.quality}_png`
    // A limitScene takes precedence over a time limit. With neither, showLimit receives undefined
    // as its text.
    if (row.limitScene) showLimit(this, 'main@actFashionTip')
    else showLimit(this, row.time ? lifeText(row.time) : undefined, 'icon_time_limit_png')
    clearAvatar(this.role)
    // The player's fields are copied into a new object and only the fashion is replaced, so trying
    // the costume on here doesn't change what the player really wears.
    setRoleFigure(this.role, { ...getUserField(), fashion: FashionModel.wornWith(id, row.type) })
    // Durability belongs to clothes alone; for other types the label gives up its place in the
    // layout.
    const wearsOut = row.type === FashionType.CLOTHES
    setShownInLayout(this.lbl_durabel, wearsOut)
    if (wearsOut) this.lbl_durabel.text = durabilityText(row.count)
    this.list_shuxing.itemRenderer = PropertyRowItem
    setListData(this.list_shuxing, model.getPropertys())
  }
}

const lifeText = (seconds: number): string => `${tr('main@hoodTimes')}:${daysLeft(seconds)}`
