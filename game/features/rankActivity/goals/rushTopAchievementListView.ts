/*
 * Lists a competition's goals and offers, and carries out what their buttons do. The view sorts
 * the model's rows by goalOrder; each item draws its row from goalFace and asks goalFace again
 * when tapped. Buying, claiming and watching end in 'rushTopAnime', on which the view sorts and
 * draws everything anew. The activity sent with requests comes from the shared RushTopAchieveData,
 * not from the model given to show(), so both must mean the same competition.
 */
import { removeTweens, tween } from '../../../../engine/time/tween'
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { singleton } from '../../../../framework/runtime/singleton'
import { setTimeout } from '../../../../framework/runtime/timers'
import { Component } from '../../../../framework/ui/component'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import type { List } from '../../../../framework/ui/widgets/lists'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { inSession } from '../../../core/session/onSessionEnd'
import { JinLanModel } from '../../../models/guild/jinLanModel'
import { RushTopAchieveData } from '../../../models/rushTop/rushTopAchieveData'
import type { RushTopModel } from '../../../models/rushTop/rushTopModel'
import { RushTopTaskType as Kind, type TaggedRow } from '../../../shared/goals'
import { PropId } from '../../../shared/propIds'
import { RushTopRankView } from '../../../ui/rankBar/rushTopRankView'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { AdvertOffer } from '../../../ui/shop/adverts'
import { GoalItem } from '../../../ui/tasks/goalItem'
import { confirmWithCost } from '../../../ui/views/confirms'
import { setEnabled } from '../../../ui/widgets/greyed'
import { setListData } from '../../../ui/widgets/listData'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'
import { adSpotsOf } from '../packs/adSpots'
import { type GoalAct, type GoalFace, goalFace, goalOrder } from './goalFace'

/**
 * Both the tween and the timer in take() use this time, so the list is refilled just as the row
 * has shrunk.
 */
const SHRINK = 300
const MOST_AWARDS = 3

const activity = () => singleton(RushTopAchieveData).rushTopType ?? ''
/**
 * One offer serves the whole module. It gets a function, so the spots are looked up for the
 * activity current at that time.
 */
const adverts = new AdvertOffer(() => adSpotsOf(activity()))

/** The goals of a competition, and what it sells beside them. */
export class RushTopAchievementListView extends Component {
  declare list_achevent: List
  private model: RushTopModel | null = null

  constructor() {
    super()
    this.skinName = 'ListCrossRushtopAchievementSkin'
  }

  override onReady(): void {
    this.left = this.right = this.top = this.bottom = 0
    this.list_achevent.itemRenderer = RushTopAchievementItem
    this.on('rushTopAnime', this.fill, this)
  }

  show(model: RushTopModel): void {
    this.model = model
    this.fill()
    if (model.adList.length) adverts.tell()
  }

  /**
   * Without a model the list is empty. toSorted leaves the model's own array in its order.
   */
  private fill(): void {
    const rows = this.model?.awdsAchieve ?? []
    setListData(
      this.list_achevent,
      rows.toSorted((a, b) => goalOrder(a) - goalOrder(b)),
    )
  }
}

class RushTopAchievementItem extends GoalItem {
  override onDataUpdate(row: TaggedRow | null): void {
    if (!row) return
    // The one before it may have been shrinking here.
    removeTweens(this)
    // Removing the tween stops the shrinking but does not undo it; without this the row could stay
    // narrow or unseen.
    this.scaleX = 1
    const isOffer = row.taskType === Kind.limitBuy
    this.progreess_achievement.visible = !isOffer
    this.lbl_num.visible = isOffer
    // The copy shortens the awards for display only; the row in the model keeps them all.
    this.showGoal({ ...row, awards: row.awards?.slice(0, MOST_AWARDS) })
    this.showButton(goalFace(row))
  }

  private showButton({ label, act, hasDot, isDone, count, target, left }: GoalFace): void {
    const { btn_get: button } = this
    // A face without an action, such as a claimed goal or a sold out offer, disables the button.
    setEnabled(button, !!act)
    button.label = label
    button.tip.visible = hasDot
    button.g_view.visible = act === 'watch'
    this.lbl_num.text = tr('main@giftLimit', { num: left })
    this.showProgress(count, target, isDone)
  }

  /**
   * The face is worked out afresh from the current row, since progress may have changed since the
   * button was drawn.
   */
  protected async act(): Promise<void> {
    const row = this.data as TaggedRow | null
    const act = row && goalFace(row).act
    if (!act) return
    // Both actions concern the guild's shared progress, so a player without a guild gets a notice
    // instead.
    if ((act === 'watch' || act === 'look') && !getUserField('guildId')) {
      tooltipTR('main@needGuild')
      return
    }
    const acts: Record<GoalAct, (row: TaggedRow) => Promise<unknown>> = {
      buy: (row) => this.buy(row),
      claim: (row) => this.claim(row),
      watch,
      look: () => RushTopRankView.show(activity(), 0, 'coin'),
    }
    await acts[act](row)
  }

  private async buy({ id, itemId = 0, cost = 0 }: TaggedRow): Promise<void> {
    const question = tr('activity@rushTopTip', { name: PropModel.getName(itemId) })
    if ((await confirmWithCost(question, PropId.gc, cost)) !== 'yes') return
    // The balance is checked only after the player has agreed, so it is the one that holds when
    // the request goes out.
    if (!PropModel.hasEnoughGc(cost, true)) return
    await this.take('ac.by', { type: activity(), id, num: 1 })
  }

  private async claim({ id, taskType }: TaggedRow): Promise<void> {
    // goalFace offers 'claim' on a reached advert goal to everybody and only withholds the dot
    // from those who are not managers. Their tap ends here.
    if (taskType === Kind.limitadvertising && !singleton(JinLanModel).isManager()) {
      tooltipTR('main@noPower')
      return
    }
    await this.take('ac.ll', { type: activity(), id, achieveType: taskType })
  }

  /** It goes away, and comes back where it belongs from then on. */
  private async take(route: 'ac.by' | 'ac.ll', params: object): Promise<void> {
    const reply = await paidRequest(route, { ...params })
    // Without a proper reply the row stays where it is and no rewards are shown.
    if (!isReply(reply)) return
    CommonRewardPanel.show(reply.awards)
    if (this.isEnter) tween(this).to({ scaleX: 0 }, SHRINK)
    // Also where the row shows another goal by then, and has stopped shrinking.
    setTimeout(
      inSession(() => put('rushTopAnime')),
      null,
      SHRINK,
    )
  }
}

/**
 * Needs no row, as the request names only the activity. An advert that was not completed sends
 * nothing, and the list is refilled at once because no row shrinks.
 */
async function watch(): Promise<void> {
  if (!(await adverts.watch())) return
  if (!isReply(await paidRequest('ac.ads', { type: activity() }))) return
  tellSuccess(tr('main@watchDone'))
  put('rushTopAnime')
}
