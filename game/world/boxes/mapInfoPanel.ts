/*
 * Shows one region of the world over its map and lets the player enter it. `show` first fetches
 * the bosses and their revive reminders, so `onReady` can build tabs and slots from the models in
 * `MissionBossList`. From then on `refreshView` draws the changing parts again, after a poll or
 * when a countdown ends, and replaces the countdowns of the last drawing. A tap on the way in runs
 * through `onFight`, where `goneAt` keeps a second one out, and perhaps through `PkWarningBox`
 * before `enterMap` jumps.
 */
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { Event } from '../../../engine/events/event'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { quietly } from '../../../framework/net/loadingMask'
import { getSocket } from '../../../framework/net/socket'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { setInterval } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List, TabBar } from '../../../framework/ui/widgets/lists'
import type { CheckBox } from '../../../framework/ui/widgets/toggles'
import { cachedRequest } from '../../core/net/requests'
import { checkCondition } from '../../core/player/conditions'
import { showFunGuideOnce } from '../../core/player/guides'
import { getMonsterPower } from '../../core/scenes/monsterPower'
import { screens } from '../../core/session/screens'
import { isGuideActive, setSessionValue } from '../../core/session/sessionValues'
import { Countdown } from '../../core/time/countdown'
import { isOver } from '../../core/time/gameDay'
import { serverNow } from '../../core/time/serverClock'
import { addDisposableListener } from '../../core/util/disposables'
import { isThrottled } from '../../core/view/delays'
import { FightType } from '../../shared/fight'
import { FunKey } from '../../shared/funKey'
import type { RegionRow } from '../../shared/world/rows'
import { SpShowAwardsItem } from '../../ui/items/propItem'
import { UIOpen } from '../../ui/views/uiOpen'
import { setEnabled } from '../../ui/widgets/greyed'
import { setListData } from '../../ui/widgets/listData'
import { getHosting } from '../bosses/crossHosting'
import type { MissionBoss } from '../bosses/missionBoss'
import { MissionBossList } from '../bosses/missionBossList'
import { subscribeRevive } from '../bosses/reminders'
import { standingIn } from '../delegates/standingIn'
import { getServerListText } from '../events/serverListText'
import { jumpTo } from '../router/jumpTo'
import { getBossAwards } from './bossAwards'
import { type BossSlot, showBoss } from './bossSlot'
import { PkWarningBox } from './pkWarningBox'

/**
 * Merges one more event into the bus's own interface, so that `put` knows its name.
 */
declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** The map of the world hides its list while a region lies over it. */
    hide_scene_view: true
  }
}

/** Milliseconds between two looks at the bosses. */
const pollMs = 2000
/** Seconds until a way in that never ended may be tried again. */
const patience = 5
/** Their bosses take turns while the box is open. */
const changing = [11, 27]

/** A region of the world: its bosses, what is won from them, and the way in. */
export class MapInfoPanel extends UIComponent {
  /**
   * `declare` gives these parts a type without creating fields, so nothing here resets a part that
   * was assigned from elsewhere.
   */
  declare rect_guide: DisplayObject
  declare img_bg: Image
  declare img_pk: Image
  declare img_drop: Image
  declare lbl_name: Label
  declare lbl_desc: Label
  declare boss_1: BossSlot & { lbl_power: Label }
  declare boss_2: BossSlot & { lbl_power: Label }
  declare tab: TabBar
  declare list_award: List
  declare grp_bottom: Group
  declare img_cost: Image
  declare lbl_cost: Label
  declare check_remind: CheckBox
  declare lbl_num: Label
  declare btn_go: Button
  declare btn_server: Button
  declare grp_cross: Group
  declare lbl_server: Label
  declare tipBg: Group

  /**
   * Set first thing in `onReady`; nothing may read it earlier.
   */
  region!: RegionRow
  /**
   * The order counts: the first boss decides on waiting and on the warning, the first two fill the
   * slots, and a tab finds its boss by the same index.
   */
  bosses: MissionBoss[] = []
  /**
   * Owned by the current drawing; `refreshView` ends them before it makes new ones.
   */
  private countdowns: Disposable[] = []
  private isAsking = false
  /** Server seconds of the way in under way; 0 for none. */
  private goneAt = 0

  /** How often one was wanted; only the last time counts. */
  private static wishes = 0

  /**
   * Each call draws a number, and after the last wait it opens the box only if no later call has
   * drawn another. Two quick calls get 1 and 2: the first finds 2 in `wishes` and opens nothing.
   */
  static async show(region: RegionRow): Promise<void> {
    const wish = ++MapInfoPanel.wishes
    // Takes away a box that is open already; the name must match the one set in the constructor.
    UI.remove('MapInfoPanel')
    // Runs alongside; neither its slowness nor its failure holds up the box.
    void cachedRequest('m.i', 'Scene.condition').catch(() => {})
    const list = MissionBossList.i
    let isKnown = false
    await list.reqByMission(region, () => {
      isKnown = true
    })
    // Without an answer there are no bosses to show, so the box stays shut.
    if (!isKnown) return
    await list.getRevive(() => {
      if (wish === MapInfoPanel.wishes) UIOpen.openBox(new MapInfoPanel(), region)
    })
  }

