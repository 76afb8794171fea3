import type { DisplayObject } from '../../../engine/display/displayObject'
import { callLater } from '../../../engine/time/frame'
import { pauseTweens, resumeTweens } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import { partOf } from '../../../engine/ui/partOf'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { display } from '../../../framework/runtime/display'
import { put } from '../../../framework/runtime/events'
import { Component } from '../../../framework/ui/component'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { OpenModule } from '../../core/openers/openModule'
import { checkCondition } from '../../core/player/conditions'
import { getUserField } from '../../core/player/userField'
import { isMissionOnMap } from '../../core/scenes/missions'
import { followRedTip } from '../../core/scenes/redTips'
import { isGmMode } from '../../core/session/accountFlags'
import { isThrottled } from '../../core/view/delays'
import { type HeadView, setHeadView } from '../../core/view/heads'
import { isVisibleOnStage } from '../../core/view/layout'
import { MainTaskModel } from '../../models/quests/mainTaskModel'
import { FightType } from '../../shared/fight'
import { FunKey } from '../../shared/funKey'
import type { MapRow } from '../../shared/world/rows'
import { SCROLL } from '../../shared/world/scroll'
import { gGotoAllEnd } from '../../ui/gotoPointer/gotoPointer'
import type { LazyImage } from '../../ui/widgets/lazyImage'
import '../../ui/widgets/registerWidgets'
import { isCrossMap } from '../../world/bosses/crossHosting'
import { standingIn } from '../../world/delegates/standingIn'
import { MapLife } from './mapLife'
import { CITY, enterPlace, GUILD, type MapPoint, open } from './mapPoint'
import { clipMarker, type Marker } from './marker'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    scroll_world: true
  }
}

/** Pixels of scrolling after which it is asked anew what lies in sight: it costs more than to draw so much beside the screen. */
const stride = 200
/** Pixels that a point may reach beyond its own size. */
const margin = 100
/** The ranges behind the land move slower than it. */
const parallax = { g_1: 0.3, g_2: 0.15 }
const pictures = 16
/** From a point's middle and top to the marker's. */
const markerAbove = 78

const regionGuide = 'guide_btn_map_c|'
const sectGuide = 'guide_join_group_sp_c'
/** Where guides lead to on the map. */
const guided: Record<string, string> = {
  guide_btn_treasure: 'boss_treasure',
  guide_btn_guildEntrance: `boss_${GUILD}`,
  [sectGuide]: 'boss_1001',
  guide_btn_home_c: 'my_home',
}

interface Place {
  row: MapRow
  point: MapPoint
  /** The player knows of it. */
  isOpen: boolean
}

/** The painted scroll of the world with all that lies on it. It ends half a screen behind the last region that shows. */
export class WorldMapView extends Component {
  declare g_1: Group
  declare g_2: Group
  declare g_4: Group
  declare g_5: Group
  declare g_7: Group
  declare g_8: Group
  declare boss_treasure: MapPoint & { g_ship: Group }
  declare my_home: MapPoint
  declare cop_position: Marker

  private places: Place[] = []
  private lazyImages: LazyImage[] = []
  private readonly life = new MapLife(this)
  /** Where a guide has led to; it asks for its place as long as it shows. */
  private led = ''
  /** The window at the last look at what lies in it. */
  private seen = { left: 0, right: 0, width: 0 }

  constructor() {
    super()
    this.skinName = 'WorldMapTest1Skin'
    this.drawnApart = true
  }

  override onReady(): void {
    const rows = Object.values(getConfig('map_json') ?? {})
    this.places = rows.flatMap((row) => {
      const point = partOf<MapPoint>(this, `boss_${row.id}`)
      return point ? [{ row, point, isOpen: true }] : []
    })
    this.lazyImages = Array.from({ length: pictures }, (_, i) => partOf<LazyImage>(this, `lazyImg${i + 1}`)!)
    for (const { row, point } of this.places) {
      this.tap(point, () => enterPlace(row))
      point.tip1.funName = `地图|${row.id}`
      this.disposeArr.push(followRedTip(point.tip1.funName, point))
    }
    this.bindOthers()
    this.mappingPoints()
    for (const event of ['main_task_change', 'mission_cross_change'] as const)
      this.on(event, this.mappingPoints, this)
    for (const event of ['user_scene_change', 'fight_myinfo_change'] as const)
      this.on(event, this.showHideRole, this)
    this.on('get_comp_by_name', this.getComp, this)
    this.on('gGotoStart', this.forgetWay, this)
    clipMarker(this.cop_position)
    void this.delayFun(() => this.showMv(), 500)
  }

  /** Points without a row, and those that open with a function of the game. */
  private bindOthers(): void {
    const { boss_treasure: treasure, my_home: home, disposeArr } = this
    this.tap(treasure, this.onTreasure, this)
    this.tap(home, this.onMyHome, this)
    treasure.tip1.funName = '寻宝'
    home.tip1.funName = '我的家园'
    const unlocks = FunUnlockManager.i
    disposeArr.push(
      unlocks.bindVisible(FunKey.xunbao, treasure),
      unlocks.bindVisible(FunKey.myHome, home),
      unlocks.bindVisibleFun(FunKey.guild, (isShown) => {
        const guild = this.places.find(({ row }) => row.id === GUILD)
        if (guild) guild.isOpen = isShown
        this.checkVisible()
      }),
    )
  }

  // What shows

