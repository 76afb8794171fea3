/*
 * Opens a box about one player, with a tab for the person and a tab for the details. The id
 * decides only the title, the class of the first page and whether a name must be looked up; the
 * pages themselves read the cached PLAYER_INFO entry. That entry therefore has to describe the
 * same player before the box is shown.
 */
import type { BitmapLabel } from '../../../engine/text/bitmapLabel'
import type { Group } from '../../../engine/ui/group'
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { TabBar } from '../../../framework/ui/widgets/lists'
import { isNpcId, isSelf } from '../../core/player/players'
import { isReleaseEnabled, releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { BGMoHuBehavior } from '../../ui/views/bgMoHuBehavior'
import { ViewState } from '../../ui/views/tabHost'
import { UIOpen } from '../../ui/views/uiOpen'
import { TextTabItem } from '../../ui/widgets/textTabItem'
import { DataContrastPanel } from './contrast/dataContrastPanel'
import { DataDetailView } from './detail/dataDetailView'
import { InfoViewEvents } from './infoEvents'
import { MyInfoDataView } from './page/myInfoDataView'
import { OtherDataView } from './page/otherDataView'
import { PLAYER_INFO } from './playerInfoData'

/** Who somebody is: the player himself, another one, or one of the game's people. */
export class OtherPersonPanel extends UIComponent {
  declare lbl_title: BitmapLabel
  declare tab_personaldate: TabBar
  declare grp_container: Group

  static show(playerId: number): OtherPersonPanel {
    return UIOpen.openBox(new OtherPersonPanel(playerId))
  }

  constructor(private readonly playerId: number) {
    super()
    this.skinName = 'OtherDataSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    const { playerId, tab_personaldate: tab, grp_container: container } = this
    // Has to come before the tabs are set up, because the other player's page reads name and icon
    // once, when it gets ready.
    if (isNpcId(playerId)) nameNpc(playerId)
    const isOwn = isSelf(playerId)
    this.lbl_title.text = tr(isOwn ? 'main@myInfo' : 'main@otherInfo')
    // The button for this sits on the page inside the tab, which knows nothing of the panel and
    // only puts the event.
    this.on(InfoViewEvents.show_other_contrast_view, () => DataContrastPanel.show())
    tab.itemRenderer = TextTabItem
    const array = [
      { name: 'other_data', text: 'main@myInfo', type: isOwn ? MyInfoDataView : OtherDataView },
      { name: 'other_detail', text: 'main@otherDetail', type: DataDetailView },
    ]
    this.disposeArr.push(new ViewState({ tab, array, container, height: 0, customSwitchView: true }))
  }

  override onExit(): void {
    if (isReleaseEnabled()) releaseFeatureRes('info')
  }
}

/** Only the tables know what one of the game's people is called and looks like. */
function nameNpc(id: number): void {
  const page = cache.get(PLAYER_INFO)
  const row = getConfig('npc_json', id)
  // Without the other player's half in the cache, or without a table row, the entry stays as it
  // came.
  if (!page?.f?.i || !row) return
  const i = Object.assign({}, page.f.i, { uNa: row.name, icon: row.icon })
  // Page, half and record are each copied, so whoever still holds the former objects sees no
  // change; all fields but name and icon are carried over.
  cache.set(PLAYER_INFO, { ...page, f: { ...page.f, i } })
}
