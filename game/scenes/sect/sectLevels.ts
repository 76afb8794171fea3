/*
 * Shows the two levels of a sect's home in one long container and keeps everything around them
 * fitting the level that the delegate names. A full refresh puts the container, grounds, movies,
 * marks and doors in place at once, while slideTo moves the container there over time and reports
 * its arrival. The delegate is the source of truth: the panel merely remembers which level it last
 * showed, to tell whether a refresh is due. Countdown and movies belong to the panel and are
 * disposed before they are replaced and on exit.
 */
import { resources } from '../../../engine/resource/resourceManager'
import { removeTweens, tween } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import type { Component } from '../../../framework/ui/component'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import { Countdown } from '../../core/time/countdown'
import { isOver } from '../../core/time/gameDay'
import { disposeNull } from '../../core/view/delays'
import type { SectRow } from '../../shared/tables'
import { ModuleBehavior } from '../../ui/views/moduleBehavior'
import type { MovieView } from '../../ui/widgets/movieView'
import { playMovie } from '../../ui/widgets/playMovie'
import { getMapCd } from '../../world/bosses/missionBossList'
import { groupSceneDelegate } from '../../world/delegates/groupSceneDelegate'
import type { WarMark } from './groupEventDelegate'
import { switchLevel } from './levelSwitch'
import { SectCrowd } from './sectCrowd'

type Door = Button & { img_title: Image; img_arrow: Image; lbl_time: Label }
type Level = Component & { grp_ani: Group; mv_1: MovieView; mv_2: MovieView; mv_3: MovieView }

const slideMs = 200
/** The chat line lies over the menu. */
const aboveMenu = 240
const aboveBar = 150
/** Outside the right edge belongs to whoever attacks the sect. */
const mapPlaces = { inner: { x: 627, y: 144 }, outer: { x: 33, y: -544 } }

/** The two levels of a sect's home, and the ways between them. */
export class SectLevels extends SectCrowd {
  /**
   * These are declared without being initialised: a real field would start as undefined and hide
   * what the base or the skin had put there.
   */
  declare moveContainer: Group
  declare comp_innerMap: Level & { img_bg_1: Image; container: Group }
  declare comp_outMap: Level & { img_bg: Image; btn_switch: Door }
  /** Ways and marks, which go along from level to level. */
  declare grp_2: Group
  declare btn_switch_out: Door
  declare btn_map: Button & { img_arrow: Image }
  declare comp_bigbrother: WarMark

  /**
   * Taken once when the panel is made, unlike the level, which is read from the delegate each
   * time: one panel serves one sect.
   */
  readonly groupId = groupSceneDelegate.groupId
  /** The mission whose level shows. */
  private shownLevel = 0
  private cooling: Disposable | null = null
  private movies: Disposable[] = []

  get groupC(): SectRow {
    // The row must be loaded and exist; playMovies reads from it without a check.
    return getConfig('group_json', this.groupId)!
  }

  override initView(first = true): void {
    super.initView(first)
    // The same level needs just its doors brought up to date. A move under way calls for the full
    // refresh even then, since slideTo has made both levels visible and may have shifted the
    // container.
    if (this.shownLevel === groupSceneDelegate.cId && !this._levelMove) this.showWays()
    else this.refresh()
    this.event?.checkGroupWarCountDown()
  }

  /** Shows the level that the player stands on. */
  refresh(): void {
    const { comp_innerMap: inner, comp_outMap: outer, moveContainer } = this
    const isInner = groupSceneDelegate.isIn()
    // Noted here so that the next initView on this level can do without a full refresh.
    this.shownLevel = groupSceneDelegate.cId
    this.makeRoom()
    // A slide still running would go on writing y and carry the container away from the place set
    // next.
    removeTweens(moveContainer)
    moveContainer.y = groupSceneDelegate.getMapY(isInner)
    inner.visible = isInner
    outer.visible = !isInner
    this.playMovies()
    this.refreshBg()
    this.showBGM()
    this.placeMark()
    this.showWays()
    this.event?.refreshGroupWar()
    // The bars around it go by the level.
    ModuleBehavior.getCurModule(true)
  }

  /** Behind the gate the menu and the player's own bars stay on the screen. */
  protected makeRoom(): void {
    const { cop_top: top, cop_bottom: bar, grp_bottom, btn_map } = this
    const isInner = groupSceneDelegate.isIn()
    // Either bar may be missing, and both show outside only.
    for (const part of [top, bar]) if (part) part.visible = !isInner
    if (grp_bottom) grp_bottom.bottom = isInner ? aboveMenu : aboveBar
    Object.assign(btn_map, mapPlaces[isInner ? 'inner' : 'outer'])
  }

  /**
   * Follows the delegate at once, even before refresh has made that level visible.
   */
  private get level(): Level {
    return groupSceneDelegate.isIn() ? this.comp_innerMap : this.comp_outMap
  }