  constructor() {
    super()
    this.name = 'MapInfoPanel'
    this.skinName = 'PanelNewWorldMapSkin'
  }

  override onReady(region: RegionRow): void {
    this.region = region
    put('hide_scene_view', true)
    // Must come before the tabs and the first drawing, which both read `bosses`.
    this.modelList()
    this.list_award.itemRenderer = SpShowAwardsItem
    this.showRegion()
    const monsters = this.bosses.map(({ monsterId }) => monsterId).filter(Boolean)
    // Bosses come first so that tab and boss share an index; the monsters they name follow once
    // each. Bosses 137 and 138 that both name monster 9 give the tabs 137, 138, 9, and the third
    // has no boss.
    const tabs = [...this.bosses.map(({ id }) => id), ...new Set(monsters)]
    const nameOf = (id: number) => getConfig('monster_json', id)?.name
    this.tab.dataProvider = new ArrayCollection(tabs.map((id) => ({ id, label: nameOf(id) })))
    this.tab.selectedIndex = 0
    // The listener is added further down, so the first tab is filled by hand.
    this.tabSelect()
    this.tap('btn_go', this.onFight, this)
    this.tap('btn_help', this.showTip, this)
    this.tap('tipBg', this.hideTip, this)
    this.tap('btn_server', () => this.tellServers())
    // The countdown list is replaced at each drawing, so it is disposed through a function that
    // looks it up at the end, not through the list as it is now.
    this.disposeArr.push(
      addDisposableListener(this.tab, Event.CHANGE, this.tabSelect, this),
      addDisposableListener(this.check_remind, Event.CHANGE, this.selectChange, this),
      { dispose: () => this.disposeCount() },
    )
    // Draws at once from what `show` has fetched; the first poll comes two seconds later.
    this.refreshView()
    setInterval(this.doReq, this, pollMs, this.disposeArr)
    if (showFunGuideOnce(FunKey.mapEnter)) {
      this.on('get_comp_by_name', this.getComp, this)
      this.list_award.touchEnabled = this.list_award.touchChildren = false
    }
  }

  /** What a guide points at. */
  getComp(name: unknown): unknown {
    const parts: Record<string, DisplayObject> = {
      guide_slzt: this.rect_guide,
      guide_gwjldl: this.grp_bottom,
      guide_gwxhtl: this.img_cost,
    }
    // A name that is not in the table goes back to the asker unchanged.
    return parts[String(name)] ?? name
  }

  /** The bosses that show now. */
  modelList(): void {
    // A mission without a model adds nothing, so `bosses` may be shorter than the region's list,
    // or empty.
    const models = this.region.missionId.map(({ missionId }) => MissionBossList.i.getModel(missionId))
    this.bosses = models.flatMap((model) => model?.getBossList() ?? [])
  }

  /**
   * Fills awards, price and reminder for the chosen tab. Without a row the price reads `x0`, and
   * the reminder is offered just for rows of type 1.
   */
  tabSelect(): void {
    const { id } = (this.tab.selectedItem as { id: number } | null) ?? { id: 0 }
    const row = getConfig('worldboss_json', id)
    this.lbl_cost.text = `x${row?.costNum ?? 0}`
    setListData(this.list_award, getBossAwards(id))
    this.check_remind.visible = row?.type === 1
    this.check_remind.selected = !!this.bosses[this.tab.selectedIndex]?.isSign
  }

  selectChange(): void {
    // A tab beyond the bosses finds none here, and ticking then does nothing.
    const boss = this.bosses[this.tab.selectedIndex]
    if (boss) void subscribeRevive(boss, this.check_remind.selected)
  }

  showTip(): void {
    this.tipBg.visible = true
  }

  hideTip(): void {
    this.tipBg.visible = false
  }

  override onExit(): void {
    // Undoes the `put` in `onReady`, so the map gets its list back however the box was closed.
    put('hide_scene_view', false)
    super.onExit()
  }

  disposeCount(): void {
    this.countdowns = dispose(this.countdowns)
  }

  /** Until when the player may not come back; 0 when he may. */
  cding(): number {
    const scene = standingIn()
    const isThere = scene?.fightType() === FightType.worldboss && scene.groupId === this.region.missionGroup
    // The first boss speaks for the whole region; without one there is no wait.
    const cd = this.bosses[0]?.cd ?? 0
    return isThere || isOver(cd) ? 0 : cd
  }

