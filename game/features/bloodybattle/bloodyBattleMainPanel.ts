/*
 * Opens the practice map, or the box of one boss without it, both fed by the shared
 * PracticeBossList. `show` leaves it to showBossMap when the panel is opened and when `done` is
 * called, while `show1` awaits the list's request itself. Once the panel is ready it builds an
 * EventBossMap, puts it into grp1 and hands it the maker of the info boxes.
 */
import type { Group } from '../../../engine/ui/group'
import type { Scroller } from '../../../engine/ui/scroller'
import { tooltipTR } from '../../../framework/ui/tooltip'
import type { Button } from '../../../framework/ui/widgets/button'
import { ModuleClickEvent } from '../../core/report/statEvents'
import { statClick } from '../../core/report/statReport'
import { PracticeBossList } from '../../models/bosses/practiceBossList'
import type { TrialBoss } from '../../models/bosses/trialBoss'
import { PropId } from '../../shared/propIds'
import { openInfoBox } from '../../ui/bosses/bossInfoBox'
import { EventBossMap, showBossMap, spreadMap } from '../../ui/bosses/eventBossMap'
import { UIOpen } from '../../ui/views/uiOpen'
import { EventMapPanel } from '../../world/events/eventMapPanel'
import { showDetailOnce } from '../../world/events/eventPages'
import { PracticeBossInfoBox } from './practiceBossInfoBox'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    practice_view_init: true
  }
}

/** The practice grounds: a wide map with the bosses of the round, over the whole screen. */
export class BloodyBattleMainPanel extends EventMapPanel {
  declare commonBg: Scroller
  declare grp1: Group
  declare btn_left: Button
  declare btn_right: Button

  static show(isAtOnce?: boolean, done?: () => void): void {
    const open = () => UIOpen.openBox(new BloodyBattleMainPanel(isAtOnce))
    showBossMap(PracticeBossList.i, open, isAtOnce, done)
  }

  /** One boss alone, without the map. */
  static async show1(id: number): Promise<void> {
    const { i: list } = PracticeBossList
    const boss = list.getModel(id)
    // An id without a model ends here before a request goes out, and a request that yields nothing
    // opens no box either.
    if (boss && (await list.req())) await openInfoBox(list, () => new PracticeBossInfoBox(boss))
  }

  constructor(private readonly isAtOnce = false) {
    super({
      activity: 'practice',
      skin: 'FullBloodybattleMainSkin',
      name: 'main@practice',
      ticket: PropId.bBticket,
      packs: '血战极意门礼包',
      // Handed over as a function, so the list is read when the value is wanted and not when the
      // panel is built.
      getRevive: () => PracticeBossList.i.getRevive(),
    })
    this.name = 'BloodyBattleMainPanel'
  }

  override onReady(): void {
    super.onReady()
    const bosses = {
      skin: 'BloodybattleMapSkin',
      list: PracticeBossList.i,
      box: (boss: TrialBoss) => new PracticeBossInfoBox(boss),
      ready: 'practice_view_init',
    } as const
    const map = new EventBossMap(bosses, this.isAtOnce)
    // Gets the same event name as the map got in `bosses.ready`, so the two have to stay equal.
    spreadMap(this, map, bosses.ready)
    this.grp1.addChild(map)
    this.disposeArr.push(...showDetailOnce(PracticeBossList.i, 'practice'))
    statClick(ModuleClickEvent.prictice)
  }

  /**
   * Before the fight begins a tap on the packs brings just a tip.
   */
  protected override openPacks(): void {
    if (PracticeBossList.i.isFightNotBegin()) tooltipTR('main@activityClose')
    else super.openPacks()
  }
}
