/*
 * Loads the tomb and shows its map, the searches left, and the buttons around them. `show` fetches
 * configuration, tomb info and events, connects to the cross server where the form needs it, and
 * then opens the panel. The panel holds a `TombMapView`, which reports each move of the marker so
 * that the scroller can follow. A search runs from the request through the marker's way and a
 * movie to the talk box, and stops wherever the panel has been closed meanwhile. Changes of the
 * cached tomb info bring the counts up to date.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Scroller } from '../../../../engine/ui/scroller'
import { cache, onCache, onChange } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { enterCrossServer, isCrossConnected, leaveCrossServer } from '../../../boot/session/crossServer'
import { disposeLimit, disposeLimitStep, isReloading } from '../../../boot/session/restart'
import { checkRes } from '../../../core/activity/activityConfigs'
import { isInTombBossScene } from '../../../core/fight/fightScene'
import { funOpen } from '../../../core/gates/funOpen'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { cachedRequest, isReply, singly } from '../../../core/net/requests'
import { whileInSession } from '../../../core/session/onSessionEnd'
import { getSessionValue } from '../../../core/session/sessionValues'
import { Countdown } from '../../../core/time/countdown'
import { serverNow } from '../../../core/time/serverClock'
import { callLaterTwice, disposeNull } from '../../../core/view/delays'
import { getStageWidthIn, keepFitted, setShownInLayout, setTouchable } from '../../../core/view/layout'
import type { Marker } from '../../../home/worldMap/marker'
import { FunKey } from '../../../shared/funKey'
import { PropId } from '../../../shared/propIds'
import { regrowSearches, type TombEvent, TombFind, type TombForm } from '../../../shared/tomb'
import { MissionAniView } from '../../../ui/details/missionAniView'
import { withLoading } from '../../../ui/loading/withLoading'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { CommonBuyCountPanel } from '../../../ui/shop/commonBuyCountPanel'
import { UIOpen } from '../../../ui/views/uiOpen'
import { breathe } from '../../../ui/widgets/tweenEffects'
import { EventMapPanel } from '../../../world/events/eventMapPanel'
import { showDetailOnce } from '../../../world/events/eventPages'
import { HiddenCounts } from '../data/hiddenCounts'
import { EVENTS, INFO, requestEvents, searchTomb, TombData, TombRoutes } from '../data/tombData'
import { TombLogPanel } from '../log/tombLogPanel'
import { TombMessageDetailPanel } from '../log/tombMessageDetailPanel'
import { TombTalkBox } from '../talk/tombTalkBox'
import { TombMapView } from './tombMapView'

/** So much of it lies above the painted map, and below. */
const ROCK = 150

const { baseCrossParams: server } = TombRoutes
/**
 * Keyed by form; the constructor looks up the panel's name here.
 */
const names = { tomb: 'main@tombBoss_name', crossTomb: 'main@crossTombBoss_name' }
const movies = { [TombFind.boss]: 'tomb_show_fight_ske_json', [TombFind.box]: 'tomb_show_box_ske_json' }

/** The old tomb: the player searches it, and sees what waits there. */
export class TombMapPanel extends EventMapPanel {
  declare commonBg: Scroller
  declare grp: Group
  declare lbl_num_1: Label
  declare lbl_num_2: Label
  declare lbl_num_3: Label
  declare lbl_num: Label
  declare lbl_time: Label
  declare btn_search: Button
  declare btn_buy: Button
  declare btn_log: Button
  declare btn_detail: Button

  /** In which form it was open last. */
  private static form: TombForm | undefined

  /** Whoever comes from a fight waits for `done` with all touches locked: it runs in any case. */
  static async show(done?: () => void): Promise<void> {
    const { actType: form } = TombData.i
    // Both forms keep their events under the same cache key, so the other form's finds have to go
    // before this one loads. At the first opening the last form is undefined, so this runs then
    // too.
    if (form !== TombMapPanel.form) {
      cache.reset(EVENTS)
      TombRoutes.isOpenDetail = true
    }
    TombMapPanel.form = form
    try {
      await whileInSession(withLoading(TombMapPanel.load()))
      UIOpen.openBox(new TombMapPanel(form))
    } catch (error) {
      // The error ends here so that `done` below still runs; otherwise the touches would stay
      // locked.
      console.warn(error)
      // Loading may have failed after the cross server was entered, and with no panel open no
      // `onExit` would give the connection back.
      if (form === 'crossTomb') leaveTomb()
    }
    done?.()
  }

