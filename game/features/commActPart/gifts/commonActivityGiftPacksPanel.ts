/*
 * Sells an event's gift packs in up to two tabs and hands out the chests that stamina opens. Every
 * change, be it a new day, fresh pack data or a change to the event, goes through refresh, which
 * draws the chests at once and the packs when the lists arrive. A tab change goes through showTab,
 * which refreshes too and then reports adverts. The counter asked lets only the newest refresh
 * draw. The static show has to load the packs and set CommActContext.actType before the panel is
 * constructed, since its fields read the event from there.
 */
import { ArrayCollection } from '../../../../engine/data/arrayCollection'
import { Event } from '../../../../engine/events/event'
import { setTimeout } from '../../../../engine/time/timers'
import type { HorizontalLayout } from '../../../../engine/ui/layouts/linearLayout'
import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { put } from '../../../../framework/runtime/events'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List, TabBar } from '../../../../framework/ui/widgets/lists'
import { buy } from '../../../boot/platforms/buy'
import { getPriceText } from '../../../boot/platforms/prices'
import { ActivityManager } from '../../../core/activity/activityManager'
import { getActBuyTable } from '../../../core/activity/eventCatalogue'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { checkDayChange } from '../../../core/player/dayChange'
import { setGameSetValue } from '../../../core/player/gameSet'
import { screens } from '../../../core/session/screens'
import { dayStart, isOver } from '../../../core/time/gameDay'
import { addDisposableListener, addItemTapListener } from '../../../core/util/disposables'
import { callLaterTwice } from '../../../core/view/delays'
import { setShownInLayout } from '../../../core/view/layout'
import type { GiftPack } from '../../../models/rushTop/gifts'
import type { EventChest } from '../../../shared/growth/rows/eventRanks'
import { parsePrizes } from '../../../shared/prizes'
import { type Chest, ChestItem } from '../../../ui/rewards/chestItem'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import type { SoldPack } from '../../../ui/shop/packItem'
import { PackCounter, packsLeft, wayOf } from '../../../ui/shop/packOffer'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import type { WeeklyTaskProgress } from '../../../ui/widgets/weeklyTaskProgress'
import { advertsSeen, CommActContext, infoKey } from '../context'
import { adSpotsOf } from './adSpots'
import {
  CommonActivityGiftItem,
  CommonActivityGiftTabItem,
  type GiftTab,
  isNewAdvert,
} from './commonActivityGiftItem'
import { chestRoutes, packRoute } from './routes'

/** So far one chest is from the next on the bar. */
const STEP = 1000
const GAP = 10
/** An offer that has been on the screen for so long was seen. */
const SEEN_AFTER = 500

/**
 * In the order of the lists from getGiftPacksList: tab 0 shows the first, tab 1 the second.
 */
const titles = ['commActPart@giftRecharge', 'commActPart@giftGold']

/** What an event sells, and the chests that open with stamina spent while it runs. */
export class CommonActivityGiftPacksPanel extends UIComponent {
  declare pro: WeeklyTaskProgress & { lbl_huoyue: Label }
  declare list: List
  declare lbl_tip: Label
  declare tab_type: TabBar
  declare list_libao: List

  /**
   * Stays above chests, whose initializer already uses it; fields are set from top to bottom.
   */
  private readonly activity = CommActContext.actType
  /**
   * A chest is known by its place in this array, which showChests and open both count on.
   */
  private readonly chests = Object.values(
    getConfig<Record<string, EventChest> | null>(getActBuyTable(this.activity) ?? '') ?? {},
  )
  /** An older answer does not win. */
  private asked = 0
  /** The packs that show hold one for an advert. */
  private canWatch = false
  private readonly counter = new PackCounter({
    till: { buy, getPriceText },
    claim: ({ id, recharge_type: type }) => paidRequest(packRoute(this.activity), { type, gId: id }),
    spots: () => adSpotsOf(this.activity),
  })

  static async show(type: string): Promise<void> {
    CommActContext.actType = type
    // Where nothing is sold, isSelling has already told the player why.
    if (!isSelling(type)) return
    // What the player has bought has to be known.
    await CommActContext.getGiftPacksList()
    // Another event may have been chosen during the wait. The panel would then be built for that
    // one, so this call gives up.
    if (CommActContext.actType === type) UIOpen.openBox(new CommonActivityGiftPacksPanel())
  }

