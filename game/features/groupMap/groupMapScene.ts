/*
 * Shows the map of sects, marks the player's own and the one he stands in, and turns a tap on a
 * gate into a journey there. Opening fills in names, red tips and taps once for each place, while
 * the two marks are drawn anew when the sect changes or the map is shown again. Sect ids are
 * turned into map ids to find the parts in the skin. The map also answers guides that look for a
 * component by name, as long as it is the view in front.
 */
import { callLater } from '../../../engine/time/frame'
import { partOf } from '../../../engine/ui/partOf'
import type { UIElement } from '../../../engine/ui/uiElement'
import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { isInGroupScene } from '../../core/fight/fightScene'
import { getUserField } from '../../core/player/userField'
import { followRedTip } from '../../core/scenes/redTips'
import { getGroupMapId } from '../../core/scenes/sects'
import { type HeadView, setHeadView } from '../../core/view/heads'
import { isVisibleOnStage } from '../../core/view/layout'
import { type MapPoint, open } from '../../home/worldMap/mapPoint'
import { clipMarker, type Marker } from '../../home/worldMap/marker'
import { FightType } from '../../shared/fight'
import { SECT_PLACES } from '../../shared/world/scroll'
import { gGotoAllEnd } from '../../ui/gotoPointer/gotoPointer'
import { scheduleIdleRelease } from '../../ui/memory/resourceRelease'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { attachModule, ModuleBehavior } from '../../ui/views/moduleBehavior'
import { standingIn } from '../../world/delegates/standingIn'
import { jumpTo } from '../../world/router/jumpTo'

type SectPoint = MapPoint & { icon_shimen: UIElement; cop_position: Marker }

const module = 'groupMap'
/**
 * What follows the bar is a map id: 'guide_btn_map_c|1003' leads to the part boss_1003.
 */
const mapGuide = 'guide_btn_map_c|'
const movies = ['group_total_1', 'group_total_2']

/** The six sects on their mountains: each gate leads into one. */
export class GroupMapScene extends UIComponent {
  static show(): void {
    UI.runScene(new GroupMapScene())
    FullViewBehavior.sceneVisible()
  }

  constructor() {
    super()
    this.name = 'GroupMapScene'
    this.skinName = 'MenpaiMapSkin'
    attachModule(this, module)
  }

  override onReady(): void {
    this.on('get_comp_by_name', this.getComp, this)
    this.on('user_group_change', this.refresh, this)
    for (const { id } of SECT_PLACES) {
      const point = this.pointOf(id)
      point.lbl_name.text = getConfig('group_json', id)!.group
      point.tip1.funName = `地图|${getGroupMapId(id)}`
      // The red tip is followed under the name just set, so funName has to be filled in first.
      this.disposeArr.push(followRedTip(point.tip1.funName, point))
      this.tap(point, () => open(() => this.goTo(id)))
      clipMarker(point.cop_position)
    }
    this.refresh()
  }

  private pointOf(sect: number): SectPoint {
    return this.pointAt(`${getGroupMapId(sect)}`)!
  }

  /** Who stands in a sect stays there while he looks at the map. */
  private goTo(sect: number): unknown {
    // Both must hold for him to stay: the sect is the one he stands in, and the group scene is the
    // current one. Otherwise he is sent off, as with 'group_in_5' for sect 5.
    if (this.standsIn !== sect || !isInGroupScene()) return jumpTo(`group_in_${sect}`)
    put('unselect_menu_enter_fight', true)
    return undefined
  }

  /**
   * 0 stands for no sect, so no marker matches when he is in another kind of fight or in none.
   */
  private get standsIn(): number {
    const scene = standingIn()
    return scene?.fightType() === FightType.group ? scene.groupId : 0
  }

  /** Where the player belongs, and where he is. */
  refresh(): void {
    const { standsIn } = this
    for (const { id } of SECT_PLACES) {
      const { icon_shimen: home, cop_position: marker } = this.pointOf(id)
      home.visible = id === getUserField('group')
      marker.visible = id === standsIn
      if (marker.visible) setHeadView(marker as unknown as HeadView, getUserField())
    }
  }

  onVisible(isShown: boolean): void {
    // Showing can come before the skin is there, and refresh reaches into its parts; onReady does
    // the first drawing itself.
    if (isShown && this.isEnter && this.isSetSkin) this.refresh()
  }

  getComp(name: unknown): unknown {
    // Giving back the name itself means that this map has no answer. It does so for anything but
    // text, while it is off the stage, and while another module is in front.
    if (typeof name !== 'string' || !isVisibleOnStage(this) || ModuleBehavior.getCurModule() !== module)
      return name
    if (name !== 'guide_goto_preGroup_c')
      return (name.startsWith(mapGuide) && this.pointAt(name.slice(mapGuide.length))) || name
    // The promised sect is read at the moment of asking: 4 yields the gate boss_1004, and 0 counts
    // as no promise.
    const chosen = getUserField('preGroup')
    if (chosen) return this.pointOf(chosen)
    // Whoever has promised himself to none chooses here.
    callLater(gGotoAllEnd)
    return name
  }

  private pointAt(map: string): SectPoint | undefined {
    return partOf(this, `boss_${map}`)
  }

  override onExit(): void {
    scheduleIdleRelease(module, movies)
  }
}
