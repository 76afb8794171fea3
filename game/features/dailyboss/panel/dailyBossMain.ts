/*
 * Opens the map of one kind of daily bosses as a full-screen box. The outer panel is the frame
 * with its ways out, and the view inside feeds the bosses of that kind to `BossMap` and opens the
 * info panel for one of them. Two session flags share out the polling: `In_DailyBossMain` quiets
 * the timer of the list panel, and `In_DailyBossinfo` quiets this map while a boss's box is open.
 */
import type { Group } from '../../../../engine/ui/group'
import { onCache } from '../../../../framework/data/cache'
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import { openScene } from '../../../core/fight/fightScene'
import { getSessionValue, setSessionValue } from '../../../core/session/sessionValues'
import { DailyBossList } from '../../../models/bosses/dailyBossList'
import type { TrialBoss } from '../../../models/bosses/trialBoss'
import { FightType } from '../../../shared/fight'
import { BossMap } from '../../../ui/bosses/bossMap'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { DailyBossInfoPanel } from '../info/dailyBossInfoPanel'

/** The map of one kind of daily bosses, over the whole screen. */
export class DailyBossMain extends UIComponent {
  declare container: Group

  static show(kind: number): DailyBossMain {
    // The old box goes first, so a change of kind never leaves two maps on top of each other.
    UI.remove('DailyBossMain')
    return UIOpen.openBox(new DailyBossMain(kind))
  }

  constructor(private readonly kind: number) {
    super()
    this.name = 'DailyBossMain'
    this.skinName = 'DailyBossMainSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    this.container.addChild(new DailyBossChapterView(this.kind))
    this.tap('btn_close', this.close, this)
    // The device's back button takes the same way out as the close button, so the remembered map
    // is cleared in both cases.
    this.on('android_back_scene', this.close, this)
  }

  private close(): void {
    setSessionValue('dailyBossFight', 0)
    put('worldboss_exit_select')
  }
}

/** Up to six bosses, each in his place. */
class DailyBossChapterView extends BossMap<TrialBoss> {
  constructor(kind: number) {
    // Read anew at each use, so the request names the bosses that the list holds at that moment.
    const bosses = () => DailyBossList.i.getListByType(kind)
    super(
      `DailyBossChapter${kind}`,
      bosses,
      (boss) => {
        void DailyBossInfoPanel.show(boss)
        put('btn_click', { name: 'guide_btn_wbrole1' })
      },
      () => DailyBossList.i.req(bosses().map(({ bossId }) => bossId)),
    )
  }

  /**
   * True while the open scene is a daily boss fight; with no scene open the comparison is false.
   */
  override isResting = () => openScene()?.fightType() === FightType.dailyBoss

  override onReady(): void {
    super.onReady()
    onCache('DailyBoss.getList', this.refresh, this, this.disposeArr)
    // `DailyBossInfoPanel` puts this as it leaves, and the map makes up for the polls it skipped.
    this.on('dailyboss_cache_change', () => this.poll(true))
    setSessionValue('In_DailyBossMain', 1)
    this.poll(true)
  }

  override onExit(): void {
    super.onExit()
    // The flag must go back to 0, or the list panel would go on skipping its own polls on the
    // daily tab.
    setSessionValue('In_DailyBossMain', 0)
  }

  /** An open box asks for its boss by itself. */
  override poll(isForced = false): void {
    if (!getSessionValue('In_DailyBossinfo')) super.poll(isForced)
  }
}
