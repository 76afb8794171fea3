import { Event, PropertyEvent } from '../../../engine/events/event'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { display } from '../../../framework/runtime/display'
import type { Disposable } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { playBgm } from '../../core/audio/music'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { cachedRequest } from '../../core/net/requests'
import { showFunGuideOnce } from '../../core/player/guides'
import { getUserField } from '../../core/player/userField'
import { design } from '../../core/util/design'
import { addDisposableListener } from '../../core/util/disposables'
import { getSafeArea } from '../../core/util/safeArea'
import { disposeNull } from '../../core/view/delays'
import { FunKey } from '../../shared/funKey'
import { attachModule } from '../../ui/views/moduleBehavior'
import { lockTouchFor } from '../../ui/views/touchLock'
import type { GameScroller } from '../../ui/widgets/gameScroller'
import { WorldMapView } from './worldMapView'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    world_scene_enter: true
  }
}

const music = 'bgm_world_mp3'
/** Milliseconds out of sight after which the pictures are given up. */
const patience = 60_000
/** How low the sun stands in the sky's picture. */
const SUN = 330

/** The first screen of the game: the map of the world, to be scrolled from side to side. */
export class WorldScene extends UIComponent {
  declare commonBg: GameScroller
  declare grp1: Group
  declare sky: Image

  private readonly map = new WorldMapView()
  private release: Disposable | null = null
  private isReleased = false
  private musicTimer: Disposable | null = null

  private static ready: WorldScene | null = null

  /** The map has hundreds of parts, which can be built before anybody wants to see it. */
  static prepare(): void {
    WorldScene.ready ??= new WorldScene()
  }

  /** A new one each time: the former has given up its pictures and movies. */
  static show(): void {
    const scene = WorldScene.ready ?? new WorldScene()
    WorldScene.ready = null
    UI.runScene(scene)
  }

  constructor() {
    super()
    this.name = 'WorldScene'
    this.skinName = 'WorldMainTestSkin'
  }

  /** Below a notch even a whole design may not fit. */
  override onResize(): void {
    super.onResize()
    const fit = Math.min(1, getSafeArea().height / design.height)
    this.scaleX = this.scaleY = this.scaleX * fit
    this.width /= fit
    this.height /= fit
    if (!this.isEnter || !this.isSetSkin) return
    this.fitSky()
    this.map.mappingPoints()
    this.scrollerChange()
  }

  override onReady(): void {
    attachModule(this, 'world')
    // Whoever needs an answer that did not come asks again.
    cachedRequest('ach.a', 'CheckArm.getList').catch(() => {})
    const { top, bottom } = getSafeArea()
    this.map.verticalCenter = (top - bottom) / 2
    this.commonBg.bounceX = 50
    this.commonBg.viewport!.cutsOff = false
    this.fitSky()
    this.grp1.addChild(this.map)

    this.worldEnter()
    lockTouchFor(1000)
    playBgm(music)
    put('world_enter')
    this.on('world_enter', this.worldEnter, this)
    this.on('scroll_world', this.onScroller, this)
    this.on('hide_scene_view', this.hideWorldView, this)
    this.disposeArr.push(
      addDisposableListener(this, PropertyEvent.PROPERTY_CHANGE, this.followVisible, this),
      addDisposableListener(this.commonBg, Event.CHANGE, this.scrollerChange, this),
    )
    void this.delayFun(() => {
      this.onScroller(0)
      this.map.checkVisible()
    }, 200)
  }

  /**
   * Lower screens show the whole design smaller, and so more of the world at its sides. The sky grows around its sun, which
   * would sink behind the ranges.
   */
  private fitSky(): void {
    const { sky } = this
    const scale = Math.max(1, display.stageW / this.scaleX / sky.width)
    sky.scaleX = sky.scaleY = scale
    sky.verticalCenter = (scale - 1) * (sky.height / 2 - SUN)
  }

  worldEnter(): void {
    put('world_scene_enter')
    // Members may have been taken in without ever having been at the hall.
    if (FunUnlockManager.i.isOpen(FunKey.guild))
      showFunGuideOnce(getUserField('guildId') ? FunKey.guildUnlock : FunKey.guild)
  }

  onScroller(x: number): void {
    this.commonBg.stopAnimation()
    this.commonBg.viewport!.scrollH = x
  }

  scrollerChange(): void {
    this.map.move(this.commonBg.viewport!.scrollH)
  }

  hideWorldView(isHidden: boolean): void {
    this.map.visible = !isHidden
  }

  /** Called at every decision on what is covered. */
  onVisible(isShown: boolean): void {
    this.musicTimer = disposeNull(this.musicTimer)
    if (!isShown) {
      this.map.pause()
      return
    }
    this.map.resume()
    this.musicTimer = setTimeout(() => this.visible && playBgm(music), null, 1000)
  }

  private followVisible({ property }: PropertyEvent): void {
    if (property !== 'visible') return
    console.log(`key===>>>${this.visible}`)
    if (this.visible) this.removeMapDispose()
    else this.waitDispose()
  }

  waitDispose(): void {
    this.release?.dispose()
    this.release = setTimeout(
      () => {
        console.log('大地图已经隐藏了60秒了，资源释放')
        this.isReleased = true
        this.map.disposeMap()
      },
      null,
      patience,
    )
  }

  removeMapDispose(): void {
    this.release = disposeNull(this.release)
    if (!this.isReleased) return
    console.log('大地图之前释放了，重新加载下资源')
    this.isReleased = false
    this.map.reloadMap()
  }

  override onExit(): void {
    this.release = disposeNull(this.release)
    this.musicTimer = disposeNull(this.musicTimer)
    this.map.disposeMap()
  }
}
