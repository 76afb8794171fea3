/*
 * Keeps a small ranking up to date during the fight, either as a list or with only the own row.
 * Each turn of the view starts a refresh, which asks for the places, fills the rows and then sets
 * the timer for its own next run, so the pause begins only after the answer. The highest score
 * seen and the time left decide how long that pause is. On exit the timer is dropped, and an
 * answer that comes later must not start it again.
 */
import type { Image } from '../../../../engine/ui/image'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { setTimeout } from '../../../../framework/runtime/timers'
import { Component } from '../../../../framework/ui/component'
import { setSkin } from '../../../../framework/ui/setSkin'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getOwnGuildName } from '../../../core/player/players'
import { leftSeconds } from '../../../core/time/gameDay'
import { disposeNull } from '../../../core/view/delays'
import { hasMedal, plateOf } from '../../../core/view/rankLook'
import { setForeignText } from '../../../core/view/richText'
import { RankDataCache, type RankRow } from '../../../models/rankDataCache'
import { setListData } from '../../../ui/widgets/listData'
import { GuildBattleData } from '../plan/guildBattleData'
import { nameOf } from '../result/guildRow'

/** How many places are asked for while they show, and while only the own one does. */
const [OPEN, CLOSED] = [20, 4]
/** Near the end every second counts: so many points before it, or seconds. */
const [CLOSE, LAST] = [1000, 60]
/**
 * Pauses between an answer and the next question: the short one near the end, the long one before.
 */
const [OFTEN, SELDOM] = [1000, 5000]

interface Row {
  img_bg: Image
  img_rank: Image
  lbl_rank: Label
  lbl_guildName: Label
  lbl_score: Label
}

function fill(row: Row, place: RankRow): void {
  const { rank = 0, score = 0 } = place
  const isFirst = hasMedal(rank)
  row.img_bg.source = `box_guild_rankbg_${plateOf(rank)}_png`
  row.img_rank.visible = isFirst
  if (isFirst) row.img_rank.source = `icon_guild_rankbg_${rank}_png`
  // A medal needs no number, any other rank is written out, and rank 0 or a missing one gets the
  // text for none.
  row.lbl_rank.text = isFirst ? '' : rank ? String(rank) : 'main@none'
  setForeignText(row.lbl_guildName, nameOf(place))
  row.lbl_score.text = String(score)
}

class LiveRankItem extends Item<Row> {
  override onDataUpdate(place: RankRow | null): void {
    if (place) fill(this.view, place)
  }
}

/** How the guilds stand while they fight. */
export class GuildBattleLiveRankView extends Component {
  declare list_rank: List
  declare comp_my: Row
  declare img_open: Image
  declare img_close: Image
  declare lbl_title: Label

  private readonly battle = GuildBattleData.Instance
  /**
   * The highest score seen by this view; it grows only, and an empty answer leaves it as it is.
   */
  private best = 0
  private next: Disposable | null = null
  /** An older answer does not win. */
  private asked = 0

  constructor(private readonly isCross: boolean) {
    super()
    this.touchEnabled = false
    setSkin(this, `ViewGuildDailybossNewHurtRank${isCross ? 2 : ''}Skin`)
  }

  override onReady(): void {
    super.onReady()
    this.list_rank.itemRenderer = LiveRankItem
    this.tap(this.img_close, () => this.turnTo('close'))
    this.tap(this.img_open, () => this.turnTo('open'))
    this.lbl_title.text = 'guildBattle@ranking'
    // Also starts the first refresh, and with it the chain of timers.
    this.turnTo('open')
  }

  override onExit(): void {
    this.next = disposeNull(this.next)
    super.onExit()
  }

  private turnTo(state: 'open' | 'close'): void {
    this.currentState = state
    void this.refresh()
  }

  private async refresh(): Promise<void> {
    // A turn of the view can come while the timer is waiting. Without dropping it, two chains of
    // refreshes would run side by side.
    this.next = disposeNull(this.next)
    const turn = ++this.asked
    const { actType, endScore, record } = this.battle
    const isOpen = this.currentState === 'open'
    const params = { max: isOpen ? OPEN : CLOSED }
    const { l: places, self } = await RankDataCache.getData(actType, params, this.isCross ? 'ac.ck' : 'ac.k')
    // If the view is closed while the question of the open one is under way, asked goes from 1 to
    // 2, and the answer to turn 1 is dropped. It neither fills the rows nor sets a timer; the
    // newer turn does both.
    if (!this.isEnter || turn !== this.asked) return
    this.best = Math.max(this.best, ...places.map(({ score = 0 }) => score))
    fill(this.comp_my, { name: getOwnGuildName(), ...self })
    // Closed, only the own row is filled; the list keeps its old places until the view opens
    // again.
    if (isOpen) setListData(this.list_rank, places, { donotReset: true })
    // Either sign is enough. With endScore at 6000 and a best of 5100, 900 points are missing,
    // which is below 1000, so the next question comes after the short pause.
    const isNearEnd = endScore - this.best < CLOSE || leftSeconds(record?.end ?? 0) < LAST
    this.next = setTimeout(this.refresh, this, isNearEnd ? OFTEN : SELDOM)
  }
}
