import type { Group } from '../../../../engine/ui/group'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import { playBgm } from '../../../core/audio/music'
import { isGuildBossOpen } from '../../../core/gates/funRules'
import type { DailyBossTab } from '../../../core/openers/viewTypes'
import { getSessionValue, setSessionValue } from '../../../core/session/sessionValues'
import { loadPictures } from '../../../core/util/loadPictures'
import { callLaterTwice } from '../../../core/view/delays'
import { withLoading } from '../../../ui/loading/withLoading'
import { releaseFeatureRes, scheduleIdleRelease } from '../../../ui/memory/resourceRelease'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { attachModule } from '../../../ui/views/moduleBehavior'
import { closeAllPanels } from '../../../ui/views/topView'
import { UIOpen } from '../../../ui/views/uiOpen'
import { GuildBossMainPanel } from '../guild/guildBossMainPanel'
import { DailyBossListPanel } from './dailyBossListPanel'
import { DailyBossMain } from './dailyBossMain'
import { GUILD_FLOOR, groupOf } from './floors'

type Tab = keyof typeof DailyBossTab

/** All bosses that players fight together day by day: a list, and behind it the maps on which they stand. */
export class DailyBossPanel extends UIComponent {
  declare grp1: Group
  private list: DailyBossListPanel | null = null
  /** The map that shows, or is about to; 0 is the list. */
  private floor = 0

  static show(tab: Tab, done?: () => void): void {
    UIOpen.showPanel(new DailyBossPanel(tab, done))
  }

  constructor(
    private readonly tab: Tab,
    /** Whoever comes from a fight waits for it with all touches locked: it runs once, whatever happens. */
    private done?: () => void,
  ) {
    super()
    this.name = 'DailyBossPanel'
    this.skinName = 'DailyBossPanelSkin'
    attachModule(this, 'dailyBossPanel')
    this.addBehavior(new FullViewBehavior('panel'))
  }

  override onReady(): void {
    this.on('worldboss_enter_select', (floor: number) => void this.openFloor(floor))
    this.on('worldboss_exit_select', this.leave, this)
    closeAllPanels(this)
    playBgm('bgm_dailyboss_mp3')
    // Who has lost his guild in the fight has nothing to do on its map.
    const former =
      getSessionValue('dailyBossFight') || (isGuildBossOpen() && getSessionValue('guildDailyFight'))
    setSessionValue('dailyBossFight', 0)
    setSessionValue('guildDailyFight', 0)
    if (former) void this.openFloor(former)
    else this.showList()
  }

  override onExit(): void {
    this.finish()
    releaseFeatureRes('dailyBoss')
    super.onExit()
  }

  /** A full view over it covers the fight behind it as well. */
  onVisible1(shown: boolean): void {
    UI.instance._panelLayer.visible = shown
  }

  private finish(): void {
    const { done } = this
    this.done = undefined
    done?.()
  }

  /** Only the last wish counts, should a ground come late; without its ground there is no map. */
  private async openFloor(floor: number): Promise<void> {
    this.rest()
    this.floor = floor
    const group = groupOf(floor)
    const isLoaded = await withLoading(loadPictures(group)).then(
      () => true,
      () => false,
    )
    if (!this.isEnter || this.floor !== floor) return
    if (!isLoaded) {
      this.floor = 0
      this.showList()
      return
    }
    scheduleIdleRelease(group, [], true)
    const map = floor === GUILD_FLOOR ? UIOpen.openBox(new GuildBossMainPanel()) : DailyBossMain.show(floor)
    // Others close it too, and who came from a fight has not seen the list yet.
    map.exit(() => this.disposeArr.push(callLaterTwice(() => this.isEnter && this.showList())))
    this.finish()
  }

  private leave(): void {
    this.rest()
    this.floor = 0
    UI.clearBox()
    this.showList()
  }

  /** The ground that has been left goes after a while. */
  private rest(): void {
    if (this.floor) scheduleIdleRelease(groupOf(this.floor))
  }

  private showList(): void {
    this.list ??= this.grp1.addChild(new DailyBossListPanel(this.tab))
    this.finish()
  }
}