  /** Quests uncover regions, and the map grows with them. */
  mappingPoints(): void {
    const { width: screen } = this.window()
    const quest = MainTaskModel.getCurrent()?.c
    let end = screen
    for (const place of this.places) {
      const { row, point } = place
      point.lbl_name.text = row.name
      point.img_cross.visible = isCrossMap(row)
      if (!row.showTaskId) continue
      if (point.lbl_level) point.lbl_level.text = tr('main@lv', { lv: row.lv })
      // Gold marks where the story goes on.
      if (point.img_label)
        point.img_label.source = `box_map_region_${isMissionOnMap(quest?.missionId, row.id) ? 2 : 1}_png`
      place.isOpen = isGmMode() || checkCondition({ taskId: row.showTaskId }, false)
      if (place.isOpen) end = Math.max(end, point.x + (point.width + screen) / 2)
    }
    this.width = Math.min(end, SCROLL.width)
    this.checkVisible()
  }

  /** The part of the map that lies on the screen. */
  private window(): { left: number; right: number; width: number } {
    const left = this.toLocal(0, 0).x
    const right = this.toLocal(display.stageW, 0).x
    return { left, right, width: right - left }
  }

  /** Draws only what is in sight, and loads pictures when they come near. */
  checkVisible(): void {
    this.seen = this.window()
    const left = this.seen.left - stride
    const right = this.seen.right + stride
    for (const { point, isOpen } of this.places)
      point.visible = isOpen && point.x + point.width + margin >= left && point.x - margin <= right
    for (const image of this.lazyImages) {
      image.visible = image.x + (image.parent === this ? 0 : image.parent!.x) <= right
      if (image.visible) image.setDisable(false)
    }
    this.life.cull(left, right)
  }

  move(scrollX: number): void {
    const { left, width: screen } = this.seen
    // Where low screens show more of the map, the ranges still reach its end.
    for (const name of ['g_1', 'g_2'] as const)
      this[name].x = Math.max(scrollX * parallax[name], scrollX + screen - this[name].width)
    if (Math.abs(scrollX - left) >= stride) this.checkVisible()
  }

  /** Shows where the player fights. */
  showHideRole(): void {
    const { cop_position: marker } = this
    const point = this.fightPoint()
    marker.visible = !!point
    if (!point) return
    marker.x = point.x + (point.width - marker.width) / 2
    marker.y = point.y - markerAbove
    setHeadView(marker as HeadView, getUserField())
  }

  private fightPoint(): MapPoint | undefined {
    const fight = standingIn()
    const ids: Partial<Record<FightType, number>> = {
      [FightType.city]: CITY,
      [FightType.worldboss]: fight?.groupId,
      [FightType.guildBoss]: GUILD,
    }
    return fight ? partOf(this, `boss_${ids[fight.fightType()]}`) : undefined
  }

  // What moves

  showMv(): void {
    const { life } = this
    life.addMovie('map_2', this.g_5)
    for (let i = 1; i <= 5; i++) life.addMovie('map_3', partOf<Group>(this, `g_6_${i}`)!)
    life.addMovie('map_1', this.g_4, 450, 700)
    life.addMovie('map_1', this.g_4, 950, 1050)
    life.addMovie('map_ship', this.boss_treasure.g_ship)
    life.addClouds(this.g_7)
    life.addClouds(this.g_8)
    this.checkVisible()
    this.showHideRole()
  }

  pause(): void {
    this.forgetWay()
    this.life.pause()
    for (const tip of this.tips()) pauseTweens(tip)
  }

  resume(): void {
    this.life.resume()
    for (const tip of this.tips()) resumeTweens(tip)
  }

  private tips(): DisplayObject[] {
    return [...this.places.map(({ point }) => point), this.boss_treasure, this.my_home].map(
      ({ tip1 }) => tip1,
    )
  }

  // Its pictures take more memory than all the rest of the first screen

  disposeMap(): void {
    for (const image of this.lazyImages) image.dispose()
  }

  reloadMap(): void {
    for (const image of this.lazyImages) image.reload()
  }

  // Ways

  onTreasure(): void {
    if (!isThrottled(1000, 'treasure')) void open(() => OpenModule.openTreasure())
  }

  onMyHome(): void {
    if (!isThrottled(1000, 'myHome')) put('goto_module', 'myHome', true)
  }

  private forgetWay(): void {
    this.led = ''
  }

  /** Brings what a guide points at onto the screen, once: from there on the map is the player's. */
  getComp(name: string): string | MapPoint {
    if (!isVisibleOnStage(this)) return name
    const region = name.startsWith?.(regionGuide) && `boss_${name.slice(regionGuide.length)}`
    const point = partOf<MapPoint>(this, region || guided[name] || '')
    if (!point) return name
    const isKnown = point.x + point.width / 2 < this.width
    if (isKnown && name !== this.led) put('scroll_world', this.getScrollX(point), false)
    this.led = name
    if (name !== sectGuide) return point
    // The player chooses a sect himself.
    callLater(gGotoAllEnd)
    return name
  }

  /** The scroll position with the point in the middle, as far as the map reaches. */
  getScrollX(point: DisplayObject): number {
    const { width: screen } = this.window()
    const x = Math.max(0, Math.min(point.x + (point.width - screen) / 2, this.width - screen))
    console.log(`scroll world:${x}`)
    return x
  }

  override onExit(): void {
    this.life.dispose()
  }
}
