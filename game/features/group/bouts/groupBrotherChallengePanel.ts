/*
 * Runs the page of a sect's first disciple, where players see his card, like him, look him up and
 * challenge him, while he says a line now and then. `refresh` draws the card on opening, on
 * `group_bro_change` and after a like, and drops answers that a later refresh has overtaken. A
 * challenge goes through `fightAway`, which gets the bout from the server and passes the reply to
 * `showEnd`. Closing the result there closes the replay, makes him comment on the outcome and
 * leads back to the sect.
 */
import type { BitmapLabel } from '../../../../engine/text/bitmapLabel'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { setInterval } from '../../../../framework/runtime/timers'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { fightAway } from '../../../battle/replay/fightAway'
import type { FightReply } from '../../../battle/replay/fightReplayDelegate'
import { openFightResult } from '../../../battle/results/openFightResult'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly, socketRequest } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { getFriendInfo } from '../../../core/player/playerCards'
import { isNpcId, isSelf } from '../../../core/player/players'
import { getPositionTitle } from '../../../core/player/sectPosition'
import { getUserField } from '../../../core/player/userField'
import { type BrotherCard, getGroupBrotherInfo } from '../../../core/scenes/sects'
import { inSession } from '../../../core/session/onSessionEnd'
import { randomItem } from '../../../core/util/lists'
import { isThrottled } from '../../../core/view/delays'
import { setForeignText } from '../../../core/view/richText'
import { RankDataCache } from '../../../models/rankDataCache'
import { FightType } from '../../../shared/fight'
import { FunKey } from '../../../shared/funKey'
import { type Attributes, powerOf } from '../../../shared/power'
import { sectLevels } from '../../../shared/world/sects'
import { withLoading } from '../../../ui/loading/withLoading'
import type { CommonRoleComp } from '../../../ui/people/commonRoleComp'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setEnabled } from '../../../ui/widgets/greyed'
import { jumpTo } from '../../../world/router/jumpTo'
import { GroupBrotherResultBox } from './groupBrotherResultBox'

interface Bout extends FightReply {
  isWin: boolean
  rank?: number
  /** Seconds. */
  timeConsume: number
}

/** What players who hold the title bring along: they are shown and looked at by their card. */
type Card = BrotherCard & Attributes & { sex?: number }

/** Among the positions of a sect. */
const FIRST_DISCIPLE = 4

/** Seconds between two of his lines. */
const ChatMaxTime = 5
const idleLines = ['group@brotherChat1', 'group@brotherChat2', 'group@brotherChat3']

/** The first disciple of the own sect, whom everybody may like, look at and challenge. */
export class GroupBrotherChallengePanel extends UIComponent {
  declare img_bg: Image
  declare img_menpai: Image
  declare role: CommonRoleComp
  declare lbl_title: BitmapLabel
  declare lbl_name: Label
  declare lbl_zhanli: Label
  declare lbl_dianzan: Label
  declare btn_rank: Button
  declare btn_look: Button
  declare btn_dianzan: Button
  declare btn_fight: Button
  declare btn_rewardPreview: Button
  /**
   * Seconds until the next idle line, counted down by `chat` and set anew by `say`.
   */
  private chatTime = 0
  /** Rises with every refresh: what was asked for a former holder comes too late. */
  private asked = 0

  static async show(): Promise<GroupBrotherChallengePanel | undefined> {
    const sect = getUserField('group')
    // A player without a sect, or one for whom the feature is not open, gets no page, and the
    // caller gets undefined.
    if (!FunUnlockManager.i.isOpen(FunKey.dsxFight, true) || !sect) return undefined
    // Waits for the card with the force flag set, so a failure here means that the page does not
    // open at all. The first refresh in `onReady` then asks without the flag.
    await withLoading(getGroupBrotherInfo(sect, true)!)
    return UIOpen.openBox(new GroupBrotherChallengePanel(sect))
  }

  constructor(private readonly sect: number) {
    super()
    this.skinName = 'MenpaidashixiongManiSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    this.img_bg.source = `bg_mission_${sectLevels(this.sect)[1]}_1_jpg`
    this.img_menpai.source = `icon_menpai_fight_${this.sect}_png`
    this.tap(this.btn_rank, () => OpenModule.openRank(null, 'groupPro', 'groupPro', { group: this.sect }))
    this.tap(this.btn_look, () => this.look().catch(console.warn))
    this.tap(this.btn_dianzan, this.like, this)
    // The throttle stands before `challenge`: a tap within 1000 ms of the last one yields true and
    // the right side is not run.
    this.tap(this.btn_fight, () => isThrottled(1000, 'brotherFight') || this.challenge())
    this.tap(
      this.btn_rewardPreview,
      () => isThrottled(1000, 'brotherReward') || OpenModule.openRewardPreview('group_bro'),
    )
    // The arrow keeps whatever the event carries from landing in the `force` parameter.
    this.on('group_bro_change', () => this.refresh())
    setInterval(this.chat, this, 1000, this.disposeArr)
    // The interval first fires after a second, so the first turn is taken by hand.
    this.chat()
    void this.refresh()
  }