  private static async load(): Promise<void> {
    const { i: data } = TombData
    const isCross = data.isCross()
    await Promise.all([
      checkRes(data.configName),
      data.getTombInfo(),
      // Nobody tells what the players of other servers have done meanwhile.
      cachedRequest('ac.tbet', EVENTS, () => isCross, { isCross: data.flag }),
    ])
    // Comes last, so a failed request above leaves no connection behind. One that still stands, as
    // after a fight, is used again.
    if (isCross && !isCrossConnected(server)) await enterCrossServer(server)
  }

  /**
   * The view calls back with its marker at each step of the way, and `centre` scrolls after it.
   */
  private readonly map = new TombMapView((marker) => this.centre(marker))
  private hidden!: HiddenCounts
  private clock: Disposable | null = null

  constructor(private readonly form: TombForm) {
    super({
      activity: form,
      skin: 'FullTombSearchSkin',
      name: names[form],
      ticket: PropId.vkey,
      packs: `古墓禁地礼包_${form}`,
    })
    this.name = 'TombMapPanel'
  }

  private get isCross(): boolean {
    return this.form === 'crossTomb'
  }

  override onReady(): void {
    super.onReady()
    UI.remove('FightResult')
    // Has to exist before `refresh()`, which calls it.
    this.hidden = new HiddenCounts(this)
    // Low screens show more of it.
    keepFitted(this, () => {
      this.commonBg.width = getStageWidthIn(this.commonBg)
    })
    // Moves the map down so that rock shows above it; `centre` adds the same amount to the
    // marker's y.
    this.map.y = ROCK
    this.grp.addChild(this.map)
    // Before the first layout there is no middle.
    this.disposeArr.push(callLaterTwice(() => this.centre(this.map.cop_sign)))
    // The other name is too long for it.
    this.lbl_title.text = tr('tomb@bossTitle')
    if (!this.isCross) setShownInLayout(this.g_server, false)
    this.refresh()
    this.disposeArr.push(this.hidden, breathe(this.btn_search, 2000))
    // Hears both of the cache's signals for the tomb info, and either one redraws the counts.
    for (const hear of [onCache, onChange]) hear(INFO, this.refresh, this, this.disposeArr)
    this.on('tomb_server_data_change', () => this.hidden.show())
    this.on('tili_buy_done', this.showSearches, this)
    const connected = this.isCross ? 'cross_socket_connected' : 'socket_connected'
    // What changed while the connection was down may have been missed, so the info is fetched
    // again. A failure is passed over, and the panel keeps showing what it has.
    this.on(connected, () => void TombData.i.getTombInfo().catch(() => {}))
    // Whoever comes again gets another connection.
    if (this.isCross) this.on('cross_offline', () => UI.remove(this))
    this.bindButtons()
    this.disposeArr.push(...showDetailOnce(TombRoutes, this.form))
  }

  override onExit(): void {
    // A countdown left running would call `showSearches` on a closed panel.
    this.clock = disposeNull(this.clock)
    // Whoever goes into a fight, or comes from one, needs the connection.
    if (this.isCross && !isInTombBossScene() && getSessionValue('goingtoTomb') !== 1) leaveTomb()
    releaseFeatureRes('tomb')
    super.onExit()
  }

  /**
   * `singly` keeps a second tap from starting another run while the first still waits for the
   * server.
   */
  private bindButtons(): void {
    this.tap(
      this.btn_search,
      singly(() => this.search()),
    )
    this.tap(this.btn_buy, () => CommonBuyCountPanel.show({ type: 'search' }))
    this.tap(
      this.btn_log,
      singly(() => this.openLog()),
    )
    this.tap(this.btn_detail, () => UIOpen.openBox(new TombMessageDetailPanel()))
  }

  protected override openPacks(): void {
    // Before the fights begin there is only a message; the packs open from then on.
    if (TombData.i.isFightNotBegin()) tooltipTR('main@activityClose')
    else super.openPacks()
  }

  private refresh(): void {
    // Also called by the talk box when it closes, by which time this panel may be gone.
    if (!this.isEnter) return
    this.hidden.show()
    this.showSearches()
  }

