/*
 * Runs the treasure hunt: it takes a tap on one of two draw buttons, settles the payment, asks the
 * server, plays the finds as movies and then shows the rewards. The chosen type picks a row of
 * settings that price, texts, picture and scale come from. What was found is kept in one field
 * from the reply until it is revealed; that field blocks further hunts and lets the rewards appear
 * even if the box is closed in between. Effects of the hunt, such as new levels, stay held back
 * from the request until the reward panel is gone.
 */
import { resources } from '../../../../engine/resource/resourceManager'
import { callLater } from '../../../../engine/time/frame'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { singleton } from '../../../../framework/runtime/singleton'
import { setTimeout } from '../../../../framework/runtime/timers'
import { Component } from '../../../../framework/ui/component'
import type { RedPointView } from '../../../../framework/ui/redPointView'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import { ComponentType, UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { RadioButton } from '../../../../framework/ui/widgets/toggles'
import { checkRes } from '../../../core/activity/activityConfigs'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { PropModel } from '../../../core/items/propModel'
import { getBlock } from '../../../core/net/getBlock'
import { requestAndCache, singly } from '../../../core/net/requests'
import { isGuideStepPending, showFunGuideOnce } from '../../../core/player/guides'
import { lockedRequest } from '../../../core/player/lockedRequest'
import { UserInfoService } from '../../../core/player/userInfoService'
import { inSession, whileInSession } from '../../../core/session/onSessionEnd'
import type { RewardEntry } from '../../../core/types/records'
import { paramNumber } from '../../../core/util/param'
import { ItemQuality, setQualityColor } from '../../../core/view/format'
import type { DrawPrice, DrawSize } from '../../../shared/draws'
import { FunKey } from '../../../shared/funKey'
import { type HuntRow, huntPrice, huntTickets } from '../../../shared/hunts'
import { PropId } from '../../../shared/propIds'
import type { BadgeButton } from '../../../ui/details/badgeButton'
import { DrawButtons, nextPayment } from '../../../ui/draws/drawButtons'
import { PropItemSource } from '../../../ui/items/propItemData'
import { withCloudLoading, withLoading } from '../../../ui/loading/withLoading'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { ShopMainPanel } from '../../../ui/shop/shopMainPanel'
import { confirmRichText } from '../../../ui/views/confirms'
import { followPossessions } from '../../../ui/views/followPossessions'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setEnabled } from '../../../ui/widgets/greyed'
import { InlineIconParser } from '../../../ui/widgets/inlineIcons'
import { findMovies, showFinds } from './finds'
import { TreasureRewardPanel } from './treasureRewardPanel'

/**
 * The values are also positions in kinds, in the two radio buttons and in huntTickets, so they
 * must keep matching the order there.
 */
export enum ETreasureBoxType {
  NORMAL = 0,
  SENIOR = 1,
}

const NAME = 'treasure'
/**
 * The cache key that the opening request fills and that the price and the counter are read from.
 */
const BLOCK = 'Booty.getDrawInfo'

/** What differs between the two hunts. */
const kinds = [
  {
    table: 'booty_draw_json',
    limit: 'bootyDrawGuaranteed',
    free: 'free',
    counted: 'guaranteed',
    picture: 'bg_treasure_1_jpg',
    skin: 'TreasureNormalSkin',
    state: 'normal',
    found: 'treasure@purpleUp',
    quality: ItemQuality.PURPLE,
    scale: 1,
  },
  {
    table: 'booty_senior_draw_json',
    limit: 'bootySeniorDrawGuaranteed',
    free: 'sFree',
    counted: 'sGuaranteed',
    picture: 'bg_treasure_2_jpg',
    skin: 'TreasureSpecialSkin',
    state: 'super',
    found: 'treasure@goldUp',
    quality: ItemQuality.GOLD,
    scale: 1.2,
  },
] as const

/**
 * Milliseconds between the first visible find, or the end of the movies, and the reward panel.
 */
const rewardsAfter = 1000

/** Loads the ground of a hunt, once. */
export const loadTreasureBg = (type: ETreasureBoxType): Promise<unknown> =>
  resources.load(kinds[type].picture)

/** Hunts for treasures of the weapon's book: the usual one, and for grown players a senior one. */
export class TreasureBox extends UIComponent {
  /**
   * Removes a box that is already open, then opens a new one once draw info, both tables and the
   * first picture are there. If one of them fails, nothing opens.
   */
  static async show(): Promise<void> {
    for (const box of UI.getUIComponentAll<UIComponent>(ComponentType.Box))
      if (box.name === NAME) UI.remove(box)
    // Both tables are needed from the start, as the player can switch hunts without another load
    // and the price is read from them synchronously.
    const needs = [requestAndCache('bt.d', BLOCK), ...kinds.map(({ table }) => checkRes(table))]
    const info = await withCloudLoading([...needs, loadTreasureBg(ETreasureBoxType.NORMAL)]).catch(() => null)
    if (info) UIOpen.openBox(new TreasureBox())
  }

