import type { UIElement } from '../../../engine/ui/uiElement'
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { singly } from '../../core/net/requests'
import { timeStamp } from '../../core/time/timeTexts'
import { setShownInLayout } from '../../core/view/layout'
import { MailModel } from '../../models/mailModel'
import { PaperPropItem } from '../../ui/items/propItem'
import { CommonRewardPanel } from '../../ui/rewards/commonRewardPanel'
import { closeOnSwitchOff } from '../../ui/views/closeOnSwitchOff'
import { setEnabled } from '../../ui/widgets/greyed'
import { setListData } from '../../ui/widgets/listData'
import { showWords } from './words'

/** One mail with the things in it. */
export class MailDetailBox extends UIComponent {
  declare rect: UIElement
  declare lbl_title: Label
  declare lbl_des: Label
  declare grp_vaild: UIElement
  declare lbl_time: Label
  declare list_item: List
  declare btn_get: Button

  static show(id: number): MailDetailBox {
    return UI.openBox(new MailDetailBox(id))
  }

  constructor(private readonly id: number) {
    super()
    this.skinName = 'LetterDetailSkin'
  }

  override onReady(): void {
    this.list_item.itemRenderer = PaperPropItem
    this.tap(this.rect, () => UI.remove(this))
    this.tap(
      this.btn_get,
      singly(async () => CommonRewardPanel.show(await MailModel.Instance.awd(this.id))),
    )
    cache.onCache(MailModel.CACHE, this.redraw, this, this.disposeArr)
    cache.onChange(MailModel.CACHE, this.redraw, this, this.disposeArr)
    this.disposeArr.push(closeOnSwitchOff('mail', this))
    this.redraw()
  }

  /** What is no longer on the server stays as it was. */
  private redraw(): void {
    const mail = MailModel.Instance.getMail(this.id)
    if (!mail) return
    const { award = [], isAw, btnIgnore, remainTime = 0 } = mail
    this.currentState = award.length ? 'item' : 'no_item'
    setListData(this.list_item, award)
    this.btn_get.visible = btnIgnore !== 1
    this.btn_get.label = tr(isAw ? 'main@awded' : 'main@awds')
    setEnabled(this.btn_get, !isAw)
    showWords(this.lbl_title, mail, 'title')
    showWords(this.lbl_des, mail, 'desc')
    setShownInLayout(this.grp_vaild, remainTime > 0)
    this.lbl_time.text = timeStamp(remainTime, 'SECONDS')
  }
}
