/*
 * Shows the days of the sign round as a list and handles a tap on one of them. A refresh builds
 * the rows from the player's signIn record, the server clock and the round's table, and a cell
 * sends its row back over the bus. Today's row is signed with one request, while a missed one
 * leads to a question about the price and then to another request. The replies only show rewards;
 * the list is redrawn when the cache or an event reports a change.
 */
import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { type ConfirmDialog, getConfirm } from '../../../../framework/ui/confirm'
import { UI } from '../../../../framework/ui/ui'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getActivityRoundDetail } from '../../../core/activity/activityTables'
import { getItemRow } from '../../../core/items/itemTables'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { checkDayChange } from '../../../core/player/dayChange'
import { getUserField } from '../../../core/player/userField'
import { serverNow } from '../../../core/time/serverClock'
import type { RewardEntry } from '../../../core/types/records'
import { paramNumber } from '../../../core/util/param'
import { colorHtml, getQualityColor } from '../../../core/view/format'
import { isSigned, signDay } from '../../../shared/signs'
import type { CommonRoleComp } from '../../../ui/people/commonRoleComp'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { ask } from '../../../ui/views/confirms'
import { LivePage } from '../../../ui/views/livePage'
import { setListData } from '../../../ui/widgets/listData'
import { LeiJiSignItem, type SignDay } from './leiJiSignItem'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** A day of the round was tapped. */
    daily_sign_click: true
  }
}

const HOST = 9

/** Every day of a month has its gift; a missed one can be bought back. */
export class LeiJiSignView extends LivePage {
  declare cop_full_9: CommonRoleComp
  declare list_sign_1: List
  private question: ConfirmDialog | null = null

  constructor() {
    super()
    this.skinName = 'GrpLeijiSkin'
  }

  override onReady(): void {
    this.list_sign_1.itemRenderer = LeiJiSignItem
    const sign = singly((day: SignDay) => this.sign(day))
    // What arrives is the row itself, with its flags as they were when the list was last built.
    this.on('daily_sign_click', (day) => sign(day as SignDay))
    this.on('sign_in_change', this.refreshLater, this)
    this.on('next_day_change', this.refreshLater, this)
    cache.onChange('Sign.getInfo', this.refreshLater, this, this.disposeArr)
    this.cop_full_9.setRoleData({ icon: HOST })
    this.refresh()
  }

  override onExit(): void {
    this.withdraw()
  }

  protected refresh(): void {
    this.withdraw()
    const { data = '', initTime } = getUserField('signIn') ?? {}
    // Days count from 1, and a player without a start time stands at day 1, so nothing counts as
    // missed for him.
    const today = initTime ? signDay(serverNow(), initTime) : 1
    const rows: Pick<SignDay, 'awards' | 'special'>[] = getActivityRoundDetail('sign')
    const days = rows.map(({ awards, special }, at): SignDay => {
      const day = at + 1
      const hasGet = isSigned(data, day)
      const isCur = day === today
      // With today at 3 and only day 1 signed, day 2 can be bought back, day 3 can be signed and
      // day 4 has neither flag.
      const isOpen = { canGet: isCur && !hasGet, canExtGet: day < today && !hasGet }
      return { day, awards, special, isCur, hasGet, ...isOpen }
    })
    setListData(this.list_sign_1, days, { donotReset: true })
  }

  /** What it asked about may be another day by now. */
  private withdraw(): void {
    if (this.question) UI.remove(this.question)
    this.question = null
  }

  private async sign({ day, canGet, canExtGet, awards }: SignDay): Promise<void> {
    // This comes before the flags are used, because they were worked out for the day that was
    // drawn.
    if (checkDayChange()) return
    if (canExtGet) {
      this.askToBuy(day, awards)
      return
    }
    // For a row that cannot be signed, reply is simply false and no request goes out.
    const reply = canGet && (await paidRequest('s.a'))
    if (isReply(reply)) CommonRewardPanel.show2(reply.awds)
  }

  /** It may be withdrawn without an answer, so nothing waits for one. */
  private askToBuy(day: number, awards: RewardEntry[]): void {
    const cost = paramNumber('complementSign')
    const reward = awards.map(({ propId, num }) => {
      const { name = '', quality = 0 } = getItemRow(propId) ?? {}
      return `${colorHtml(tr(name), getQualityColor(quality))}x${num}`
    })
    // The field holds one dialog, so an earlier one has to go first or it would be out of
    // withdraw's reach.
    this.withdraw()
    const question = getConfirm(tr('welfare@extSignConfirm', { cost, reward: reward.join(',') }))
    this.question = question
    void ask(question).then(async (answer) => {
      // The cost was read before the question was put, so the amount checked here is the one the
      // player agreed to.
      if (answer !== 'yes' || !PropModel.hasEnoughGc(cost, true)) return
      const reply = await paidRequest('s.b', { day })
      if (isReply(reply)) CommonRewardPanel.show2(reply.awds)
    })
  }
}