  refreshView(): void {
    // Has to come first: each poll draws anew, and old countdowns would go on beside the new ones.
    this.disposeCount()
    const cd = this.cding()
    setEnabled(this.btn_go, !cd)
    if (cd)
      this.countdowns.push(
        new Countdown({ component: this.btn_go, endTime: cd, complete: () => this.onComplete() }),
      )
    else this.btn_go.label = tr('main@enter')
    // In these regions the bosses are picked afresh at each drawing; the others keep those found
    // at opening.
    if (changing.includes(this.region.missionGroup)) this.modelList()
    const shown = this.bosses.slice(0, 2)
    for (const [i, slot] of [this.boss_1, this.boss_2].entries()) this.refreshByIdx(slot, shown[i])
    // Counts the people at the bosses shown: 3 and 4 make 7.
    this.lbl_num.text = tr('main@mapPeople', { num: shown.reduce((sum, { onNum }) => sum + onNum, 0) })
    this.showServers(shown.some(({ isCross }) => isCross))
  }

  refreshByIdx(slot: BossSlot & { lbl_power: Label }, boss: MissionBoss | undefined): void {
    // What `showBoss` starts joins the list, so the next drawing ends it too.
    this.countdowns.push(...showBoss(slot, boss, () => this.onComplete1(boss!)))
    if (boss) slot.lbl_power.text = tr('main@fp', { num: getMonsterPower(boss.id) })
  }

  /** He counts as unhurt until the server tells how he is. */
  onComplete1(boss: MissionBoss): void {
    boss.dataChange({ hp: 100, maxHp: 100 })
    this.onComplete()
  }

  onComplete(): void {
    // Half a second after the end the whole view is drawn again, and `cding` asks the clock anew.
    void this.delayFun(() => this.refreshView(), 500)
  }

  onFight(): void {
    const now = serverNow()
    const map = getConfig('map_json', this.region.missionGroup)
    // The quest is checked first, so a player who lacks it never reaches the throttle.
    if (!checkCondition({ taskId: map?.entTaskId }) || isThrottled(1000, 'mapInfoFight')) return
    // The lock holds for five seconds: gone at 100, taps up to 104 are dropped and one at 105
    // counts.
    if (now < this.goneAt + patience) return
    // Taken before the question, so it already holds while the warning is open.
    this.goneAt = now
    setSessionValue('arenaFight', 0)
    const [boss] = this.bosses
    // A guide's next target would lie under the question.
    if (!boss?.missionC.pk || PkWarningBox.isIgnored || isGuideActive()) {
      this.enterMap()
      return
    }
    const warning = UIOpen.openBox(new PkWarningBox())
    // Runs when the warning closes. A refusal gives the lock back, so the player need not wait out
    // the five seconds.
    warning.exit(() => {
      if (warning.canEnter) this.enterMap()
      else this.goneAt = 0
    })
  }

  /** One look at a time, and none while the connection is down. */
  async doReq(): Promise<void> {
    // A poll that comes too early is dropped, not queued.
    if (this.isAsking || !getSocket().connected) return
    this.isAsking = true
    try {
      // The answer may come after the box has closed; `isEnter` then keeps it from drawing.
      await quietly(() =>
        MissionBossList.i.reqByMission(this.region, () => this.isEnter && this.refreshView()),
      )
    } finally {
      // Cleared after a failure too, or one lost request would end the polling for good.
      this.isAsking = false
    }
  }

  private enterMap(): void {
    // Leads to the region's first mission, so 12 gives `main_12`. The lock is released on arrival;
    // if that is never reported, it runs out by itself.
    jumpTo(`main_${this.region.missionId[0]?.missionId}`, () => {
      this.goneAt = 0
      UI.remove(this)
    })
  }

  private showRegion(): void {
    const { missionGroup, missionId } = this.region
    const map = getConfig('map_json', missionGroup)
    // The first mission stands for the region in all three pictures; one with `pk` set gives
    // `img_main_fight_type_2_png`.
    const first = MissionBossList.i.getModel(missionId[0]?.missionId ?? 0)?.c
    this.lbl_name.text = map?.name ?? ''
    this.lbl_desc.text = map?.desc ?? ''
    this.img_pk.source = `img_main_fight_type_${first?.pk ? 2 : 1}_png`
    this.img_drop.source = `icon_jianghu_type_${first?.drop}_png`
    this.img_bg.source = `bg_mission_${first?.id}_jpg`
  }

  private showServers(isCross: boolean): void {
    this.grp_cross.visible = isCross
    if (!isCross) return
    // Without a hosting the list is empty. The button for the longer text shows only when this one
    // does not name them all.
    const { str, isAll } = getServerListText(getHosting()?.servers ?? [])
    this.lbl_server.text = str
    this.btn_server.visible = !isAll
  }

  private tellServers(): void {
    screens.tooltip(getServerListText(getHosting()?.servers ?? [], 2).str)
  }
}
