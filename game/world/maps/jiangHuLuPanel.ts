import { ArrayCollection } from '../../../engine/data/arrayCollection'
import { Event } from '../../../engine/events/event'
import type { Scroller } from '../../../engine/ui/scroller'
import { quietly } from '../../../framework/net/loadingMask'
import { getSocket } from '../../../framework/net/socket'
import { put } from '../../../framework/runtime/events'
import { setInterval } from '../../../framework/runtime/timers'
import { Component } from '../../../framework/ui/component'
import type { Button } from '../../../framework/ui/widgets/button'
import type { List, TabBar } from '../../../framework/ui/widgets/lists'
import { getSessionValue } from '../../core/session/sessionValues'
import { addDisposableListener } from '../../core/util/disposables'
import { callLaterTwice } from '../../core/view/delays'
import { preloadRes } from '../../core/view/loading'
import { withLoading } from '../../ui/loading/withLoading'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { setListData } from '../../ui/widgets/listData'
import { MissionBossList, type WorldMapEntry } from '../bosses/missionBossList'
import { BossReviveRemindPanel } from '../reminders/bossReviveRemindPanel'
import { bandName, isInBand, type LevelBand, levelBands } from './levelBands'
import { MapCardItem, placePicture } from './mapCardItem'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** The server has told anew how the bosses of the list are. */
    map_list_change: true
  }
}

/** Milliseconds between two looks at the bosses. */
const pollMs = 2000
/** Cards that are seen at first. */
const firstCards = 4

/** All places that the player has heard of, by bands of levels, each with its bosses. */
export class JiangHuLuPanel extends Component {
  declare tab_lv: TabBar
  declare src_tab: Scroller
  declare list: List
  declare btn_revive: Button

  /** Pictures that its cards have shown; they go with the list. */
  static readonly shown = new Set<string>()

  private entries: WorldMapEntry[] = []
  private bands: LevelBand[] = []
  private missionIds: number[] = []
  private isAsking = false

  constructor() {
    super()
    this.skinName = 'FullJiangHuLuSkin'
    Object.assign(this, { left: 0, right: 0, top: 0, bottom: 0 })
  }

  override async onReady(): Promise<void> {
    const { disposeArr } = this
    this.entries = MissionBossList.i.getWorldMapList()
    const highest = Math.max(1, ...this.entries.map(({ bossLv }) => bossLv))
    this.bands = levelBands.filter(({ min }) => min <= highest)
    const last = this.bands.at(-1)!
    const first = this.entries.filter(({ bossLv }) => isInBand(bossLv, last)).slice(0, firstCards)
    await withLoading(preloadRes(first.map(({ mapId }) => placePicture(mapId))))
    // Opened anew meanwhile, it has another list to fill.
    if (!this.isEnter || disposeArr !== this.disposeArr) return
    this.list.itemRenderer = MapCardItem
    this.tab_lv.dataProvider = new ArrayCollection(this.bands.map((band) => ({ label: bandName(band) })))
    this.tab_lv.selectedIndex = this.bands.length - 1
    this.tap('btn_revive', this.onRevive, this)
    setInterval(this.doReq, this, pollMs, disposeArr)
    disposeArr.push(
      addDisposableListener(this.tab_lv, Event.CHANGE, this.refreshView, this),
      callLaterTwice(this.showLastBands, this),
    )
    this.refreshView()
  }

  refreshView(): void {
    const band = this.bands[this.tab_lv.selectedIndex]
    if (!band) return
    const shown = this.entries.filter(({ bossLv }) => isInBand(bossLv, band))
    this.missionIds = shown.flatMap(({ mapList }) => mapList.map(({ c }) => c.id))
    setListData(this.list, shown, { resetScrollerHV: true })
  }

  /** One look at a time, and none while the connection is down. */
  async doReq(): Promise<void> {
    if (this.isAsking || getSessionValue('curMapTab') !== 0 || !getSocket().connected) return
    this.isAsking = true
    try {
      await quietly(() => MissionBossList.i.req(this.missionIds, () => put('map_list_change')))
    } finally {
      this.isAsking = false
    }
  }

  onRevive(): void {
    void BossReviveRemindPanel.show('main')
  }

  override onExit(): void {
    releaseFeatureRes('', [...JiangHuLuPanel.shown])
    JiangHuLuPanel.shown.clear()
    super.onExit()
  }

  /** The band that is chosen is the last one. */
  private showLastBands(): void {
    const { src_tab, tab_lv } = this
    src_tab.stopAnimation()
    tab_lv.scrollH = Math.max(0, tab_lv.contentWidth - src_tab.width)
  }
}
