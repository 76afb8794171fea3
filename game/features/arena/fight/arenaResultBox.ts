/*
 * Shows what a duel has changed for both players: score, rank, the first award and, if there is
 * one, the news about it. The caller passes in the place before the duel, the outcome and the
 * rival, while the player's new place is read from the arena info when the box opens. `changeText`
 * and `point` turn each change into a signed text and an arrow. The news is looked up separately
 * and appears later.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { playSound } from '../../../core/audio/sounds'
import { getUserField } from '../../../core/player/userField'
import { setForeignText, setHtmlText } from '../../../core/view/richText'
import type { FightRole } from '../../../shared/fight'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import { playMovie } from '../../../ui/widgets/playMovie'
import { findOwnAreaLog, newsText } from '../news/arenaLogs'
import { getArenaInfo } from '../state'
import type { DuelOver } from './arenaDelegate'

/**
 * Rank 0 stands for a player who was on no list, and the box then shows no climb.
 */
export interface DuelStart {
  rank: number
  score: number
  /** Server seconds. */
  time: number
}

/** With its sign; who has won loses nothing by standing still, and who has lost wins nothing. */
export function changeText(change: number, hasWon: boolean): string {
  if (change > 0) return `+${change}`
  // A negative number brings its own sign, so -3 becomes `-3`. Only 0 needs the outcome: `+0` for
  // the winner, `-0` for the loser.
  return change ? String(change) : hasWon ? '+0' : '-0'
}

/** How a duel has moved both on the ladder. */
export class ArenaResultBox extends UIComponent {
  declare rect1: Image
  declare rect2: Image
  declare grp_resultEffectContainer: Group
  declare item: PropItemComp
  declare lbl_tip: Label
  declare lbl_myName: Label
  declare lbl_score: Label
  declare lbl_rank: Label
  declare lbl_score_change: Label
  declare lbl_rank_change: Label
  declare img_arrow_1: Image
  declare img_arrow_2: Image
  declare lbl_enemyName: Label
  declare lbl_score0: Label
  declare lbl_rank0: Label
  declare lbl_score_change2: Label
  declare lbl_rank_change2: Label
  declare img_arrow_3: Image
  declare img_arrow_4: Image

  constructor() {
    super()
    // `ArenaFightPanel.leaveBattle` removes the box by this name, so the two must stay the same.
    this.name = 'FightResult'
    this.skinName = 'HuashanJiesuanSkin'
  }

  override onReady(start: DuelStart, { addScore = 0, awards, tInfo }: DuelOver, rival: FightRole): void {
    for (const area of [this.rect1, this.rect2]) this.tap(area, () => UI.remove(this))
    // The score alone decides: an outcome with 0 or without `addScore` is shown as a defeat.
    const hasWon = addScore > 0
    this.currentState = hasWon ? 'win' : 'lose'
    playSound(hasWon ? 'normal_win_mp3' : 'normal_lose_mp3')
    void this.delayFun(() => this.playOutcome(hasWon), 150)
    this.lbl_tip.visible = false
    // Not awaited, so the box fills at once and the tip stays hidden until news is found.
    void this.showNews(start.time)
    this.item.visible = !!awards?.length
    // Only the first award has a place here; further ones are not shown.
    if (awards?.length) this.item.setProp({ propId: awards[0]!.propId, num: awards[0]!.num })

    // A smaller rank is better, so the climb is the old rank minus the new: from 9 to 7 gives 2,
    // shown as `+2` with the arrow up.
    const { rank = 0, score = 0 } = getArenaInfo() ?? {}
    // Who was on no list has not climbed.
    const climb = start.rank && rank ? start.rank - rank : 0
    this.lbl_myName.text = getUserField('uNa')
    this.lbl_score.text = String(score)
    this.lbl_rank.text = String(rank)
    this.lbl_score_change.text = changeText(addScore, hasWon)
    this.lbl_rank_change.text = changeText(climb, hasWon)
    point(this.img_arrow_1, addScore)
    point(this.img_arrow_2, climb)

    setForeignText(this.lbl_enemyName, rival.name)
    // The rival's side is optional. Without `tInfo` the four texts stay empty, and the changes of
    // 0 hide both arrows.
    const { sChange = 0, rChange = 0 } = tInfo ?? {}
    this.lbl_score0.text = String(tInfo?.score ?? '')
    this.lbl_rank0.text = String(tInfo?.rank ?? '')
    // The outcome is turned round for the rival: when the player has won, a rival's change of 0
    // reads `-0`.
    this.lbl_score_change2.text = tInfo ? changeText(sChange, !hasWon) : ''
    this.lbl_rank_change2.text = tInfo ? changeText(rChange, !hasWon) : ''
    point(this.img_arrow_3, sChange)
    point(this.img_arrow_4, rChange)
  }

  /** A quick victory is news to everybody. */
  private async showNews(since: number): Promise<void> {
    const news = await findOwnAreaLog(since)
    // The box may have been closed during the search, and then its label must be left alone.
    if (!news || !this.isEnter) return
    this.lbl_tip.visible = true
    setHtmlText(this.lbl_tip, newsText(news))
  }

  private playOutcome(hasWon: boolean): void {
    const movie = `fight_${hasWon ? 'win' : 'lose'}_1_ske_json`
    const parent = this.grp_resultEffectContainer
    playMovie({ movie, parent, scale: 0.8, atLast: true, pool: false, context: this })
  }
}

function point(arrow: Image, change: number): void {
  // No change shows no arrow. A gain flips the picture upwards, and the scale is set back to 1 for
  // a loss, so that an earlier flip does not remain.
  arrow.visible = change !== 0
  // The picture points down.
  arrow.scaleY = change > 0 ? -1 : 1
}
