import type { Scroller } from '../../../engine/ui/scroller'
import { onCache } from '../../../framework/data/cache'
import { type BusEvents, put } from '../../../framework/runtime/events'
import type { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import { inSession } from '../../core/session/onSessionEnd'
import { getSafeArea } from '../../core/util/safeArea'
import { getStageWidthIn, keepFitted } from '../../core/view/layout'
import type { TrialBoss } from '../../models/bosses/trialBoss'
import type { TrialBossList } from '../../models/bosses/trialBossList'
import { bindScrollerArrows, leafByArrows } from '../widgets/scrollerHelpers'
import { type BossInfoBox, openInfoBox } from './bossInfoBox'
import { BossMap } from './bossMap'

interface EventBosses {
  skin: string
  list: TrialBossList<any>
  box(boss: TrialBoss): BossInfoBox
  /** Put when the map stands. */
  ready: keyof BusEvents
}

/** Where the bosses of an event stand. A box about one of them asks for him alone, and the map rests meanwhile. */
export class EventBossMap extends BossMap<TrialBoss> {
  private info: BossInfoBox | undefined

  constructor(
    private readonly event: EventBosses,
    private readonly isAtOnce: boolean,
  ) {
    const { list } = event
    const bosses = () => list.getList()
    super(
      event.skin,
      bosses,
      (boss) => void this.showInfo(boss),
      () => list.req(bosses().map(({ id }) => id)),
    )
  }

  override isResting = () => !!this.info?.isEnter

  override onReady(): void {
    super.onReady()
    onCache(this.event.list.kind.block, this.refresh, this, this.disposeArr)
    if (this.isAtOnce) this.poll(true)
    put(this.event.ready)
  }

  private async showInfo(boss: TrialBoss): Promise<void> {
    const { list, box } = this.event
    this.info = await openInfoBox(list, () => box(boss))
    this.info?.exit(() => this.poll(true))
  }
}

/** Whoever comes from a fight sees the map at once, all others when it is known how its bosses are; `done` follows in any case. */
export function showBossMap(
  list: TrialBossList<any>,
  open: () => unknown,
  isAtOnce?: boolean,
  done?: () => void,
): void {
  if (isAtOnce) open()
  else void list.req().then(inSession((isKnown: boolean) => void (isKnown && open())))
  done?.()
}

const ARROWS_AFTER = 200

/** Fits a map into the screen that is wider than this; arrows lead to its sides once it stands. */
export function spreadMap(
  view: UIComponent & { commonBg: Scroller; btn_left: Button; btn_right: Button },
  map: BossMap<any>,
  ready: keyof BusEvents,
): void {
  const { commonBg, btn_left, btn_right } = view
  const showArrows = () =>
    view.disposeArr.push(bindScrollerArrows(commonBg, btn_left, btn_right, () => map.checkVisible(), 0))
  view.disposeArr.push(leafByArrows(commonBg, btn_left, btn_right))
  view.on(ready, () => void view.delayFun(showArrows, ARROWS_AFTER))
  const { left } = btn_left
  const { right } = btn_right
  // Low screens show more of it.
  keepFitted(view, () => {
    const width = getStageWidthIn(commonBg)
    const margin = (width - view.width) / 2
    commonBg.width = width
    btn_left.left = left - margin
    btn_right.right = right - margin
  })
  const { top, bottom } = getSafeArea()
  commonBg.verticalCenter = (top - bottom) / 2
}