  declare btn_one: BadgeButton
  declare btn_ten: BadgeButton
  declare img_icon_one: Image
  declare lbl_num_one: Label
  declare img_icon_ten: Image
  declare lbl_num_ten: Label
  declare img_icon_1: Image
  declare grp_free: Group
  declare lbl_time: Label
  declare btn_reward: Button
  declare btn_shop: Button
  declare btn_close: Button
  declare g_rBtn: Group
  declare rbtn_1: RadioButton & { tip: RedPointView }
  declare rbtn_2: RadioButton & { tip: RedPointView }
  declare lbl_desc: Label
  declare cpt_top: Component
  declare container: Group
  declare lbl_num: Label
  declare g_ani: Group
  private type = ETreasureBoxType.NORMAL
  /**
   * A ground is built when its hunt is first chosen and then hidden or shown, so switching back
   * does not build it again.
   */
  private readonly grounds = new Map<ETreasureBoxType, Component>()
  private readonly buttons = new DrawButtons(this, () => this.refresh())
  /** What was found and has not been shown yet: the effects of it wait. */
  private found: RewardEntry[] | null = null
  /**
   * Ends the running movies when disposed, without calling their done callback.
   */
  private finds: Disposable | null = null
  /**
   * The pending timer of the reveal. While it is set, further calls to reveal soon change nothing.
   */
  private revealing: Disposable | null = null

  constructor() {
    super()
    this.name = NAME
    this.skinName = 'FullTreasureMainSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    // Both buttons share this one wrapped function, so a tap on either counts against the same
    // running hunt.
    const draw = singly((times: DrawSize) => this.draw(times))
    this.tap(this.btn_one, () => draw(1))
    this.tap(this.btn_ten, () => draw(10))
    this.tap(this.btn_reward, () => void TreasureRewardPanel.show(kinds[this.type].table))
    this.tap(this.btn_shop, () => void ShopMainPanel.show('booty'))
    this.tap(this.rbtn_1, () => this.choose(ETreasureBoxType.NORMAL))
    this.tap(this.rbtn_2, () => this.choose(ETreasureBoxType.SENIOR))
    this.rbtn_1.tip.funName = '普通寻宝'
    this.rbtn_2.tip.funName = '高级寻宝'
    this.disposeArr.push(FunUnlockManager.i.bindVisible(FunKey.gaojixunbao, this.g_rBtn), this.buttons)
    followPossessions(this, this.refresh, ['Bag.getList', BLOCK], 'user_gc_change')
    this.choose(ETreasureBoxType.NORMAL)
    if (isGuideStepPending(FunKey.xunbao)) showFunGuideOnce(FunKey.xunbao)
  }

  /**
   * Movies and timer are stopped first, so that a late callback cannot reveal a second time; the
   * rewards then come through the deferred call below.
   */
  override onExit(): void {
    this.finds?.dispose()
    this.revealing?.dispose()
    this.grounds.clear()
    // Some way led elsewhere in the middle: what was paid for is seen all the same.
    if (this.found) callLater(inSession(() => this.reveal()))
    releaseFeatureRes(
      'treasure',
      kinds.map(({ picture }) => picture),
      findMovies,
    )
  }

  private choose(type: ETreasureBoxType): void {
    this.type = type
    const { skin, state, found, quality } = kinds[type]
    const buttons = [this.rbtn_1, this.rbtn_2]
    // Set by hand because the first choice comes from onReady and not from a tap.
    buttons[type]!.selected = true
    this.lbl_desc.text = tr(found)
    setQualityColor(this.lbl_desc, quality)
    this.cpt_top.currentState = state
    if (!this.grounds.has(type)) {
      const ground = Object.assign(new Component(), { skinName: skin, percentWidth: 100, percentHeight: 100 })
      this.grounds.set(type, this.container.addChild(ground))
    }
    for (const [each, ground] of this.grounds) ground.visible = each === type
    this.refresh()
  }

  /**
   * Worked out anew at each read, so it follows the chosen hunt and the latest cached answer.
   * Without cached info the free value counts as 0.
   */
  private get price(): DrawPrice {
    const { table, free } = kinds[this.type]
    return huntPrice(this.type, getConfig<HuntRow>(table, 1), getBlock(BLOCK)?.[free] ?? 0)
  }

