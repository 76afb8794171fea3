/*
 * Shows the weapon at its present grade or a later form, and pays for the next grade. refresh is
 * the central redraw for data events, arrows and finished steps, and leaves bar, button and
 * deadline to showStep. A paid step runs from strengthen through hold and celebrate to
 * showOutcome, which opens the plain result or the promotion. The release field carries the
 * matching unlock through that path and also tells that a step is under way.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { resources } from '../../../../engine/resource/resourceManager'
import type { ProgressBar } from '../../../../engine/ui/controls'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { functions } from '../../../../framework/runtime/functions'
import { singleton } from '../../../../framework/runtime/singleton'
import { Component } from '../../../../framework/ui/component'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { tryOpenFundTip } from '../../../core/activity/recharge'
import { playSound } from '../../../core/audio/sounds'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { showFunGuideOnce } from '../../../core/player/guides'
import { getUserField } from '../../../core/player/userField'
import { UserInfoService } from '../../../core/player/userInfoService'
import { whileInSession } from '../../../core/session/onSessionEnd'
import { Countdown } from '../../../core/time/countdown'
import { serverNow } from '../../../core/time/serverClock'
import type { RewardEntry } from '../../../core/types/records'
import { BROWN, DEEP_GREEN, DEEP_RED } from '../../../core/view/colours'
import { disposeNull } from '../../../core/view/delays'
import { getQualityColor } from '../../../core/view/format'
import { setShownInLayout } from '../../../core/view/layout'
import { toChineseNumber } from '../../../core/view/wording'
import { ArmDataManager } from '../../../models/arm/armDataManager'
import { FunKey } from '../../../shared/funKey'
import type { WeaponGradeRow } from '../../../shared/growth/rows/shenbing'
import { powerOf } from '../../../shared/power'
import { PropId } from '../../../shared/propIds'
import { closed } from '../../../ui/growth/closed'
import type { ArmView } from '../../../ui/items/armView'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { lockTouch } from '../../../ui/views/touchLock'
import { setGrey } from '../../../ui/widgets/greyed'
import { setListData } from '../../../ui/widgets/listData'
import type { MovieView } from '../../../ui/widgets/movieView'
import { playMovie } from '../../../ui/widgets/playMovie'
import { explainPower, type Figure, type FigureTip, figure } from '../../../ui/widgets/powerFigures'
import { tapTip } from '../../../ui/widgets/powerTip'
import { floatBob } from '../../../ui/widgets/tweenEffects'
import { WeaponPicture } from '../weaponPicture'
import { ArmPreviewBox } from './armPreviewBox'
import { ArmPromotionView } from './armPromotionView'
import { ArmResultView } from './armResultView'
import { ArmStarItem } from './armStarItem'
import { BarFullEffect } from './barFullEffect'
import { attributeRows, attributesOf, gradeRows, masterRow, nextStep, wayTo } from './grades'

/**
 * The data of the star list; star 3 is the cell at index 2.
 */
const stars = [1, 2, 3, 4, 5]
/** From the reply on, until the player may go on and hears of the new power. */
const celebrationMs = 1100
const formDelayMs = 350
/** By then the bar's light has passed, or never will. */
const longestSweepMs = 1500
/** From the top of the hanging weapon to its middle. */
const toMiddle = 300
/**
 * In seconds, the unit of the server's clock here.
 */
const twoDays = 172_800

/**
 * The outline colours of the bar's text, by whether the next step can be taken.
 */
const barColours = { ready: 0xbe601b, short: BROWN }
const clearingColours = { far: DEEP_GREEN, near: DEEP_RED }

/** The first page: the weapon, and what its next grade takes. */
export class ArmIntensifyView extends Component {
  declare mv: MovieView
  declare com_arm: ArmView & UIElement
  declare btn_zhanli: Button & { lbl_num: Label }
  declare g_tip: FigureTip
  declare img_name: Image
  declare img_tip: DisplayObject
  declare gp_tip: DisplayObject
  declare lbl_des: Label
  declare lbl_des_next: Label
  declare img_arrow_left: UIElement
  declare img_arrow_right: UIElement
  declare list_star: List
  declare lbl_level: Label
  declare lbl_counter: Label
  declare list_shuxing: List
  declare list_shuxing_2: List
  declare progressBar: ProgressBar & { labelDisplay: Label; grp_ani: Group }
  declare lbl_tip: Label
  declare btn_qianghua: Button & { mv_1: MovieView }
  declare img_max: DisplayObject
  declare btn_yulan: Component & { cop_pos_next_1: ArmView; lbl_jindu: Label }

