/*
 * Lets the player pick a game server from tabbed lists. A tap on a tab goes to `show`, which fills
 * the list for it, and a tap on a row goes to `choose`, which stores the server, closes the panel
 * and announces the change. `SessionManager.inst.serverInfo` supplies tabs, servers and roles, and
 * must be loaded before the panel opens.
 */
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { Item } from '../../../framework/ui/widgets/item'
import type { List } from '../../../framework/ui/widgets/lists'
import { addItemTapListener } from '../../core/util/disposables'
import { BROWN } from '../../core/view/colours'
import { ServerState } from '../../shared/loginCentre'
import { getPlatComp } from '../platforms/registry'
import { type Area, type ServerTab, TabType } from '../session/serverList'
import { SessionManager } from '../session/sessionManager'

/** Rows tell of the player's own roles only where the tab is about them. */
let showsOwnRoles = false

/**
 * Both are assigned to the same label, so each has to set whatever would show through from the
 * other. `named` needs no stroke colour, as its stroke is 0.
 */
const named = { textColor: BROWN, stroke: 0 }
const nameless = { textColor: 0xc4c4c4, strokeColor: 0x363636, stroke: 1 }

class ServerListItem extends Item {
  declare servicePoint: Image
  declare serviceName: Label
  declare icon_state: Image
  declare player_name: Label
  declare player_message: Label

  override onDataUpdate(area: Area | null): void {
    if (!area) return
    const role = showsOwnRoles ? SessionManager.inst.serverInfo?.getUserByServer(area.sId) : undefined
    // A role without a level, or with level 0, counts as none: the row then shows the state icon
    // instead of name and level.
    const hasRole = !!role?.uLv
    this.servicePoint.source =
      area.t === ServerState.normal ? 'icon_service_smooth_png' : 'icon_service_hot_png'
    this.serviceName.text = area.name
    this.icon_state.visible = !hasRole
    this.player_name.visible = this.player_message.visible = hasRole
    if (!hasRole) {
      this.icon_state.source = `login_icon_state${area.t}_png`
      return
    }
    this.player_message.text = tr('common@lv', { lv: role.uLv })
    Object.assign(this.player_name, role.uName ? named : nameless)
    this.player_name.text = role.uName || tr('common@noname')
  }
}

/** Own servers, the newest ones, and on demand all others by their numbers. */
export class ServerListPanel extends UIComponent {
  declare tab: List
  declare serviceList: List

  constructor() {
    super()
    this.skinName = 'ServerListPanelSkin'
  }

  override onReady(): void {
    const { tab, serviceList } = this
    const { defaultTabs } = SessionManager.inst.serverInfo!
    getPlatComp('phase')?.phase('server')
    serviceList.itemRenderer = ServerListItem
    this.disposeArr.push(
      addItemTapListener(tab, ({ item }) => this.show(item)),
      addItemTapListener(serviceList, ({ item }) => this.choose(item)),
    )
    tab.dataProvider = new ArrayCollection(defaultTabs)
    tab.selectedIndex = 0
    this.show(defaultTabs[0])
  }

  private show(chosen: ServerTab): void {
    const servers = SessionManager.inst.serverInfo!
    const { tab, serviceList } = this
    // "More" is no list of its own: the full set of tabs replaces the short one and its third tab
    // opens at once, so `servers.tabs` needs at least three entries.
    if (chosen.type === TabType.more) {
      tab.dataProvider = new ArrayCollection(servers.tabs)
      tab.selectedIndex = 2
      chosen = servers.tabs[2]
    }
    // Set before the list gets its data, because the rows read it while they fill themselves.
    showsOwnRoles = chosen.type === TabType.own
    serviceList.dataProvider = new ArrayCollection(servers.getAreaList(chosen))
    serviceList.selectedIndex = -1
    serviceList.scrollV = 0
  }

  private choose({ sId }: Area): void {
    // Selected before the event goes out, so that listeners already find the new server.
    SessionManager.inst.serverInfo!.select(sId)
    UI.remove(this)
    put('refresh_server')
  }
}