  /**
   * Liking and looking ask for the card at the moment of the tap instead of keeping the one last
   * drawn, since the title may have passed to somebody else.
   */
  private card = (force = false) => getGroupBrotherInfo(this.sect, force) as Promise<Card>

  /** Why there is no card the player has been told. */
  private readonly refresh = (force = false): Promise<void> => this.showHolder(force).catch(console.warn)

  private async showHolder(force: boolean): Promise<void> {
    const turn = ++this.asked
    const card = await this.card(force)
    // The card of one of the game's people is not used for his power, which is asked for
    // separately. For a player it is computed from the attributes on the card.
    const power = isNpcId(card.uId) ? (await getFriendInfo(card.uId)).f?.i?.fp : powerOf(card)
    // Two waits lie behind this line, so the panel may have closed or been refreshed again. If
    // turn 1 is still waiting when another refresh raises `asked` to 2, the first one draws
    // nothing, however late it arrives.
    if (!this.isEnter || turn !== this.asked) return
    this.lbl_zhanli.text = String(power ?? 0)
    // A card without a sex, or with 0, gets the title for 1.
    this.lbl_title.text = getPositionTitle(this.sect, card.sex || 1, FIRST_DISCIPLE)
    setForeignText(this.lbl_name, card.name)
    this.lbl_dianzan.text = String(card.like ?? 0)
    setEnabled(this.btn_dianzan, !card.isLiked)
    // Nobody fights himself.
    setEnabled(this.btn_fight, !isSelf(card))
    this.role.clearRoleData()
    this.role.setRoleData(card)
  }

  // What he says

  private chat(): void {
    // From 5 the ticks give 4, 3, 2, 1 and 0, so the next line is due after five seconds. The very
    // first call goes from 0 to -1 and picks a line at once.
    if (--this.chatTime <= 0) this.say(randomItem(idleLines))
  }

  private say(line: string): void {
    // Set for the remarks after a bout as well, so that an idle line does not cut them short.
    this.chatTime = ChatMaxTime
    if (this.isEnter) this.role.talkMotion(tr(line), false)
  }

  // What players do with him

  /** The page shows more of him than the card knows. */
  private async look(): Promise<void> {
    await OpenModule.openMyInfo((await this.card()).uId)
  }

  /**
   * `singly` keeps a second tap from sending another request while the first is under way.
   */
  private readonly like = singly(async () => {
    const { uId: tId } = await this.card()
    const reply = await paidRequest('gp.n', { tId })
    // Without a proper reply there are no awards and no refresh, and the button stays as it was
    // for another try.
    if (!isReply(reply)) return
    CommonRewardPanel.show(reply.awards)
    // The new count and the `isLiked` mark come with the card, so it is asked for with force.
    // Drawing it also greys the button.
    await this.refresh(true)
  })

  private readonly challenge = singly(() =>
    fightAway(
      async () => {
        const reply = await socketRequest('gp.m')
        // A refusal brings no bout and so no result whose closing could lead back; the way back is
        // taken here. The reply is passed on in either case.
        if (!isReply(reply)) this.goBack()
        return reply
      },
      FightType.broFight,
      (reply, close) => this.showEnd(reply, close),
    ),
  )

  private showEnd({ fightResult, isWin, rank, timeConsume }: Bout, close: () => void): void {
    // Calling `end` with a line only builds the handler that runs when the result is closed. It
    // closes the replay first, then speaks, and jumps last.
    const end = (line: string) => () => {
      close()
      this.say(line)
      this.goBack()
    }
    // The bout itself decides which result is shown. The `isWin` beside it in the reply is merely
    // handed on to the box.
    if (!fightResult.isWin) {
      openFightResult({ fightResult, awds: [] }, end('group@fightBroFail'))
      return
    }
    // A win can change the ranking, so the cached list is dropped under the same name and group
    // that the rank button opens.
    RankDataCache.clearCache('groupPro', { group: this.sect })
    GroupBrotherResultBox.show(isWin, rank, timeConsume).exit(inSession(end('group@fightBroWin')))
  }

  private goBack(): void {
    void jumpTo(`group_in_${this.sect}`)
  }
}