  constructor() {
    super()
    this.name = 'CommonActivityGiftPacksPanel'
    this.skinName = 'PanelActivityLibaoSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    const { activity, disposeArr, chests } = this
    this.currentState = chests.length ? 'state_1' : 'state_2'
    this.list_libao.itemRenderer = CommonActivityGiftItem
    this.tab_type.itemRenderer = CommonActivityGiftTabItem
    // The tabs need data before one can be selected; the real dots come with the first refresh.
    this.showTabs([false, false])
    this.tab_type.selectedIndex = 0
    if (chests.length) this.layOutChests()
    const refresh = () => void this.refresh()
    this.on('next_day_change', refresh)
    this.on('get_comm_act_rank_show', () => true)
    // Unlike the plain refreshes, this also reports adverts, as the player is looking at the
    // offers again.
    this.on('activate_event', () => void this.showTab())
    disposeArr.push(
      addDisposableListener(this.tab_type, Event.CHANGE, () => void this.showTab()),
      cache.onChange(infoKey(activity), refresh),
    )
    // Stamina, opened chests and bought packs arrive this way, so neither a purchase nor an opened
    // chest has to redraw the panel itself.
    ActivityManager.onActivityModify(activity, ['phy', 'awardNode', 'gifts'], refresh, null, disposeArr)
    void this.showTab()
    const round = ActivityManager.getActivity(activity)
    if (!round) return
    // Badges lead to each round once.
    setGameSetValue(`${round.id}_start`, round.start)
    put(`update_${round.id}_start` as string)
  }

  override onExit(): void {
    // A refresh still waiting then returns false, so it neither draws on the closed panel nor
    // reports an advert.
    this.asked++
    super.onExit()
  }

  private layOutChests(): void {
    // Needs at least one chest: the tip names the first prize of the last one, and the spacing
    // divides by their number.
    const { chests, pro, list } = this
    this.lbl_tip.text = tr('commActPart@actGiftInfo', {
      name: PropModel.getName(parsePrizes(chests.at(-1)!.awards)[0]!.propId),
    })
    // Chests stand at equal distances whatever they cost. With costs of 100 and 300, a stamina of
    // 100 maps to 1000 on the bar and 300 to 2000, its full length.
    pro.maximum = STEP * chests.length
    pro.valueList = [
      { realValue: 0, oriValue: 0 },
      ...chests.map(({ cost }, at) => ({ realValue: cost, oriValue: STEP * (at + 1) })),
    ]
    list.itemRenderer = ChestItem
    this.disposeArr.push(
      addItemTapListener(
        list,
        singly(({ item }) => this.open(item as Chest)),
      ),
      // The last one stands at the end of the bar.
      callLaterTwice(() => {
        // With a bar 490 wide and five chests, step is 500 / 5 = 100 and the gap 100 - 56 = 44.
        // The list starts at pro.x + 490 - 400 - 28 = pro.x + 62, which puts the middle of the
        // last chest exactly at the bar's right end.
        const step = Math.floor((pro.width + GAP) / chests.length)
        list.x = pro.x + pro.width - step * (chests.length - 1) - CHEST / 2
        ;(list.layout as HorizontalLayout).gap = step - CHEST
      }),
    )
  }

  private async open({ id, state }: Chest): Promise<void> {
    const route = chestRoutes[this.activity]
    // Only a chest that is earned and unopened is asked for, and not when checkDayChange reports a
    // new day.
    if (!route || state !== 'have' || checkDayChange()) return
    // The server counts from 0: the chest with id 3 is sent as 2, the same number that awardNode
    // lists once it is open.
    const reply = await paidRequest(route, { num: id - 1 })
    if (isReply(reply)) CommonRewardPanel.show(reply.awards)
  }

  private async showTab(): Promise<void> {
    // The order matters, because refresh sets canWatch for the packs it has just drawn.
    if ((await this.refresh()) && this.canWatch) this.counter.adverts.tell()
  }

  private showChests(): void {
    const { phy = 0, awardNode = [] } = (ActivityManager.getActivity(this.activity) ?? {}) as {
      phy?: number
      awardNode?: number[]
    }
    this.pro.setRealValue(phy)
    this.pro.lbl_huoyue.text = String(phy)
    const rows = this.chests.map(({ awards, cost }, at): Chest => {
      // Opened is asked first, since such a chest has enough stamina too. With 120 stamina, costs
      // of 50, 100 and 200 and awardNode [0], the states are open, have and no.
      const state = awardNode.includes(at) ? 'open' : phy >= cost ? 'have' : 'no'
      return { id: at + 1, state, need: cost, awards: parsePrizes(awards) }
    })
    setListData(this.list, rows)
  }