  /**
   * Shows how many searches there are, and counts down to the next while some are missing. With 0
   * of 5 and `ts` a minute ahead it shows 0 and 5 and starts the clock; when that ends, the method
   * runs again, lets the search grow, and starts the next clock. At 5 of 5 the time is hidden and
   * no clock runs.
   */
  private showSearches(): void {
    // The old clock goes first, so repeated calls never leave two of them writing to the label.
    this.clock = disposeNull(this.clock)
    const searches = TombData.i.p?.uInfo
    if (!searches) return
    // Also before the server has said so.
    regrowSearches(searches, serverNow())
    const { findNum: has, max, ts } = searches
    this.lbl_num.text = tr('tomb@time1', { has, max })
    this.lbl_time.visible = has < max
    if (has >= max) return
    this.clock = new Countdown({
      component: this.lbl_time,
      endTime: ts,
      format: 'mm:ss',
      trKey: 'tomb@time2',
      complete: () => this.showSearches(),
    })
  }

  /** The marker stands in the middle, as far as the map reaches. */
  private centre({ x, y }: Marker): void {
    const { viewport, width, height } = this.commonBg
    // The marker may report before the scroller has its viewport; the delayed call in `onReady`
    // makes up for it.
    if (!viewport) return
    // In a window 640 wide on a map of 3000, a marker at 2000 gives 2000 - 320 = 1680. One at 100
    // would give -220 and is held at 0, one at 2900 is held at 3000 - 640 = 2360. The outer
    // `Math.max` also covers a map narrower than the window.
    viewport.scrollH = Math.max(0, Math.min(x - width / 2, this.map.width - width))
    // Same rule, but the content is higher than the map by the rock on both sides, hence `ROCK`
    // once for the marker and twice for the end.
    viewport.scrollV = Math.max(0, Math.min(ROCK + y - height / 2, this.map.height + 2 * ROCK - height))
  }

  private async openLog(): Promise<void> {
    await requestEvents()
    // The events are asked for first, and the player may have closed the map during the wait.
    if (this.isEnter) UIOpen.openBox(new TombLogPanel())
  }

  /**
   * The first reason against a search is the one told: level, then the round, then the player's
   * own searches, then whether anything is left to find. Only when none applies is the server
   * asked.
   */
  private async search(): Promise<void> {
    if (!FunUnlockManager.i.isOpen(FunKey.tomb, true)) return
    // Filled by `show` before the panel opens, which is why it is not checked here.
    const { uInfo, svInfo } = TombData.i.p!
    if (!funOpen.isOpen(this.form)) tooltipTR('main@actIsEnd')
    else if (uInfo.findNum <= 0) tooltipTR('tomb@lftNum0')
    else if (!svInfo.boxNum && !svInfo.msNum) tooltipTR('tomb@searchTip')
    else {
      const event = await searchTomb()
      if (isReply(event) && this.isEnter) await this.tell(event)
    }
  }

  /** The player goes there, sees what it is, and hears the rest: as long as he looks at the tomb. */
  private async tell(event: TombEvent): Promise<void> {
    // The find has to be in the data and on the map before `moveTo`, which settles at once when it
    // knows no point for the id.
    TombData.i.addEvent(event)
    this.map.placePoints()
    // Locked from here to the end of the movie; until here `singly` alone holds off further taps.
    setTouchable(this.btn_search, false)
    await this.map.moveTo(event.id)
    if (!this.isEnter) return
    // The movie is chosen by the type of find, and its exit lets the story go on.
    await new Promise<void>((seen) => void MissionAniView.play(movies[event.type]).exit(() => seen()))
    if (!this.isEnter) return
    setTouchable(this.btn_search, true)
    // The talk box may have changed what the counts show, so they are drawn again when it closes.
    UIOpen.openBox(new TombTalkBox(event)).exit(() => this.refresh())
  }
}

/** A new login waits until the server has let go of the player. */
async function leaveTomb(): Promise<void> {
  if (!isCrossConnected(server)) return
  // Asked once and kept, so that the limit taken here is given back even if the reload state
  // changes during the wait.
  const isAwaited = isReloading()
  if (isAwaited) disposeLimit()
  try {
    await leaveCrossServer(server)
  } finally {
    // Runs also when leaving fails, as the login would otherwise go on waiting.
    if (isAwaited) disposeLimitStep()
  }
}
