/*
 * Drives the page on which the player lays a banquet for two: a dish of his own, an optional guest
 * and the price. The choosers, changed possessions and a guild change all lead to refresh, which
 * redraws the whole table from the chosen dish, the chosen kind and the guest. Hosting reads the
 * same state, checks the price, asks for consent if nobody is invited, sends the request and, once
 * it is granted, swaps this panel for the managing one. The guest is kept here, while dish and
 * kind stay with their choosers.
 */
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import { singly } from '../../../core/net/requests'
import { isInFriendList, isSelf } from '../../../core/player/players'
import { getUserField } from '../../../core/player/userField'
import { screens } from '../../../core/session/screens'
import { qualityHtml } from '../../../core/view/format'
import { FoodService } from '../../../models/foodService'
import { GuestKind } from '../../../shared/food'
import { closed } from '../../../ui/growth/closed'
import type { FriendRecord } from '../../../ui/people/friendRows'
import { followPossessions } from '../../../ui/views/followPossessions'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'
import { pulse } from '../../../ui/widgets/tweenEffects'
import { FriendInvitePanel } from '../../../world/boxes/friendInvitePanel'
import { DishChoice } from '../hall/dishChoice'
import { KindChooser, nameOfKind } from '../hall/kindChooser'
import { wordsOf } from '../hall/outcomes'
import { payable, showPrice } from '../hall/price'
import { BREATH, ownCard, seat, serve, served } from '../hall/table'
import { CookedDish } from '../records/cookedDish'
import { FoodRecord } from '../records/foodRecord'
import { BanquetManagePanel } from './banquetManagePanel'
import type { InviteBanquetPanel } from './inviteBanquetPanel'

interface Guest {
  player: FriendRecord
  kind: GuestKind
  /** Through which the player knows him. */
  guild?: number
}

/** A dish, perhaps a guest, and the price: then the table is laid. */
export class InviteBanquetDelegate {
  private readonly dishes: DishChoice
  private readonly kinds: KindChooser
  private guest: Guest | null = null

  constructor(private readonly panel: InviteBanquetPanel) {
    const { ct_show: table, disposeArr } = panel
    // Changes that come while the record page is open are passed over; selecting the first tab
    // calls refresh directly, so they are caught up with then.
    const refresh = () => panel.isRecord || this.refresh()
    this.dishes = new DishChoice(panel, refresh)
    this.kinds = new KindChooser(panel, refresh)
    seat(table.cpn_goto, ownCard())
    disposeArr.push(pulse(table.img_invite, BREATH))
    followPossessions(panel, refresh, ['Food.getCookedList', 'Bag.getList'], 'user_gc_change')
    panel.on('ON_ENTER_GROUP_CHANNEL', (left?: { guildId?: number }) => this.forgetMate(left))
    panel.tap(panel.btn_coin, this.host)
    panel.tap(table.g_seat_2, this.chooseGuest)
  }

  refresh(): void {
    const { panel, dishes, kinds, guest } = this
    const { ct_show: table } = panel
    dishes.show(kinds.kind?.id ?? 0)
    panel.grp_no.visible = dishes.isEmpty
    // The record is borrowed for one drawing: served must read it before recyle gives it back, so
    // no reference to it may be kept.
    const record = dishes.chosen && CookedDish.create(dishes.chosen)
    serve(table, 1, record ? served(record) : null)
    if (record) CookedDish.recyle(record)
    seat(table.cpn_invite, guest?.player)
    serve(table, 2, guest ? 'unknown' : null)
    table.img_person_2.visible = table.img_invite.visible = !guest
    table.img_change.visible = !!guest
    // A chosen kind goes before the dish. Kind 12 is priced as 12 whatever dish lies there;
    // without a kind the dish's fId counts; with neither, 0 hides the price and disables the
    // button.
    const priced = kinds.kind?.id ?? dishes.chosen?.fId ?? 0
    panel.g_price.visible = panel.btn_coin.enabled = !!priced
    if (priced) showPrice(panel, priced)
  }

  private readonly chooseGuest = singly(async () => {
    const box = await FriendInvitePanel.show('cook', getUserField('guildId'), ({ uId }) => !isSelf(uId))
    // The box leaves its answer in static fields, so they are read once it has closed. If nobody
    // was picked, or this panel was left meanwhile, the former guest stays.
    await closed(box)
    const { friendData: player, isFriend } = FriendInvitePanel
    if (!player || !this.panel.isEnter) return
    this.guest = isFriend
      ? { player, kind: GuestKind.friend }
      : { player, kind: GuestKind.mate, guild: getUserField('guildId') }
    this.refresh()
  })

  /** Who was called as a mate is none any longer, when one of both has left the guild. */
  private forgetMate(left?: { guildId?: number }): void {
    if (!this.guest) return
    const { player, guild } = this.guest
    // A mate called from guild 7 goes when the event names guild 7. With any other event the guest
    // stays as long as the player has a guild or finds him among his friends.
    const isLeft = !!guild && left?.guildId === guild
    if (!isLeft && (getUserField('guildId') || isInFriendList(player.uId))) return
    this.guest = null
    // The guest is dropped on either page, but the table is drawn again only while it is shown.
    if (!this.panel.isRecord) this.refresh()
  }

  private readonly host = singly(async () => {
    const { chosen } = this.dishes
    const { kind } = this.kinds
    if (!chosen) {
      // Without a dish there is nothing to send: a chosen kind is named as lacking, in quality 1
      // if it has no row, and no kind at all ends silently.
      const quality = kind ? (FoodRecord.getItemConf(kind.food)?.quality ?? 1) : 1
      if (kind) tooltipTR('main@itemLack', { name: qualityHtml(nameOfKind(kind), quality, true) })
      return
    }
    const price = payable(chosen.fId)
    if (!price) return
    const { guest } = this
    // An open table takes whoever comes, so it needs a yes first; with a guest the request goes
    // out at once.
    if (!guest && (await screens.confirm({ text: 'cook@comfirmAll' })) !== 'yes') return
    const reply = await FoodService.reqInviteBanquet(chosen.id, price.cost, guest?.player.uId, guest?.kind)
    if (!reply) return
    tellSuccess('cook@inviteBanquetSuc', wordsOf(price))
    // The success is told even if the player has left the panel during the request, but then no
    // other panel is opened over what he does now.
    if (!this.panel.isEnter) return
    UI.remove(this.panel)
    BanquetManagePanel.show()
  })
}