  /** False when somebody else has looked meanwhile. */
  private async refresh(): Promise<boolean> {
    const turn = ++this.asked
    // The chests need only what ActivityManager already holds, so they don't wait for the packs.
    if (this.chests.length) this.showChests()
    // If the packs can't be loaded, two empty lists stand in for them, because the code below
    // reads both sold[0] and sold[1].
    const [tabs, state] = await Promise.all([
      CommActContext.getGiftPacksList().catch((): GiftPack[][] => [[], []]),
      CommActContext.getGiftPacksData(),
    ])
    if (turn !== this.asked) return false
    const sold = tabs.map((packs) => packs.map((pack) => this.offer(pack, state?.gifts?.[pack.id])))
    const hasBoth = sold.every((packs) => packs.length)
    // The tab bar counts only when both lists have packs. Otherwise the one with packs shows: if
    // just the second has some, shown is 1 whatever tab is selected. A selection of -1 becomes 0.
    const shown = hasBoth ? Math.max(0, this.tab_type.selectedIndex) : sold[0]!.length ? 0 : 1
    this.tellFree(sold)
    setShownInLayout(this.tab_type, hasBoth)
    if (hasBoth) this.showTabs(sold.map((packs) => packs.some(isWaiting)))
    setListData(this.list_libao, sold[shown]!)
    this.canWatch = sold[shown]!.some(isForAdvert)
    // Comes after the dots are drawn, and markSeen waits as well, so an advert still has its dot
    // the first time it shows.
    for (const { pack } of sold.flat().filter(isForAdvert)) markSeen(pack)
    return true
  }

  private offer(pack: GiftPack, bought?: number): SoldPack {
    return { pack, left: packsLeft(pack, bought), take: () => void this.counter.take(pack) }
  }

  /** Badges show as long as something can be had for nothing today. */
  private tellFree(sold: SoldPack[][]): void {
    const all = sold.flat()
    const hasFree = all.some(isFree)
    // The day is noted only when neither a free pack nor an advert is left. With just adverts
    // left, nothing is noted, yet the event below still says that nothing is free.
    if (!hasFree && !all.some(isForAdvert)) setGameSetValue(`${this.activity}_GiftPacksAwded`, dayStart())
    put('commActGiftPacks_upDate_canGet', this.activity, hasFree)
  }

  private showTabs(marks: boolean[]): void {
    // Read before the data is replaced and put back afterwards, so that redrawing the dots keeps
    // the player's tab.
    const { selectedIndex } = this.tab_type
    const tabs = titles.map((text, at): GiftTab => ({ text: tr(text), red: marks[at]! }))
    this.tab_type.dataProvider = new ArrayCollection(tabs)
    this.tab_type.selectedIndex = Math.max(0, selectedIndex)
  }
}

/** Of its skin. */
const CHEST = 56

const isFree = ({ pack, left }: SoldPack) => left > 0 && wayOf(pack) === 'free'
const isForAdvert = ({ pack, left }: SoldPack) => left > 0 && wayOf(pack) === 'advert'
/**
 * Decides the dot of a tab by the same rule as the dot on a pack's button, but a sold-out pack
 * never counts.
 */
const isWaiting = (sold: SoldPack) => isFree(sold) || (isForAdvert(sold) && isNewAdvert(sold.pack))

/** Its dot shows the first time each day; whoever closes the window at once has seen it all the same. */
function markSeen({ id }: GiftPack): void {
  // Fixed before the delay, so a mark set just after midnight still belongs to the day on which
  // the offer was shown.
  const today = dayStart()
  if (advertsSeen.get(id) !== today) setTimeout(() => void advertsSeen.set(id, today), null, SEEN_AFTER)
}

/** Also the bag leads here, whatever runs. */
function isSelling(activity: string): boolean {
  const round = ActivityManager.getActivity(activity)
  if (round && isOver(round.start) && !isOver(round.end)) return true
  // An event that has not begun gets the first text; one that is over or unknown gets the second.
  screens.tooltip(tr(round && !isOver(round.start) ? 'main@activityClose' : 'main@actIsEnd'))
  return false
}
