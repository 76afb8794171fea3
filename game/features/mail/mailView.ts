/*
 * Shows system mails and letters from the game's people under two tabs of one box. The mails are
 * fetched before the box opens, and what arrives is kept under MailModel.CACHE. The view itself
 * holds no copy: each redraw reads both lists from MailModel again, whether a tab, the cache or
 * the opening caused it. A change of the server badge can cause one further fetch while the box is
 * open.
 */
import type { UIElement } from '../../../engine/ui/uiElement'
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { List, TabBar } from '../../../framework/ui/widgets/lists'
import { isReply, keepBlock, singly, socketRequest } from '../../core/net/requests'
import { serverBadge } from '../../core/net/serverBadge'
import { MailModel } from '../../models/mailModel'
import { isClaimable } from '../../shared/letters'
import { FlyPropItem } from '../../ui/items/flyPropItem'
import { isReleaseEnabled, releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { BGMoHuBehavior } from '../../ui/views/bgMoHuBehavior'
import { closeOnSwitchOff } from '../../ui/views/closeOnSwitchOff'
import { ViewState } from '../../ui/views/tabHost'
import { setEnabled } from '../../ui/widgets/greyed'
import { setListData } from '../../ui/widgets/listData'
import { TextTabItem } from '../../ui/widgets/textTabItem'
import { MailRow } from './mailRow'
import { NpcLetterRow } from './npcLetterRow'

const badges = 'RedDot.getInfo'
/**
 * Reads the badge afresh at each call, so follow compares the present state with the one kept in
 * hadNews.
 */
const waiting = () => serverBadge('mail.state') > 0

/** The player's mails and letters. */
export class MailView extends UIComponent {
  declare rect: UIElement
  declare tab: TabBar
  declare list0: List
  declare list1: List
  declare grp_no: UIElement
  declare btn_delete: Button
  declare btn_all: Button & { tip: RedPointView }
  /** New mail had come when the list was last asked for. */
  private hadNews = waiting()

  /**
   * Nothing opens when a MailView already stands or the fetch brings no valid reply, so the box
   * does not start with lists that were never loaded.
   */
  static readonly show = singly(async (tab?: string) => {
    if (!UI.hasUIComponent(MailView) && (await fetchMails())) UI.openBox(new MailView(), tab)
  })

  constructor() {
    super()
    this.skinName = 'LetterMainSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(defaultSelectName?: string): void {
    const { tab, list0, list1 } = this
    list0.itemRenderer = MailRow
    list1.itemRenderer = NpcLetterRow
    tab.itemRenderer = TextTabItem
    const array = [
      { name: 'mail', text: tr('mail@mail'), redName: '系统邮件' },
      { name: 'msg', text: tr('mail@msg'), redName: '江湖信件' },
    ]
    // The state has to be set before the redraw, which reads it to decide whose emptiness grp_no
    // reports.
    const onSelect = (name: string | number) => {
      this.currentState = name === 'msg' ? 'npc' : 'system'
      this.redraw()
    }
    this.disposeArr.push(
      new ViewState({ tab, array, defaultSelectName, onSelect }),
      closeOnSwitchOff('mail', this),
    )
    cache.onCache(MailModel.CACHE, this.redraw, this, this.disposeArr)
    cache.onChange(MailModel.CACHE, this.redraw, this, this.disposeArr)
    cache.onChange(badges, this.follow, this, this.disposeArr)
    this.tap(this.rect, () => UI.remove(this))
    this.tap(
      this.btn_all,
      singly(async () => FlyPropItem.show(await MailModel.Instance.awds())),
    )
    this.tap(
      this.btn_delete,
      singly(() => MailModel.Instance.delete()),
    )
  }

  private redraw(): void {
    const mails = MailModel.Instance.getProxy()
    const threads = MailModel.Instance.getMsgProxy()
    setListData(this.list0, mails)
    setListData(this.list1, threads)
    const canClaim = mails.some(isClaimable)
    // Deleting needs at least one mail that is read and has nothing left to claim. If the only
    // read mail still holds an unclaimed item, the button stays disabled.
    setEnabled(
      this.btn_delete,
      mails.some((mail) => mail.isRe && !isClaimable(mail)),
    )
    setEnabled(this.btn_all, canClaim)
    this.btn_delete.whyNot = 'mail@noneRead'
    this.btn_all.whyNot = 'mail@noneToClaim'
    this.btn_all.tip.visible = canClaim
    // The notice follows the chosen tab: with 3 mails and no threads it shows under 'npc' and is
    // hidden under 'system'.
    this.grp_no.visible = !(this.currentState === 'npc' ? threads : mails).length
  }

  private async follow(): Promise<void> {
    // Only a turn from no news to news leads to a fetch. The flag is raised before the await, so
    // badge changes that come during the request do not send a second one.
    if (this.hadNews || !waiting()) return
    this.hadNews = true
    await fetchMails()
  }

  override onExit(): void {
    if (isReleaseEnabled()) releaseFeatureRes('mail', ['bg_letter_1_png'])
    super.onExit()
  }
}

async function fetchMails(): Promise<boolean> {
  const reply = await socketRequest('ml.a')
  // An invalid reply leaves the cached mails as they were.
  if (!isReply(reply)) return false
  keepBlock(MailModel.CACHE, reply, 'ml.a')
  return true
}
