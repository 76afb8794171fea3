/*
 * Shows the result of a won bout against the first disciple, with the time it took and the place
 * reached. The arguments of `show` travel through `UIOpen.openBox` to `onReady`, which fills the
 * labels and plays the movie.
 */
import type { Group } from '../../../../engine/ui/group'
import { tr } from '../../../../framework/data/locale'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { ResultBox } from '../../../battle/results/resultBox'
import { timeSecFormat } from '../../../core/time/timeTexts'
import { setShownInLayout } from '../../../core/view/layout'
import { UIOpen } from '../../../ui/views/uiOpen'

/** How quickly the first disciple was beaten, and which place that is. */
export class GroupBrotherResultBox extends ResultBox {
  declare grp_resultEffectContainer: Group
  declare lbl_rank: Label
  declare lbl_time: Label

  static show(isWin: boolean, rank: number | undefined, seconds: number): GroupBrotherResultBox {
    return UIOpen.openBox(new GroupBrotherResultBox(), isWin, rank, seconds)
  }

  constructor() {
    super('MenpaidashixiongResultSkin')
  }

  /**
   * The first argument is not used: the challenge page opens this box only after a won fight, so
   * the winning movie always fits.
   */
  override onReady(_isWin: boolean, rank: number | undefined, seconds: number): void {
    super.onReady()
    // A rank of 0 counts as none, just like a missing one, and the label then takes no room.
    setShownInLayout(this.lbl_rank, !!rank)
    if (rank) this.lbl_rank.text = tr('group@MyRank', { n: rank })
    this.lbl_time.text = tr('group@ChallengeTime', { s: timeSecFormat(seconds, 4) })
    this.playOutcome('fight_win_1_ske_json', this.grp_resultEffectContainer, 0, 130)
  }
}