  private readonly masteries = ArmDataManager.Instance
  /** How many forms ahead of the player's own the page shows. */
  private page = 0
  /**
   * Settled when the page opens and kept for the visit, even after the first grade has been
   * gained.
   */
  private isFirstTime = false
  /**
   * Made in onReady, which is why later uses take it for granted.
   */
  private light: BarFullEffect | null = null
  private readonly weapon = new WeaponPicture()
  private readonly aim = new WeaponPicture()
  private clearing: Countdown | null = null
  /**
   * Set from before the request until the locks are given back; null means that no step is under
   * way.
   */
  private release: (() => void) | null = null

  constructor() {
    super()
    this.skinName = 'ArmIntensifySkin'
  }

  override onReady(): void {
    this.list_star.itemRenderer = ArmStarItem
    for (const list of [this.list_shuxing, this.list_shuxing_2]) list.itemRenderer = PropertyRowItem
    this.tap(this.img_arrow_left, () => this.lookAhead(-1))
    this.tap(this.img_arrow_right, () => this.lookAhead(1))
    // One singly wrapper serves all taps, as each step spends items.
    this.tap(
      this.btn_qianghua,
      singly(() => this.strengthen()),
    )
    this.tap(this.btn_yulan, () => ArmPreviewBox.show())
    this.disposeArr.push(tapTip(this, this.img_tip, this.gp_tip))
    explainPower(this, this.btn_zhanli, this.g_tip, () => this.figures())
    this.disposeArr.push(floatBob(this.com_arm, { offsetY: -10, duration: 1500 }))
    // Has to exist before the refresh at the end of this method, because showStep plays it.
    this.light = new BarFullEffect('bar_finish_1_ske_json', this.progressBar.grp_ani, this.disposeArr)
    cache.onChange('Bag.getList', this.refresh, this, this.disposeArr)
    for (const event of ['user_lv_change', 'user_armTs_change'] as const) this.on(event, this.refresh, this)
    this.on('user_arm_change', this.follow, this)
    this.isFirstTime = !getUserField('arm')
    if (this.isFirstTime) showFunGuideOnce(FunKey.arm)
    this.refresh()
  }

  override onExit(): void {
    // The page may close before the timers have run, and touch and user changes would then stay
    // locked.
    this.release?.()
    for (const picture of [this.weapon, this.aim]) picture.dispose()
    this.clearing = disposeNull(this.clearing)
  }

  private lookAhead(step: number): void {
    // With four forms the page stays between 0 and 3. An empty list gives -1, for which refresh
    // falls back to the present grade.
    this.page = Math.min(Math.max(0, this.page + step), this.masteries.armGradeIds.length - 1)
    this.refresh()
  }

  // What shows

  /** A grade whose answer was lost comes by itself, and with it perhaps a tier. */
  private follow(): void {
    // During a step this is left to promote, which brings the mastery up to date once the outcome
    // is due.
    if (!this.release) this.masteries.onUpDateMaster()
    this.refresh()
  }

  /**
   * Draws the grade of the chosen page. The part below the early return belongs to the player's
   * own grade alone.
   */
  private refresh(): void {
    const rows = gradeRows()
    const now = getUserField('arm')
    const shown = this.masteries.armGradeIds[this.page] ?? now
    const grade = rows[shown]!
    const isAhead = shown !== now
    this.setState(isAhead ? 'next' : 'now')
    this.img_arrow_left.visible = isAhead
    // Gone once the shown form is that of the last grade, as no other form follows.
    this.img_arrow_right.visible = grade.icon !== rows.at(-1)!.icon
    // From a form ahead this arrow takes no touch, which leaves the way back.
    this.img_arrow_right.touchEnabled = !isAhead
    setGrey(this.img_arrow_right, !isAhead)
    this.lbl_counter.text = String(getUserField('gasKill') ?? 0)
    const { nextArmMaster } = this.masteries
    this.aim.show(this.btn_yulan.cop_pos_next_1, nextArmMaster, false)
    this.btn_yulan.lbl_jindu.text = wayTo(nextArmMaster)
    setListData(this.list_star, stars)
    this.weapon.show(this.com_arm, shown)
    this.lbl_level.text = String(grade.showLv)
    this.lbl_des.text = this.lbl_des_next.text = tr(grade.desc)
    this.img_name.source = `img_arm_main_${grade.subIcon}_png`
    this.mv.visible = !isAhead
    const attributes = attributesOf(grade)
    setListData(isAhead ? this.list_shuxing_2 : this.list_shuxing, attributeRows(attributes))
    // No step can be taken from a later form, so its power, bar and deadline are not worked out.
    if (isAhead) return
    this.btn_zhanli.lbl_num.text = String(powerOf(attributes.total))
    this.showStep(grade)
  }