  private playMovies(): void {
    const { groupId, groupC, level } = this
    const isInner = groupSceneDelegate.isIn()
    const name = `group_${isInner ? 'in' : 'out'}_${groupId}`
    // Inside sect 2 the first file is group_in_2_3_ske_json.
    for (const part of [3, 1, 2] as const) level[`mv_${part}`].file = `${name}_${part}_ske_json`
    // Movies of the former refresh go first, or each switch would add another set to those still
    // playing.
    this.movies = dispose(this.movies)
    const movie = `group_${groupId}_2_ske_json`
    if (!resources.knows(movie)) return
    // One movie file serves both levels; the row lists what to play under 2 for inside and 1 for
    // outside. Without a list nothing plays.
    for (const playName of groupC.ani?.[isInner ? 2 : 1] ?? [])
      this.movies.push(playMovie({ movie, parent: level.grp_ani, playName, playTimes: 0 }))
  }

  override refreshBg(): void {
    // At a panel scale of 0.8 the ground is set to 1.25, so the two cancel out.
    const { comp_innerMap: inner, comp_outMap: outer, scaleX } = this
    const ground = this.getBg()
    const { cId } = groupSceneDelegate
    // Only the ground of the present level gets a picture; the other keeps the one it had.
    if (groupSceneDelegate.isIn()) inner.img_bg_1.source = groupSceneDelegate.getBgSource(cId, 1) ?? null
    else outer.img_bg.source = groupSceneDelegate.res()
    // On low screens everything is shown smaller; the ground still reaches the edges.
    ground.scaleX = ground.scaleY = 1 / scaleX
  }

  override getBg(): Image {
    return groupSceneDelegate.isIn() ? this.comp_innerMap.img_bg_1 : this.comp_outMap.img_bg
  }

  override refreshGrpPos(): void {
    this.setHurtContainer(true)
    const isInner = groupSceneDelegate.isIn()
    // Both groups shift by 1624 between the levels and stay 644 apart, so heads in the one and
    // marks in the other move together.
    this.grp_1.y = isInner ? -1424 : 200
    this.grp_2.y = isInner ? -780 : 844
    if (this.cop_top) this.cop_top.lbl_place.text = groupSceneDelegate.name()
  }

  /** Over the first disciple's head. */
  private placeMark(): void {
    const { comp_bigbrother: mark } = this
    const place = groupSceneDelegate.getBossPos(this.brotherId)
    // The place is given within grp_1 but the mark is set within grp_2, so the point goes by way
    // of global coordinates.
    const point = this.grp_1.toGlobal(place.x, place.y)
    const { x, y } = this.grp_2.toLocal(point.x, point.y)
    // Half the width is taken off to centre the mark: with x at 290 and a width of 100 it starts
    // at 240.
    Object.assign(mark, { x: x - mark.width / 2, y: y - 160 })
  }

  /** Where one can go from here, and how long one is not let in there. */
  showWays(shown = true): void {
    const { btn_switch_out: out, btn_map, comp_outMap } = this
    const isInner = groupSceneDelegate.isIn()
    const { btn_switch } = comp_outMap
    out.visible = shown && isInner
    btn_switch.visible = shown && !isInner
    btn_map.visible = shown
    // The time is written on the door that shows on this level.
    const label = (isInner ? out : btn_switch).lbl_time
    const endTime = getMapCd(groupSceneDelegate.getSwitchId())
    // Stopped before the early return, so that a hidden door or one already open has no old
    // countdown writing to it.
    this.cooling = disposeNull(this.cooling)
    label.text = ''
    if (!shown || isOver(endTime)) return
    // With 5 left the label reads 5 and the word for seconds in brackets; at 0 it is empty.
    const trKey = (left: number) => (left > 0 ? `(${left}${tr('main@sec')})` : '')
    this.cooling = new Countdown({ component: label, endTime, trKey, complete: () => {} })
  }

  override switchScene(): Promise<void> {
    return switchLevel(this)
  }

  /** Both levels show on the way. */
  slideTo(isInner: boolean, arrive: () => void): void {
    const { comp_innerMap, comp_outMap, moveContainer } = this
    // The container passes over both, so hiding either would leave a gap during the slide.
    comp_innerMap.visible = comp_outMap.visible = true
    this.refreshBg()
    // arrive is called at the end of the slide; a refresh in between removes the tween.
    tween(moveContainer)
      .to({ y: groupSceneDelegate.getMapY(isInner) }, slideMs)
      .call(arrive)
  }

  override onExit(): void {
    // Set to null as well as disposed, so that later optional calls on the event do nothing.
    this.event = disposeNull(this.event)
    this.cooling = disposeNull(this.cooling)
    this.movies = dispose(this.movies)
    // The base comes last, after the panel's own timers and movies have let go of its parts.
    super.onExit()
  }
}
