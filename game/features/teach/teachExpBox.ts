import { tr } from '../../../framework/data/locale'
import { getUserField } from '../../core/player/userField'
import { FilledExpBox } from '../../ui/growth/filledExpBox'
import { UIOpen } from '../../ui/views/uiOpen'
import { bathRow, fullExp } from './bath'

/** Experience of bathing that became salt. */
export class TeachExpBox extends FilledExpBox {
  static show(num: number): TeachExpBox {
    return UIOpen.openBox(new TeachExpBox(), num)
  }

  override onReady(num: number): void {
    this.lbl_des.text = tr('teach@info1')
    this.pro.lbl_type.text = tr('teach@info2')
    const gained = { propId: bathRow(1)?.costPropId ?? 0, num }
    this.fill({ full: fullExp, from: 0, times: num, rest: getUserField('teachExp'), gained }, 50)
  }
}
