/*
 * Shows the result of a finished visit in a box: a won or lost state with its sound and movie, the
 * player's head, and four lines of figures. Everything comes from the one FightOver handed to
 * show, which opens the box and has its closing lead back to the opening view of the visit. The
 * figures are filled in once, in onReady, and don't follow later changes.
 */
import type { Image } from '../../../../engine/ui/image'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { Fighter, FightOver } from '../../../battle/fighter'
import type { VCFightHead } from '../../../battle/heads/palace'
import { playSound } from '../../../core/audio/sounds'
import { OpenModule } from '../../../core/openers/openModule'
import { getUserField } from '../../../core/player/userField'
import { inSession } from '../../../core/session/onSessionEnd'
import { serverNow } from '../../../core/time/serverClock'
import { lotteryTime } from '../../../core/time/timeTexts'
import { VISIT_TIME } from '../../../shared/events/palace'
import { FightHeadType } from '../../../shared/fight'
import { playMovie } from '../../../ui/widgets/playMovie'

const DELAY_MS = 150

/** What a visit has come to. */
export class VisitCapitalSettleBox extends UIComponent {
  declare cop_head_lose: VCFightHead
  declare img_win: Image
  /** Time, stages, jewels, experience. */
  declare lbl_jiesuan_1: Label
  declare lbl_jiesuan_2: Label
  declare lbl_jiesuan_3: Label
  declare lbl_jiesuan_4: Label

  static show(result: FightOver): void {
    const box = UI.openBox(new VisitCapitalSettleBox(result))
    box.exit(inSession(() => void OpenModule.openVisitCapital('begin')))
  }

  constructor(private readonly result: FightOver) {
    super()
    this.skinName = 'PanelVisitCapitalJiesuanSkin'
  }

  override onReady(): void {
    // Fields the push leaves out count as zero or empty, so the labels below never read undefined.
    const { awds = [], isWin, expire = 0, stages = 0, gemNums = 0, exp = 0, ownerPlayer } = this.result
    // Any award makes it a win here, even when isWin is not set.
    const hasWon = isWin || awds.length > 0
    const outcome = hasWon ? 'win' : 'lose'
    this.currentState = `state_${outcome}`
    playSound(`normal_${outcome}_mp3`)
    const { img_win } = this
    // Place and parent of the image are read only when the delay has passed, not when the box is
    // made ready.
    void this.delayFun(() => {
      const { x, y, parent } = img_win
      playMovie({
        movie: `fight_${outcome}_1_ske_json`,
        parent: parent!,
        x,
        y,
        scale: 0.8,
        pool: false,
        atLast: true,
        context: this,
      })
    }, DELAY_MS)
    this.cop_head_lose.isMe = true
    this.cop_head_lose.setUserInfo(ownerPlayer ?? ownFighter())
    // The visit began VISIT_TIME before it expires, so the difference is the time spent: with an
    // expiry of S + VISIT_TIME and a clock at S + 90, it is 90. A lost visit gets 0 and so falls
    // to the failure text.
    const time = hasWon ? serverNow() - (expire - VISIT_TIME) : 0
    this.lbl_jiesuan_1.text = time > 0 ? lotteryTime(time) : 'visitCapital@customsFail'
    this.lbl_jiesuan_2.text = `${stages}/5`
    this.lbl_jiesuan_3.text = `${gemNums}/1`
    this.lbl_jiesuan_4.text = String(exp)
  }

  override onExit(): void {
    const { cop_head_lose: head } = this
    head.parent?.removeChild(head)
    super.onExit()
  }
}

/**
 * Stands in when the push names no ownerPlayer. The head wants a Fighter, so the user's fields are
 * copied into one, and hp and maxHp are both 1 to make it a living one at full health.
 */
const ownFighter = (): Fighter => {
  const { uId, uNa: name, skin, cShow, lv, sex, group, pos, equipMaster, fashion } = getUserField()
  return {
    id: uId,
    uId,
    type: FightHeadType.Player,
    name,
    skin,
    cShow,
    lv,
    sex,
    group,
    pos,
    equipMaster,
    fashion,
    hp: 1,
    maxHp: 1,
  }
}
