/*
 * Shows the figures behind a player's power: header, attributes, total and a breakdown by module.
 * onReady first decides whether the page is about another player or the viewer, and that choice
 * then selects the role, the attributes and the branch of the cached record. changeArr reshapes
 * the cached power lines into the groups that the list rows expect. The comparison button is for
 * others, the experience part for the viewer alone.
 */
import type { Scroller } from '../../../../engine/ui/scroller'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { getCache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { singleton } from '../../../../framework/runtime/singleton'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { PropertySet } from '../../../core/attributes/propertySet'
import { getSectName, isSelf } from '../../../core/player/players'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { setShownInLayout } from '../../../core/view/layout'
import { copyToClipboard } from '../../../core/view/platform'
import type { PowerLines } from '../../../shared/playerCard'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { refreshImageSources } from '../../../ui/items/refreshImageSources'
import { TabPage } from '../../../ui/views/tabHost'
import { setListData } from '../../../ui/widgets/listData'
import { initScrollListVisible } from '../../../ui/widgets/scrollCulling'
import { InfoViewEvents } from '../infoEvents'
import { fillPlayerHeader, HERMIT } from '../playerHeader'
import { PLAYER_INFO, PlayerInfoData } from '../playerInfoData'
import { ExpBonusBox, getExpRatePercent } from './expBonusBox'
import { type ModuleGroup, ModuleGroupRow } from './moduleRows'

/** The numbers behind somebody's power. */
export class DataDetailView extends TabPage {
  declare lbl_group: Label
  declare lbl_id: Label
  declare btn_copy: Button
  declare btn_contrast: Button
  declare list_attr: List
  declare lbl_total: Label
  declare scr_detail: Scroller
  declare list_detail: List
  declare grp_exp: UIElement
  declare lbl_exp: Label
  declare btn_exp: Button

  constructor() {
    super()
    this.skinName = 'GrpDataDetailSkin'
  }

  override onReady(): void {
    refreshImageSources(this)
    const { otherRoleData, myRoleData, otherAttr, myAttr } = singleton(PlayerInfoData)
    // A uId in otherRoleData is the only sign that somebody else is being looked at. Without one,
    // the page falls back to the viewer's own data.
    const isOther = !!otherRoleData.uId
    const role = isOther ? otherRoleData : myRoleData
    fillPlayerHeader(this, role)
    this.lbl_group.text = role.uId === HERMIT ? 'main@group253' : getSectName(role.group)
    // The id is taken from the label when the button is tapped, so what gets copied is exactly
    // what is displayed.
    this.tap(this.btn_copy, () => copyToClipboard(this.lbl_id.text))
    this.btn_contrast.visible = isOther
    this.tap(this.btn_contrast, () => put(InfoViewEvents.show_other_contrast_view))
    this.list_attr.itemRenderer = PropertyRowItem
    setListData(this.list_attr, new PropertySet(isOther ? otherAttr : myAttr).getPropertys())
    const power = tr('main@fp', { num: formatBigNumber(role.fp) })
    // The total is put together from translated parts, because a label can't resolve several keys
    // within one composed text.
    this.lbl_total.text = `${tr('main@module0')}(${tr('main@total')}${power})`
    this.list_detail.itemRenderer = ModuleGroupRow
    // The other player's lines lie under f and the viewer's under u. The default {} makes
    // changeArr return an empty list when there are none.
    setListData(this.list_detail, changeArr(getCache(PLAYER_INFO, `${isOther ? 'f' : 'u'}.formatAttrs`, {})))
    initScrollListVisible(this.scr_detail, this.list_detail, this.disposeArr)
    // getExpRatePercent works from the viewer's own card and suits, so its result would be wrong
    // beside another player's name.
    setShownInLayout(this.grp_exp, isSelf(role.uId))
    this.lbl_exp.text = tr('main@expTip', { v: getExpRatePercent() })
    this.tap(this.btn_exp, () => ExpBonusBox.show())
  }
}

/** What gives any power, by the mastery that raises it. */
function changeArr(lines: PowerLines): ModuleGroup[] {
  return Object.entries(lines).flatMap(([group, modules]) => {
    // Values that are not objects are skipped, since only objects can be modules. The key is
    // written after the spread, so it wins over a field of the same name.
    const all = Object.entries(modules).flatMap(([key, module]) =>
      typeof module === 'object' ? { ...module, key } : [],
    )
    const fp = all.reduce((sum, module) => sum + module.fp, 0)
    return fp > 0 ? { key: `${group}Master`, fp, modules: all.filter((module) => module.fp > 0) } : []
  })
}