  /**
   * Explains the power of the player's own grade, whichever form the page shows. Without a mastery
   * tier the percentages read 0%.
   */
  private figures(): Figure[] {
    const { base, bonus } = attributesOf(gradeRows()[getUserField('arm')]!)
    const tier = masterRow(this.masteries.curArmMaster)
    return [
      figure('arm@basePower', powerOf(base)),
      figure('arm@masterAtk', `${tier?.atkPer ?? 0}%`),
      figure('arm@masterDef', `${tier?.defPer ?? 0}%`),
      figure('arm@masterHp', `${tier?.hpPer ?? 0}%`),
      figure('arm@masterPower', powerOf(bonus)),
    ]
  }

  /**
   * Shows what the next step takes. No step means that the last grade is reached: the button gives
   * way to img_max and the bar stands full.
   */
  private showStep(grade: WeaponGradeRow): void {
    const { progressBar: bar, btn_qianghua: button, lbl_tip: tip } = this
    const step = nextStep()
    const has = PropModel.getNum(PropId.ArmIntensify)
    const isReady = !!step?.isPossible
    // With 25 in the bag and a need of 40 this reads 25/40. A step that needs nothing has no text,
    // and without a step the number in the bag stands alone.
    const text = step ? (step.need ? `${has}/${step.need}` : '') : String(has)
    bar.labelFunction = () => text
    // A need of 0 or a missing step would give a maximum of 0, so 1 is used. The bar is then empty
    // for a free step and full, 1 of 1, without any step.
    bar.maximum = step?.need || 1
    bar.value = step?.need === 0 ? 0 : step ? has : 1
    bar.labelDisplay.strokeColor = isReady ? barColours.ready : barColours.short
    this.light!.play(isReady)
    this.img_max.visible = !step
    button.visible = !!step
    // celebrate switches the button off, and this is where it comes back.
    button.enabled = true
    button.label = step?.need ? 'arm@info3' : 'arm@info4'
    this.showGlow(isReady)
    // Has to go before a new one is made, or two countdowns would write into the same label.
    this.clearing = disposeNull(this.clearing)
    // The items would do, but the player's level is too low.
    const isHeldBack = !!step && !step.isLevelReached && has >= step.need
    setShownInLayout(tip, !!step && (grade.countDown > 0 || isHeldBack))
    tip.text = ''
    tip.textColor = clearingColours.near
    // A deadline goes before the hint about the level. If the deadline is not running, the tip
    // keeps the empty text set above.
    if (step && grade.countDown) this.awaitClearing(grade.countDown)
    else if (isHeldBack) tip.text = tr('arm@tip13', { lv: step.level })
  }

  private showGlow(isReady: boolean): void {
    const { mv_1: glow } = this.btn_qianghua
    glow.visible = isReady
    glow.file = isReady ? 'button_2_ske_json' : ''
  }

  /** What is not spent in time is lost. */
  private awaitClearing(period: number): void {
    // A time still to come is the end itself, while one that has passed is the start of the
    // period. With now at 1000 and a period of 600, 1200 ends at 1200, 700 ends at 1300, and 300
    // would have ended at 900, so nothing is started.
    const since = getUserField('armTs')
    const now = serverNow()
    const endTime = since > now ? since : since + period
    // One that is over would only begin the next one at once, for ever.
    if (!since || endTime <= now) return
    this.lbl_tip.textColor = endTime - now > twoDays ? clearingColours.far : clearingColours.near
    this.clearing = new Countdown({
      component: this.lbl_tip,
      endTime,
      trKey: 'main@sbclean',
      isAct: true,
      complete: () => this.refresh(),
    })
  }

  // What the button does

