import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { PropModel } from '../../../core/items/propModel'
import { parsePrizes } from '../../../core/items/rewards'
import { paidRequest } from '../../../core/net/payments'
import { checkDayChange, isReply } from '../../../core/net/requests'
import { screens } from '../../../core/session/screens'
import { setSessionValue } from '../../../core/session/sessionValues'
import { Countdown } from '../../../core/time/countdown'
import type { RewardEntry } from '../../../core/types/records'
import { addItemTapListener } from '../../../core/util/disposables'
import { disposeNull } from '../../../core/view/delays'
import { setTouchable } from '../../../core/view/layout'
import { setHtmlText } from '../../../core/view/richText'
import type { WeekAward } from '../../../shared/arena'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { type Chest, ChestItem } from '../../../ui/rewards/chestItem'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { setListData } from '../../../ui/widgets/listData'
import { breathe } from '../../../ui/widgets/tweenEffects'
import type { WeeklyTaskProgress } from '../../../ui/widgets/weeklyTaskProgress'
import { jumpTo } from '../../../world/router/jumpTo'
import { mostFreeDuels, ticketPrice } from '../prices'
import { ArenaSearchView } from '../search/arenaSearchView'
import { type ArenaMode, getArenaInfo, onArenaInfoChange, setArenaMode } from '../state'

const white = 0xfff8e8
/** So far one chest is from the next on the bar. */
const STEP = 10

/** The arena: duels with others who are about as strong, and chests for those that were won this week. */
export class ArenaMainPanel extends UIComponent {
  declare btn_qiecuo: Button & { img_tip?: Image }
  declare btn_close: Button
  declare lbl_count: Label
  declare grp_num: Group
  declare list: List
  declare pro: WeeklyTaskProgress & { lbl_huoyue: Label }
  private countdown: Countdown | null = null

  static show(mode: ArenaMode = 'local'): ArenaMainPanel {
    setArenaMode(mode)
    return UI.openBox(new ArenaMainPanel())
  }

  constructor() {
    super()
    this.skinName = 'HuashanMainSkin'
    this.setName('ArenaPanel')
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    this.tap(this.btn_qiecuo, this.challenge, this)
    this.tap(this.btn_close, this.close, this)
    this.list.itemRenderer = ChestItem
    this.disposeArr.push(
      addItemTapListener(this.list, ({ item }) => void this.claim(item as Chest)),
      onArenaInfoChange(() => {
        this.updateAwards()
        this.updateBattleTime()
      }),
      PropModel.watchNum(ticketPrice().propId, this.updateBattleTime, this),
    )
    if (this.btn_qiecuo.img_tip) this.disposeArr.push(breathe(this.btn_qiecuo.img_tip))
    this.on('unlock_arena_fight', () => setTouchable(this, true))
    this.updateAwards()
    this.updateBattleTime()
  }

  override onExit(): void {
    this.countdown = disposeNull(this.countdown)
    setSessionValue('arenaFight', 0)
    for (const feature of ['arena', 'arenaBottom']) releaseFeatureRes(feature)
    super.onExit()
  }

  private async challenge(): Promise<void> {
    const { propId } = ticketPrice()
    if (!getArenaInfo()?.num) {
      if (!PropModel.hasEnough(propId, 1)) {
        screens.tooltip(tr('arena@tip7'))
        return
      }
      if ((await screens.confirm({ text: 'arena@tip8' })) !== 'yes' || !this.isEnter) return
    }
    setTouchable(this, false)
    await ArenaSearchView.show()
  }

  /** How many duels are free, or when the next one is. */
  private updateBattleTime(): void {
    const { num = 0, nextTime = 0 } = getArenaInfo() ?? {}
    this.countdown = disposeNull(this.countdown)
    this.lbl_count.textColor = white
    this.grp_num.visible = !num && PropModel.hasEnough(ticketPrice().propId, 1)
    if (num > 0) {
      setHtmlText(this.lbl_count, tr('arena@canBattle', { num, max: mostFreeDuels() }))
      return
    }
    this.countdown = new Countdown({
      component: this.lbl_count,
      endTime: nextTime + 1,
      format: 'hh:mm:ss',
      trKey: 'arena@countdown',
      complete: () => this.updateBattleTime(),
    })
  }

  private updateAwards(): void {
    const { win = 0, ids = [] } = getArenaInfo() ?? {}
    const rows = Object.values(getConfig<Record<string, WeekAward>>('pvp_week_award_json') ?? {})
    const chests = rows.map(({ id, winStreak, awards }): Chest => {
      const state = ids.includes(id) ? 'open' : win >= winStreak ? 'have' : 'no'
      return { id, state, need: winStreak, awards: parsePrizes(awards) }
    })
    setListData(this.list, chests)
    const steps = rows.map(({ winStreak }, at) => ({ realValue: winStreak, oriValue: STEP * (at + 1) }))
    this.pro.valueList = [{ realValue: 0, oriValue: 0 }, ...steps]
    this.pro.setRealValue(win)
    this.pro.lbl_huoyue.text = String(win)
  }

  private async claim({ id, state }: Chest): Promise<void> {
    if (state !== 'have' || checkDayChange()) return
    const reply = await paidRequest<{ awards?: RewardEntry[] }>('nar.e', { index: id })
    if (isReply(reply)) CommonRewardPanel.show(reply.awards)
  }

  /** Whoever has fought stands nowhere, and goes back to the city. */
  private async close(): Promise<void> {
    const remove = () => UI.remove(this)
    if ((await jumpTo('city', remove)) === 'refused' && this.isEnter) remove()
  }
}