  private refresh(): void {
    const { limit, counted } = kinds[this.type]
    // Hunts left until the promised find: a limit of 30 with 7 counted gives 23. With 99 counted
    // it would be -69, which is shown as 0.
    const left = paramNumber(limit) - (getBlock(BLOCK)?.[counted] ?? 0)
    this.lbl_num.text = String(Math.max(0, left))
    this.btn_one.tip.visible = this.buttons.show(this.price, [
      tr('treasure@freeDraw'),
      tr('treasure@oneDraw'),
    ])
    // The badge of the tenfold hunt depends on tickets alone: 9 leave it off, 10 turn it on.
    this.btn_ten.tip.visible = PropModel.getNum(huntTickets[this.type]) >= 10
  }

  // Draws

  private async draw(times: DrawSize): Promise<void> {
    // The buttons are back a moment before the last finds are shown.
    if (this.found) return
    // Kept before the first wait, so that the request goes to the hunt whose price was read, even
    // if the other tab is chosen meanwhile.
    const { type } = this
    const payment = nextPayment(this.price, times)
    const useGc = payment !== 'free' && payment.propId === PropId.gc
    // Ingots are spent only after the player agrees; free hunts and those paid with tickets go
    // ahead without a question.
    if (useGc && !(await this.isAgreed(payment.num, times))) return
    // The movies are loaded before anything is paid, so the finds can fall as soon as the reply is
    // there. A failed load is logged and does not stop the hunt.
    await withLoading(Promise.all(findMovies.map((name) => resources.load(name)))).catch(console.error)
    // The two hunts take different parameters: the senior one the number of draws, the normal one
    // a flag for ten and whether ingots pay. The locked request also holds level changes back,
    // which reveal has to undo.
    const ask =
      type === ETreasureBoxType.SENIOR
        ? lockedRequest('bt.g', { times })
        : lockedRequest('bt.c', { isTen: times === 10, useGc })
    const reply = await whileInSession(ask)
    // A refusal, or a session that has ended, leaves nothing to show.
    if (!reply) return
    // From here until reveal clears it, draw returns at once. An empty list still counts as found,
    // so that reveal runs and lets the held changes go.
    this.found = reply.awards ?? []
    if (!this.found.length) tooltipTR('treasure@noGet')
    // Without finds, or if the box was closed while the request ran, the movies are skipped.
    if (this.isEnter && this.found.length) this.showFinds(this.found)
    else this.reveal()
  }

  private async isAgreed(cost: number, num: DrawSize): Promise<boolean> {
    if (!PropModel.hasEnoughGc(cost, true)) return false
    const icon = InlineIconParser.getSymbol(PropId.gc)
    const text = tr('treasure@confirmHead') + icon + tr('treasure@confirmTail', { cost, num })
    const answer = await confirmRichText(text, {
      horizontalCenter: 0,
      verticalCenter: 0,
      textAlign: 'center',
    })
    // The box may have been closed while the question was open, and then a yes no longer counts.
    return answer === 'yes' && this.isEnter
  }

  private showFinds(awards: readonly RewardEntry[]): void {
    // Comes before the movies start, since their end is what makes the buttons usable again.
    this.setBusy(true)
    this.finds = showFinds(this.g_ani, awards, {
      scale: kinds[this.type].scale,
      // Runs for each find that becomes visible, but the first call sets the timer and later ones
      // keep it. The rewards can therefore appear while the last finds still fall.
      shown: () => this.revealSoon(),
      // Also reached when no find has a movie or none reports that it is visible, so the rewards
      // come in those cases too.
      done: () => {
        this.setBusy(false)
        this.revealSoon()
      },
    })
  }

  /**
   * The close button is included, so the player does not leave by it during the movies. Other ways
   * out are handled in onExit.
   */
  private setBusy(isBusy: boolean): void {
    for (const part of [this.btn_close, this.btn_one, this.btn_ten, this.rbtn_1, this.rbtn_2])
      setEnabled(part, !isBusy)
  }

  private revealSoon(): void {
    // The timer belongs to the box's own list and ends with it.
    if (this.found) this.revealing ??= setTimeout(this.reveal, this, rewardsAfter, this.disposeArr)
  }

  /** New levels and power wait until the player has seen what he found. */
  private reveal(): void {
    const { found } = this
    // Cleared before anything is shown: a second call finds null and returns, and a new hunt
    // becomes possible.
    this.found = this.revealing = null
    if (!found) return
    const release = () => singleton(UserInfoService).lockChange(false)
    // Copies, so that the source mark does not end up in the server's reply.
    const awards = found.map((award) =>
      Object.assign({}, award, { source: PropItemSource.ARM_TREASURE_VIEW }),
    )
    const panel = CommonRewardPanel.show(awards)
    // The held changes are let go when the panel closes, or at once if there is none; otherwise
    // levels and power would stay held back.
    if (panel) panel.exit(release)
    else release()
  }
}