  private async strengthen(): Promise<void> {
    const step = nextStep()
    // The items are checked before the level, so the level is mentioned to those who have enough
    // of them.
    if (!step || !PropModel.hasEnough(PropId.ArmIntensify, step.need, true)) return
    if (!step.isLevelReached) {
      tooltipTR('arm@tip13', { lv: step.level })
      return
    }
    // Read before the request, because celebrate takes the field's later value as the new grade.
    const former = getUserField('arm')
    this.hold()
    const reply = await paidRequest('u.v')
    // Without a reply nothing is celebrated, so the lock has to be given back right here.
    if (!isReply(reply)) {
      if (this.isFirstTime) put('shenbing_result_close')
      this.release?.()
      return
    }
    tryOpenFundTip('killFund')
    // If the page was left during the request, onExit has already given the lock back and nothing
    // is played.
    if (this.isEnter) this.celebrate(former, reply.awds)
  }

  /** New power is told after the movie. Every way out of the page gives back what it has taken. */
  private hold(): void {
    const service = singleton(UserInfoService)
    service.lockChange(true)
    this.release = () => {
      // Emptied first, so that a later call through the field finds nothing to give back twice.
      this.release = null
      service.lockChange(false)
    }
  }

  /**
   * Plays the effects of a gained grade and sees to it that the outcome is shown once. It expects
   * the user's arm field to hold the new grade already.
   */
  private celebrate(former: number, awards?: RewardEntry[]): void {
    const rows = gradeRows()
    const [before, after] = [rows[former]!, rows[getUserField('arm')]!]
    // Stays off until showStep runs again, which keeps a second step from starting in between.
    this.btn_qianghua.enabled = false
    this.showGlow(false)
    // The release made by hold is taken along into a new one, so that a single call gives back the
    // touch and the lock on user changes. The inner one also empties the field.
    const [unlock, release] = [lockTouch(), this.release]
    this.release = () => {
      unlock()
      release?.()
    }
    // Both the end of the light and the time limit call this. Whichever comes first shows the
    // outcome, and the other does nothing.
    const showOutcome = functions.once(() => this.showOutcome(former, awards))
    this.light!.play(!!nextStep()?.isPossible, true, showOutcome)
    void this.delayFun(showOutcome, longestSweepMs)
    // This does not wait for the outcome: touch returns after 1100 ms, even if the light takes
    // until the limit of 1500.
    void this.delayFun(() => this.release?.(), celebrationMs)
    const star = this.list_star.getChildAt(after.star - 1) as ArmStarItem | undefined
    star?.kindle()
    // The movie belongs to a new look, so a step that adds a star to the same form goes without
    // it.
    if (before.icon !== after.icon || before.subIcon !== after.subIcon)
      void this.delayFun(() => this.playForm(), formDelayMs)
    playSound('normal_lvup_mp3')
  }

  private playForm(): void {
    // The weapon bobs up and down, so the movie starts from where it hangs at this moment. A y of
    // 200 puts the movie at 500.
    const { x, y } = this.com_arm
    playMovie({
      movie: 'weapon_upgrade_3_ske_json',
      parent: this.com_arm.parent!,
      x,
      y: y + toMiddle,
      pool: false,
      onceAutoDispose: true,
      context: this,
    })
  }

  private showOutcome(former: number, awards?: RewardEntry[]): void {
    const { masteries } = this
    // The tiers are worked out from the two grades, because the mastery kept in masteries has not
    // been brought up to date yet.
    if (masteries.getArmMasterByLv(former) === masteries.getArmMasterByLv(getUserField('arm')))
      void ArmResultView.show()
    else void this.promote(awards)
    // Runs without waiting for the views opened above, and brings the button back through
    // showStep.
    this.refresh()
  }

  /**
   * Opens the promotion and then the rewards. The mastery is updated first, since the title below
   * is made from the new tier.
   */
  private async promote(awards?: RewardEntry[]): Promise<void> {
    this.masteries.onUpDateMaster()
    // A picture that fails to load is logged and no more, so the promotion still opens.
    await whileInSession(resources.load('tip_common_jinsheng_bg_2_png').catch(console.warn))
    const { quality = 1 } = this.masteries.ArmMasterC ?? {}
    // The rewards wait until the player has closed the promotion, or they would cover it.
    await closed(ArmPromotionView.show())
    const title = { jie: toChineseNumber(quality), color: getQualityColor(quality) }
    CommonRewardPanel.show(awards, tr('main@armMasterAwd', title))
  }
}
