/*
 * Shows the rewards of idle training together with the time it took and the income rates. `show`
 * passes all three through `openBox` to `onReady`, which fills the panel's own labels and list and
 * leaves the reward cells to the base class. This panel changes only their order and their timing.
 */
import { tr } from '../../../framework/data/locale'
import { time } from '../../../framework/runtime/time'
import { UI } from '../../../framework/ui/ui'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { OpenModule } from '../../core/openers/openModule'
import { WelfareType } from '../../core/openers/viewTypes'
import type { RewardEntry } from '../../core/types/records'
import { callLaterTwice } from '../../core/view/delays'
import { setHtmlText } from '../../core/view/richText'
import type { TrainIncome } from '../../shared/growth/trainIncome'
import type { PropItemData } from '../items/propItemData'
import { IncomeRateBgItem } from '../views/incomeRate'
import { setListData } from '../widgets/listData'
import { RewardDisplay } from './rewardDisplay'
import type { RevealTimes } from './rewardReveal'

/** What the player's training brought while he was away, for how long, and what a minute of it is worth. */
export class IdleRewardPanel extends RewardDisplay {
  static show(
    rewards: readonly RewardEntry[] | null | undefined,
    seconds: number,
    income: readonly TrainIncome[],
  ): IdleRewardPanel | undefined {
    return rewards?.length ? UI.openBox(new IdleRewardPanel(), rewards, seconds, income) : undefined
  }

  declare list_all: List
  declare lbl_time: Label
  declare lbl_content: Label
  declare btn_goto: Button
  protected readonly fullHeight = 667
  /**
   * Cells that were changed or put to use come after all the others, whatever order the rewards
   * had.
   */
  protected readonly isChangedLast = true

  constructor() {
    super()
    this.skinName = 'PanelGuajiSkin'
  }

  override onReady(
    rewards: readonly RewardEntry[] = [],
    seconds = 0,
    income: readonly TrainIncome[] = [],
  ): void {
    // Also covers a call without arguments, where the default is an empty list.
    if (!rewards.length) {
      UI.remove(this)
      return
    }
    this.list_all.itemRenderer = IncomeRateBgItem
    callLaterTwice(() => setListData(this.list_all, income))
    this.lbl_time.text = time.leftCountdown(seconds, 'hh:mm:ss')
    setHtmlText(this.lbl_content, tr('main@guajishuoming2'))
    this.tap(this.btn_goto, () => void OpenModule.openWelfare(WelfareType.guaji))
    this.showRewards(rewards)
  }

  /**
   * Treasures get no longer turn here, unlike in `oneByOne`. Five cells start at 0, 100, 200, 300
   * and 400, and `all` is 400, the start of the last one; the reveal adds its own pause after
   * that.
   */
  protected override timesOf(cells: readonly PropItemData[]): RevealTimes {
    return { starts: cells.map((_, at) => 100 * at), all: 100 * (cells.length - 1) }
  }
}
