/*
 * Runs a climb of seven sign-in days with a cell for each and one button. The cached Sign.getInfo
 * block gives the number of the day and whether it is signed; a refresh turns that into a record
 * per table row, keeps today's in current and draws the rest from it. Button and cells both read
 * current to choose between a hint and the request. Signing does not change the view directly: it
 * is redrawn once the cache or an event reports it.
 */
import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { type Disposable, dispose } from '../../../../framework/runtime/disposable'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { ActivityManager } from '../../../core/activity/activityManager'
import { getActivityRoundDetail } from '../../../core/activity/activityTables'
import { getBlock } from '../../../core/net/getBlock'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { SpotStatEvent as spot } from '../../../core/report/statEvents'
import { spotStat } from '../../../core/report/statReport'
import { toChineseNumber } from '../../../core/view/wording'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { LivePage } from '../../../ui/views/livePage'
import { setGrey } from '../../../ui/widgets/greyed'
import { breathe } from '../../../ui/widgets/tweenEffects'
import { type SevenDay, type SevenDayItem, showDay } from './sevenDayItem'

const signs = () => getBlock('Sign.getInfo') ?? { in: 0, days: 0 }
/**
 * The count includes today once it is signed. With days 3 and in 0 the fourth day is waiting,
 * which gives 4; after signing, days 4 and in 1 give 4 again, so the number holds still for the
 * rest of the day.
 */
const today = (): number => signs().days + (signs().in ? 0 : 1)

/** The first seven days, a climb with a gift on each landing. */
export class SevenDaySignView extends LivePage {
  declare lbl_day: Label
  declare lbl_des_1: Label
  declare lbl_des_2: Label
  declare lbl_des_3: Label
  declare btn_qiandao: Button
  private current: SevenDay | undefined
  private breath: Disposable[] = []

  constructor() {
    super()
    this.skinName = 'GrpQiriSkin'
  }

  override onReady(): void {
    const sign = singly(() => this.sign())
    this.tap(this.btn_qiandao, () => {
      // There is no current day when the number runs past the table, such as day 8 of seven rows.
      if (!this.current) tooltipTR('main@signTooltip1')
      else if (this.current.hasGet) tooltipTR('main@signTooltip2')
      else sign()
    })
    for (const [at, item] of this.items.entries())
      this.tap(item, () => {
        const { day = 0, canGet } = this.current ?? {}
        if (at + 1 > day) tooltipTR('main@signEarly')
        else if (at + 1 === day && canGet) sign()
        else tooltipTR('main@awded')
      })
    cache.onChange('Sign.getInfo', this.refreshLater, this, this.disposeArr)
    this.on('sign_in_change', this.refreshLater, this)
    ActivityManager.onActivityModify('sevenDayLogin', null, this.refreshLater, this, this.disposeArr)
    this.refresh()
  }

  override onExit(): void {
    this.breath = dispose(this.breath)
  }

  private get items(): SevenDayItem[] {
    // The order is that of the days, so a cell's index plus one is its day; the tap handlers and
    // the refresh rely on it.
    return [1, 2, 3, 4, 5, 6, 7].map((day) => this[`item_day_${day}` as keyof this] as SevenDayItem)
  }

  protected refresh(): void {
    const now = today()
    const isSigned = signs().in === 1
    this.currentState = now === 1 ? 'day2' : 'day7'
    this.lbl_day.text = tr('main@signday', { num: toChineseNumber(now) })
    const rows: Pick<SevenDay, 'awards' | 'desc'>[] = getActivityRoundDetail('sevenDayLogin')
    const days = rows.map(({ awards, desc }, at) => {
      const day = at + 1
      const isCur = day === now
      return {
        day,
        awards,
        desc,
        isCur,
        canGet: isCur && !isSigned,
        hasGet: day < now || (isCur && isSigned),
      }
    })
    // A cell without a row in the table is left as it was.
    for (const [at, item] of this.items.entries()) if (days[at]) showDay(item, days[at]!)
    this.current = days.find(({ isCur }) => isCur)
    const words = this.current?.desc && tr(this.current.desc).split('|')
    // A text with fewer than three parts empties the labels left over. Without any text all three
    // keep what they had.
    if (words) [this.lbl_des_1.text = '', this.lbl_des_2.text = '', this.lbl_des_3.text = ''] = words
    this.invite(!!this.current?.canGet)
  }

  private invite(canSign: boolean): void {
    setGrey(this.btn_qiandao, canSign)
    // The comparison with 0 binds first, so this asks whether the button already breathes exactly
    // when it should. If so, a redraw leaves the running tween alone and does not stack another.
    if (canSign === this.breath.length > 0) return
    this.breath = dispose(this.breath)
    if (canSign) this.breath.push(breathe(this.btn_qiandao, 1000, 0.95))
  }

  private async sign(): Promise<void> {
    // Days after the second have no entry here and are signed without a report.
    const report = { 1: spot.signDay1, 2: spot.signDay2 }[today()]
    if (report) spotStat({ type: report, name: `Sign_in_${today()}` })
    const reply = await paidRequest('s.c')
    if (isReply(reply)) CommonRewardPanel.show2(reply.awds)
  }
}
