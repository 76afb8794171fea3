import type { Group } from '../../../../engine/ui/group'
import { type Disposable, dispose } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import type { TabBar } from '../../../../framework/ui/widgets/lists'
import type { SwitchName } from '../../../core/const/switches'
import { funOpen } from '../../../core/gates/funOpen'
import { statClick } from '../../../core/report/statReport'
import { leaveOnSwitchOff } from '../../../ui/views/closeOnSwitchOff'
import { type IconTab, IconTabItem } from '../../../ui/views/iconTab'
import { type TabName, TabPage, ViewState } from '../../../ui/views/tabHost'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** The server has taken away what a page of the welfare hub shows. */
    QUIT_BY_ONOFF: true
  }
}

export interface GroupTab extends IconTab {
  isOpen(): unknown
}

/** More tabs than the row has room for are drawn smaller. */
const [ROOM, TAB_WIDTH] = [712, 148]

/** Pages that share one tab of the hub, with a row of smaller tabs above them. */
export abstract class TabGroupPage extends TabPage {
  declare container: Group
  declare tab_integration: TabBar
  private host: ViewState | null = null
  private watch: Disposable[] = []

  /** They begin with `first`, or with the first one where none has that name. */
  constructor(
    private readonly tabs: readonly GroupTab[],
    private readonly first?: TabName,
  ) {
    super()
    this.skinName = 'FullIntegrationFuliSkin'
  }

  override onReady(): void {
    const array = this.tabs.filter((tab) => tab.isOpen())
    this.tab_integration.itemRenderer = IconTabItem
    this.tab_integration.visible = array.length > 1
    this.tab_integration.scaleX = this.tab_integration.scaleY = Math.min(1, ROOM / (TAB_WIDTH * array.length))
    this.host = new ViewState({
      tab: this.tab_integration,
      container: this.container,
      array,
      defaultSelectName: this.first,
      height: this.height,
      customSwitchView: true,
      onSelect: this.choose,
      context: this,
    })
  }

  override onExit(): void {
    this.watch = dispose(this.watch)
    this.host?.dispose()
    this.host = null
  }

  private choose(_name: TabName, funKey?: SwitchName, click?: number): void {
    this.watch = dispose(this.watch)
    if (funKey && funOpen.has(funKey)) this.watch.push(leaveOnSwitchOff(funKey, () => put('QUIT_BY_ONOFF')))
    if (click) statClick(click)
  }
}
