import type { Group } from '../../../engine/ui/group'
import type { Scroller } from '../../../engine/ui/scroller'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import type { Button } from '../../../framework/ui/widgets/button'
import { PropId } from '../../core/const/items'
import { funOpen } from '../../core/gates/funOpen'
import { ModuleClickEvent } from '../../core/report/statEvents'
import { statClick } from '../../core/report/statReport'
import { inSession } from '../../core/session/onSessionEnd'
import { screens } from '../../core/session/screens'
import { getSafeArea } from '../../core/util/safeArea'
import { getStageWidthIn } from '../../core/view/layout'
import { PracticeBossList } from '../../models/bosses/practiceBossList'
import { openInfoBox } from '../../ui/bosses/bossInfoBox'
import { UIOpen } from '../../ui/views/uiOpen'
import { bindScrollerArrows } from '../../ui/widgets/scrollerHelpers'
import { EventMapPanel } from '../../world/events/eventMapPanel'
import { showDetailOnce } from '../../world/events/eventPages'
import { PracticeBossInfoBox } from './practiceBossInfoBox'
import { PracticeMapView } from './practiceMapView'

const ARROWS_AFTER = 200

/** The practice grounds: a wide map with the bosses of the round, over the whole screen. */
export class BloodyBattleMainPanel extends EventMapPanel {
  declare commonBg: Scroller
  declare grp1: Group
  declare btn_left: Button
  declare btn_right: Button

  /** Whoever comes from a fight sees the map at once; `done` follows in any case. */
  static show(isAtOnce?: boolean, done?: () => void): void {
    const open = () => UIOpen.openBox(new BloodyBattleMainPanel(isAtOnce))
    if (isAtOnce) open()
    else void PracticeBossList.i.req().then(inSession((isKnown: boolean) => void (isKnown && open())))
    done?.()
  }

  /** One boss alone, without the map. */
  static async show1(id: number): Promise<void> {
    const { i: list } = PracticeBossList
    const boss = list.getModel(id)
    if (boss && (await list.req())) await openInfoBox(list, () => new PracticeBossInfoBox(boss))
  }

  constructor(private readonly isAtOnce = false) {
    super({
      activity: 'practice',
      skin: 'FullBloodybattleMainSkin',
      name: 'main@practice',
      ticket: PropId.bBticket,
      packs: '血战极意门礼包',
      getRevive: () => PracticeBossList.i.getRevive(),
    })
    this.name = 'BloodyBattleMainPanel'
  }

  override onReady(): void {
    super.onReady()
    const map = new PracticeMapView(this.isAtOnce)
    this.on('practice_view_init', () => void this.delayFun(() => this.showArrows(map), ARROWS_AFTER))
    // Low screens show more of it.
    this.commonBg.width = getStageWidthIn(this.commonBg)
    const { top, bottom } = getSafeArea()
    this.commonBg.verticalCenter = (top - bottom) / 2
    this.grp1.addChild(map)
    this.disposeArr.push(
      funOpen.watch1('practiceAwd', (isOpen) => void (isOpen || this.end())),
      ...showDetailOnce(PracticeBossList.i, 'practice'),
    )
    statClick(ModuleClickEvent.prictice)
  }

  protected override openPacks(): void {
    if (PracticeBossList.i.isFightNotBegin()) tooltipTR('main@activityClose')
    else super.openPacks()
  }

  private showArrows(map: PracticeMapView): void {
    const { commonBg, btn_left, btn_right } = this
    this.disposeArr.push(bindScrollerArrows(commonBg, btn_left, btn_right, () => map.checkVisible(), 0))
  }

  private async end(): Promise<void> {
    await screens.confirm({ text: 'main@actIsEnd', showNo: false })
    UI.clearBox()
  }
}
