/*
 * Lists the player's titles and shows the chosen one on a head, with the pieces it needs and a
 * button to wear it. The models are fetched once in onReady; after that, each change of the list
 * runs select, which draws the title and then clears its red mark. Wearing asks the server and
 * draws the title again after the reply. The choice is stored nowhere but in the list's index, and
 * is read through selected.
 */
import type { UIElement } from '../../../engine/ui/uiElement'
import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { getItemRow } from '../../core/items/itemTables'
import { isReply, serverRequest } from '../../core/net/requests'
import { OpenModule } from '../../core/openers/openModule'
import { setGameSetValue } from '../../core/player/gameSet'
import { getUserField } from '../../core/player/userField'
import { uploadLog } from '../../core/report/uploadLog'
import { callLaterTwice } from '../../core/view/delays'
import { setHeadView } from '../../core/view/heads'
import { setShownInLayout } from '../../core/view/layout'
import { TitleModel } from '../../models/title/titleModel'
import { BGMoHuBehavior } from '../../ui/views/bgMoHuBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import type { TitleComp } from '../../ui/widgets/titleComp'
import { type Piece, TitleConditionItem, TitleListItem } from './titleItems'

/** Titles that come with a position in the sect. */
const SECT = 1

/** All titles that the player may wear one day, and what they need. */
export class TitleView1 extends UIComponent {
  declare list: List
  declare list_condition: List
  declare btn_title: Button
  declare btn_detail: Button
  declare head: UIElement & { head: UIElement; chenghao: TitleComp }
  declare lbl_title: Label
  declare g_menpai: UIElement
  private titles: TitleModel[] = []

  static show(): TitleView1 {
    return UIOpen.openBox(new TitleView1())
  }

  constructor() {
    super()
    this.skinName = 'PanelChenghaoSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    this.tap(this.btn_title, this.wear, this)
    this.tap(this.btn_detail, () => OpenModule.openTitleUnlock(this.selected!.cId))
    this.list.itemRenderer = TitleListItem
    this.list_condition.itemRenderer = TitleConditionItem
    this.titles = TitleModel.getList()
    setListData(this.list, this.titles)
    setHeadView(this.head.head, getUserField())
    if (this.titles.length) {
      this.list.selectedIndex = 0
      // The first title is drawn a little later, not within onReady. This call and the change
      // handler are set up only when there is a title, because select relies on selected being
      // defined.
      this.disposeArr.push(callLaterTwice(this.select, this))
      this.change(this.list, this.select, this)
    } else uploadLog(`玩家没有称号,userinfo(title)= ${JSON.stringify(getUserField('title'))}`)
  }

  private get selected(): TitleModel | undefined {
    // An index outside the list, such as -1 for no choice, falls back to the first title. Only an
    // empty list gives undefined.
    return this.titles[this.list.selectedIndex] ?? this.titles[0]
  }

  private select(): void {
    const title = this.selected!
    this.showTitle()
    if (!title.isRed) return
    // Stored before the event goes out, because the rows read isRed again as soon as it arrives.
    setGameSetValue(`title|${title.cId}`, 1)
    put('title_red_change')
  }

  private showTitle(): void {
    const title = this.selected!
    const { groupId, name, need, needGot, has, use } = title
    const isSect = groupId === SECT
    this.head.chenghao.titleId = title.cId
    // A title with one of three pieces reads as its name followed by (1/3), and the count is
    // dropped once the title is owned. Sect titles share one general text instead.
    this.lbl_title.text = isSect
      ? tr('main@groupTitle')
      : name + (has ? '' : `(${needGot.length}/${need.length})`)
    for (const part of [this.list_condition, this.btn_detail]) setShownInLayout(part, !isSect)
    this.g_menpai.visible = isSect
    // Ids are turned into numbers for the lookup, since includes would not match '90011' with
    // 90011. An item without a row gets an empty name.
    const pieces = need.map(
      (id): Piece => ({ name: getItemRow(id)?.name ?? '', isCollected: needGot.includes(Number(id)) }),
    )
    setListData(this.list_condition, pieces)
    // A title with has 1 and use 0 can be worn; one that is missing or already worn cannot.
    this.btn_title.enabled = !!has && !use
    this.btn_title.whyNot = use ? '' : 'main@btnUnActivite'
    this.btn_title.label = tr(use ? 'main@titleYpd' : 'main@titlePd')
  }

  private async wear(): Promise<void> {
    if (!isReply(await serverRequest('sh.c', { cId: this.selected?.cId }))) return
    // The box may have been closed while the request ran, so its parts are drawn only if it is
    // still open. The success message comes either way.
    if (this.isEnter) this.showTitle()
    tellSuccess('main@titlePdSucc')
  }
}
