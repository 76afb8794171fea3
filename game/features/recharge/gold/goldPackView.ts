/*
 * Fills the page where ingots are bought, with the progress to the next patron level above the
 * packs. Payments, changes of the user's level or points and new cached replies all ask for a
 * later redraw, which shows the level at once and the packs when the reply is there. A reset event
 * first fetches the list anew, past the cached one.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { ProgressBar } from '../../../../engine/ui/controls'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import type { RedPointView } from '../../../../framework/ui/redPointView'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getRechargeRows, RechargeType } from '../../../core/activity/recharge'
import { funOpen } from '../../../core/gates/funOpen'
import { cachedRequest, requestAndCache } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { getUserField } from '../../../core/player/userField'
import { setShownInLayout } from '../../../core/view/layout'
import { getNextVipValue } from '../../../models/offers/vip'
import { LivePage } from '../../../ui/views/livePage'
import { setListData } from '../../../ui/widgets/listData'
import { playMovie } from '../../../ui/widgets/playMovie'
import { GoldPackItem } from './goldPackItem'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** What ingots cost and bring has changed. */
    ON_RECHARGE_RESET: true
  }
}

const BLOCK = 'Pay.getList'
/**
 * Both requests below pass this same object with the same route and block, so they ask for the
 * same list.
 */
const kind = { type: RechargeType.GC }

/** Ingots for money, and how far the next level of patrons is. */
export class GoldPackView extends LivePage {
  declare list_pack: List
  declare g_head: DisplayObject
  declare g_ani: Group
  declare g_vip: Group
  declare red: RedPointView
  declare pro_vip: ProgressBar
  declare img_vip_1: Image
  declare img_vip_2: Image
  declare lbl_des: Label

  constructor() {
    super()
    this.skinName = 'RechangeXianshiSkin'
  }

  override onReady(): void {
    this.list_pack.itemRenderer = GoldPackItem
    this.red.funName = 'VIP领奖'
    // A maximum of 1 is what `showVip` sets when there is no next level, hence the word in place
    // of numbers. Otherwise 40 of 100 reads 40/100.
    this.pro_vip.labelFunction = (value, maximum) => (maximum > 1 ? `${value}/${maximum}` : 'MAX')
    for (const event of ['ON_PAY_DONE', 'user_vip_change', 'user_vipExp_change'] as const)
      this.on(event, this.refreshLater, this)
    this.on('ON_RECHARGE_RESET', this.askAnew, this)
    cache.onChange(BLOCK, this.refreshLater, this, this.disposeArr)
    const showVip = (isOpen: boolean) => {
      setShownInLayout(this.g_vip, isOpen)
      put('VIP_OPEN_CHANGE')
    }
    // The watch goes into the page's own disposables, as does the cache listener, so that neither
    // outlives it.
    this.disposeArr.push(funOpen.watch('vipInfo', showVip))
    playMovie({ movie: 'store_4_ske_json', parent: this.g_ani, playTimes: 0, pool: false, context: this })
    for (const part of [this.g_vip, this.g_head]) this.tap(part, () => void OpenModule.openVIP())
    this.refreshLater()
  }

  protected refresh(): void {
    this.showVip()
    void this.showPacks()
  }

  private async showPacks(): Promise<void> {
    // A failed request becomes null, and the list then keeps what it showed before.
    const reply = await cachedRequest('pay.a', BLOCK, null, kind).catch(() => null)
    // The player has heard why there is none.
    if (!reply || !this.isEnter) return
    const { l } = reply
    // Rows and server entries are matched by position, not by id, so both must come in the same
    // order. With 8 rows and 6 entries the last 2 rows are left out, and where both have a field
    // the server's value wins.
    const rows = getRechargeRows(RechargeType.GC).flatMap((row, at) => (l[at] ? { ...row, ...l[at] } : []))
    setListData(this.list_pack, rows, { donotReset: true })
  }

  private async askAnew(): Promise<void> {
    // A failure is swallowed here and the redraw is asked for all the same.
    await requestAndCache('pay.a', BLOCK, null, kind).catch(() => {})
    this.refreshLater()
  }

  private showVip(): void {
    const { vip, vipExp } = getUserField()
    // Without a next level the value falls back to 1, which keeps the bar's maximum above zero and
    // hides the text below.
    const needed = getNextVipValue('totalVipExp') || 1
    this.pro_vip.maximum = needed
    this.pro_vip.value = vipExp
    this.lbl_des.visible = needed > 1
    // With 40 points of 100 at level 2 this tells of 60 more for level 3.
    this.lbl_des.text = tr('main@nextvipgcneed', { num: needed - vipExp, vip: vip + 1 })
    // Digits are read from the right: level 12 gives ones 2 and tens 1, while level 7 leaves tens
    // undefined and its picture takes no room.
    const [ones, tens] = [...String(vip)].reverse()
    setShownInLayout(this.img_vip_1, tens !== undefined)
    this.img_vip_1.source = tens === undefined ? '' : `num_recharge_${tens}_png`
    this.img_vip_2.source = `num_recharge_${ones}_png`
  }
}
