/*
 * Opens a view with one tab and puts a fresh page into it after a boss request. The pictures are
 * loaded before the view is built and released when it exits. Once the view is ready it fills its
 * tab bar, starts listening for two events and asks for the bosses; the end of an activity asks
 * again and so replaces the page.
 */
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Group } from '../../../engine/ui/group'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { TabBar } from '../../../framework/ui/widgets/lists'
import { setSessionValue } from '../../core/session/sessionValues'
import { adaptCommonBg } from '../../core/util/backgrounds'
import { loadPictures } from '../../core/util/loadPictures'
import { withLoading } from '../../ui/loading/withLoading'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { MissionBossList } from '../bosses/missionBossList'
import { JiangHuLuPanel } from './jiangHuLuPanel'

enum MapTabKind {
  map,
  /** Its page is gone. */
  commonAct,
}

const pictures = 'jhlTab'
/**
 * What follows the bar is a child's index: with 0 after it, getComp hands out the first child of
 * the tab bar.
 */
const guided = 'guide_jianghulu_tab_c|'

/** The book of all places and their bosses. */
export class MapTabView extends UIComponent {
  declare tab: TabBar
  declare grp_page: Group
  private page: JiangHuLuPanel | null = null

  static async show(kind = MapTabKind.map): Promise<void> {
    // An open view of this kind goes first, so that opening twice does not stack two.
    UI.remove('MapTabView')
    await withLoading(loadPictures(pictures))
    UIOpen.openBox(new MapTabView(kind))
  }

  constructor(private readonly kind: MapTabKind) {
    super()
    this.name = 'MapTabView'
    this.skinName = 'FullJiangHuLuTabSkin'
    this.addBehavior(new FullViewBehavior('box'))
    adaptCommonBg(this)
  }

  override onReady(): void {
    const icons = {
      icon: 'icon_jhl_jianghu_png',
      up: 'tip_jhl_jianghu_up_png',
      down: 'tip_jhl_jianghu_down_png',
    }
    this.tab.dataProvider = new ArrayCollection([{ name: MapTabKind.map, redName: '江湖地图', ...icons }])
    this.tab.selectedIndex = 0
    this.on('Activity_Over', this.refreshView, this)
    this.on('get_comp_by_name', this.getComp, this)
    void this.refreshView()
  }

  /** The page shows what the server tells, so that comes first. */
  async refreshView(): Promise<void> {
    setSessionValue('curMapTab', this.kind)
    // The answer may come after the view was closed, hence the test of isEnter. A page from an
    // earlier answer is taken out before the new one goes in, or the two would lie on top of each
    // other.
    await MissionBossList.i.req(null, () => {
      if (!this.isEnter) return
      if (this.page) this.grp_page.removeChild(this.page)
      this.page = this.grp_page.addChild(new JiangHuLuPanel())
    })
  }

  /** Tabs that a guide points at. */
  getComp(name: unknown): unknown {
    // Names meant for others come back unchanged, and so does a name whose index has no child.
    if (!String(name).startsWith(guided)) return name
    const tab: DisplayObject | undefined = this.tab.children[Number(String(name).slice(guided.length))]
    return tab ?? name
  }

  override onExit(): void {
    this.page = null
    releaseFeatureRes(pictures)
    super.onExit()
  }
}
