/*
 * Offers a personal contact to players whose VIP level is high enough. Everything is drawn in
 * refresh from the user's fields, which tell three cases apart: the level is too low, a channel is
 * still to be chosen, or the choice is made and the contact is shown. The channel buttons blink
 * and take taps in the second case alone. Choosing asks for confirmation, sends the channel and
 * draws the page again.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { removeTweens, tween } from '../../../../engine/time/tween'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { res } from '../../../../framework/data/resConfig'
import { getConfig } from '../../../../framework/data/tables'
import { put } from '../../../../framework/runtime/events'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { singly, socketRequest } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { getUserField } from '../../../core/player/userField'
import { screens } from '../../../core/session/screens'
import { setShownInLayout } from '../../../core/view/layout'
import { LivePage } from '../../../ui/views/livePage'

type Channel = 'wechat' | 'line'
type ChannelButton = Button & { img_light: DisplayObject }

const BLINK_MS = 600

/** Somebody who is there for a patron alone: he chooses once where to reach him. */
export class VipServerView extends LivePage {
  declare img_head: Image
  declare btn_goto: Button
  declare g_wechat: Group
  declare btn_wechat: ChannelButton
  declare lbl_wechat: Label
  declare g_line: Group
  declare btn_line: ChannelButton
  declare lbl_line: Label
  declare lbl_des: Label
  declare img_num_1: Image
  declare img_num_2: Image
  /**
   * Whether the lights blink now; lets blink tell a real change from a mere redraw.
   */
  private isBlinking = false

  constructor() {
    super()
    this.skinName = 'GrpVipKefuSkin'
  }

  override onReady(): void {
    put('vipServer_read')
    this.tap(this.btn_goto, () => void OpenModule.openRecharge())
    this.tap(
      this.btn_wechat,
      singly(() => this.choose('wechat', tr('main@wechat'))),
    )
    this.tap(
      this.btn_line,
      singly(() => this.choose('line', 'line')),
    )
    for (const event of ['user_vip_change', 'user_vipExp_change'] as const)
      this.on(event, this.refreshLater, this)
    this.refresh()
  }

  override onExit(): void {
    // The tweens loop without end, so they are removed before the page goes.
    this.blink(false)
    super.onExit()
  }

  protected refresh(): void {
    const { vip, vipExp, vipExclusive } = getUserField()
    const { active, able = [], status, wechat, line } = vipExclusive
    // Splits the level into digit pictures: 12 gives '1' and '2', while 8 gives '8' and undefined,
    // which takes the second picture out of the layout.
    const [first, second] = String(active)
    this.img_num_1.source = `title_vip_kefu_${first}_png`
    setShownInLayout(this.img_num_2, second !== undefined)
    if (second) this.img_num_2.source = `title_vip_kefu_${second}_png`
    this.showHead(vipExclusive.icon)
    const isServed = vip >= active
    const isChosen = isServed && status !== 0
    // Before the choice a channel shows if the server lists it as able; afterwards it shows if it
    // has a contact.
    const shown = (channel: Channel, contact?: string) => (isChosen ? !!contact : able.includes(channel))
    setShownInLayout(this.g_wechat, shown('wechat', wechat))
    // With a contact for both after the choice, wechat wins and line stays hidden.
    setShownInLayout(this.g_line, shown('line', line) && !(isChosen && wechat))
    this.lbl_wechat.text = (isChosen && wechat) || ''
    this.lbl_line.text = (isChosen && line) || ''
    this.btn_goto.visible = !isServed
    // The experience still lacking for the required level: with a total of 5000 and 1200 gained,
    // 3800 is shown.
    const missing = (getConfig('vip_json', active)?.totalVipExp ?? 0) - vipExp
    const need = isServed ? '' : tr('main@nextvipServerNeed', { num: missing })
    this.lbl_des.text = isServed && !isChosen ? tr('main@vipServerTip') : need
    this.blink(isServed && !isChosen)
  }

  /** Where pictures come from a server of their own, his lies beside them. */
  private showHead(icon = 1001): void {
    // Cuts the resource root after its host. A root without '.com/' yields a single part, and the
    // picture is left as it is.
    const [root, ...rest] = res.getRootUrl().split('.com/')
    if (rest.length) this.img_head.source = `${root}.com/image/${icon}.png`
  }

  private blink(isOn: boolean): void {
    const wasOn = this.isBlinking
    this.isBlinking = isOn
    for (const button of [this.btn_wechat, this.btn_line]) {
      button.touchEnabled = isOn
      const { img_light: light } = button
      light.visible = isOn
      // Refreshes come often, and starting the tweens anew each time would make the lights jump.
      // Taps and visibility are set above regardless, so the first call also turns them off.
      if (isOn === wasOn) continue
      removeTweens(light)
      // A removed tween may have stopped halfway, so the light starts from full again.
      light.alpha = 1
      if (isOn) tween(light, { loop: true }).to({ alpha: 0 }, BLINK_MS).to({ alpha: 1 }, BLINK_MS)
    }
  }

  /**
   * The translated way is just for the question; the server gets the channel's key. Any answer but
   * 'yes' ends it before a request is sent.
   */
  private async choose(type: Channel, way: string): Promise<void> {
    if ((await screens.confirm({ text: tr('main@vipServerConfirm', { way }) })) !== 'yes') return
    await socketRequest('u.ac', { type })
    this.refreshLater()
  }
}
