/*
 * Shows one book with its level, grade, talent and properties, and either the cost of the next
 * level or the player level it waits for. refresh redraws the box from the book model when it
 * opens, when possessions change and after a successful strengthening. While a strengthening runs,
 * isStriking holds back the redraws that possessions would cause, until the effect ends or its
 * time limit passes. A refresh that finds a new quality starts the grade effect and locks touches
 * until that is over.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { display } from '../../../../framework/runtime/display'
import { put } from '../../../../framework/runtime/events'
import { functions } from '../../../../framework/runtime/functions'
import { singleton } from '../../../../framework/runtime/singleton'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { tryOpenFundTip } from '../../../core/activity/recharge'
import { withNext } from '../../../core/attributes/propertyRows'
import { playSound } from '../../../core/audio/sounds'
import { getItemIcon } from '../../../core/items/itemIcons'
import { getItemRow } from '../../../core/items/itemTables'
import { singly } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { getUserField } from '../../../core/player/userField'
import { getSessionValue } from '../../../core/session/sessionValues'
import { designScale } from '../../../core/util/design'
import { callLaterTwice } from '../../../core/view/delays'
import { setPaperColor, setStatusColor } from '../../../core/view/format'
import { setImageSource } from '../../../core/view/layout'
import { getGradeName } from '../../../core/view/wording'
import type { NewWuxueModel } from '../../../models/newWuxue/newWuxueModel'
import type { WuxueCardView } from '../../../models/newWuxue/wuxueCardView'
import { powerOf } from '../../../shared/power'
import { PropId } from '../../../shared/propIds'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { followPossessions } from '../../../ui/views/followPossessions'
import { lockTouch } from '../../../ui/views/touchLock'
import { setGrey } from '../../../ui/widgets/greyed'
import { setListData } from '../../../ui/widgets/listData'
import { playMovie } from '../../../ui/widgets/playMovie'
import { centreOf } from '../centreOf'
import { WuxueService } from '../wuxueService'
import { DeclarationBehavior } from './declarationBehavior'

/**
 * One string serves twice: as the key of a session value and as the event sent when that value is
 * 1.
 */
const GUIDE = 'wuxue_qianghua_guide_1'
/** By then the effect has ended, or never will. */
const longestEffect = 3000

/** One book: what it gives, and the next step. */
export class WuxueBookDetailBox extends UIComponent {
  declare contentNode: Group
  declare wuxue: DisplayObject & WuxueCardView
  declare lbl_name: Label
  declare lbl_lv: Label
  declare lbl_jie: Label
  declare lbl_talent: Label
  declare lbl_talentPro: Label
  declare lbl_zhanli1: Label
  declare lbl_gain: Label
  declare property_list: List
  declare lbl_des: Label
  declare grp_lv: Group
  declare btn_qianghua: Button
  declare img_quality: Image
  declare img_item: Image
  declare lbl_num: Label
  declare img_full: DisplayObject
  declare grp_tisheng: Group
  declare lbl_condition: Label
  declare btn_tisheng: Button

  private book!: NewWuxueModel
  /**
   * The quality at the last refresh; a difference from the book's present one starts the grade
   * effect.
   */
  private shownQuality = 0
  /**
   * Gives touches back. It is null while this box holds no lock, which showGrade also uses to tell
   * whether its effect has been dealt with.
   */
  private unlock: (() => void) | null = null
  /** The new level is seen when the blow that brings it has landed. */
  private isStriking = false

  constructor() {
    super()
    this.skinName = 'PanelWuxueDetailSkin'
    this.addBehavior(new DeclarationBehavior('PanelWuxueDetailSkin'))
  }

  override onReady(book: NewWuxueModel): void {
    this.book = book
    // Has to be set before the first refresh, or opening a book would play the grade effect.
    this.shownQuality = book.quality
    // The swipe view hides its books on this event; onExit sends false to show them again.
    this.disposeArr.push(callLaterTwice(() => put('hide_wuxue_view', true)))
    this.property_list.itemRenderer = PropertyRowItem
    this.tap(
      this.btn_qianghua,
      singly(() => this.strengthen()),
    )
    this.tap(this.btn_tisheng, this.seekExperience, this)
    const events = ['user_sc_add', 'after_shop_buy', 'chouka_awd_remove', 'card_num_change'] as const
    // Paying the cost can raise these events before the effect has landed. They are ignored
    // meanwhile, and the refresh at the end of the effect catches up.
    followPossessions(this, () => this.isStriking || this.refresh(), [], ...events)
    this.refresh()
    playMovie({ movie: 'wuxue_book_ske_json', parent: this.contentNode, x: 330, y: 560, context: this })
  }

  override onExit(): void {
    put('hide_wuxue_view', false)
    // Closing during the grade effect must free the touches here, or the lock would outlive the
    // box.
    this.release()
  }

  private refresh(): void {
    const { book, wuxue } = this
    const { quality, c } = book
    // The box itself has a name and a power, its cell the icon and the frame.
    book.refreshView(this as unknown as WuxueCardView)
    book.refreshView(wuxue)
    setPaperColor(this.lbl_name, quality)
    this.lbl_lv.text = tr('wuxue@lvLimit', { has: book.lv, max: book.curMaxLv })
    this.lbl_jie.text = getGradeName(quality)
    setPaperColor(this.lbl_jie, quality)
    const talent = book.talent()
    this.lbl_talent.text = tr(talent.c?.name ?? '')
    this.lbl_talentPro.text = String(talent.p.val)
    this.showValues()
    this.lbl_des.text = tr(c.info?.desc ?? '')
    this.showStep()
    // Has to be compared before shownQuality is overwritten on the next line.
    if (quality !== this.shownQuality) this.showGrade()
    this.shownQuality = quality
  }

  /** What the book gives, and what the next level would add to it and to the player's power. */
  private showValues(): void {
    const { book } = this
    const own = book.getPropertys()
    // At the highest level the book is compared with itself, so the gains are 0 and no row shows
    // an increase.
    const next = book.isMaxLv() ? own : book.atNextLevel(() => book.getPropertys())
    // Rows are paired by position, so both lists need the same properties in the same order. With
    // 120 now and 150 at the next level the gain is 30.
    const gains = own.map(({ num }, at) => next[at]!.num - num)
    setListData(
      this.property_list,
      own.map((row, at) => (gains[at] ? withNext(row, gains[at]) : row)),
    )
    // Taken by position: attack, defence, then health, which counts as 0 if the book has only two
    // rows.
    const [atk, def, health = 0] = gains
    // Health counts by quarters, of which the player may have some already.
    const { hp = 0 } = getUserField('attr') ?? {}
    // The health already held goes into both terms, so its own power cancels out and only what the
    // level adds remains.
    const gain = powerOf({ atk, def, hp: hp + health }) - powerOf({ hp })
    this.lbl_gain.text = gain > 0 ? `(+${gain})` : ''
  }

  /** What the next level takes. */
  private showStep(): void {
    const { book } = this
    const isFull = book.isMaxLv()
    // The box is in one of three states: full, ready to strengthen, or waiting for the player's
    // level. Each has its own parts, and the other two sets are hidden.
    const canStudy = !isFull && book.lvEnough()
    this.img_full.visible = isFull
    this.grp_lv.visible = this.btn_qianghua.visible = canStudy
    this.grp_tisheng.visible = this.btn_tisheng.visible = !isFull && !canStudy
    if (canStudy) {
      // Only the first cost is shown. lvupCost must return at least one entry here, since
      // destructuring an empty list would throw.
      const [{ propId, num, has }] = book.lvupCost() as [ReturnType<NewWuxueModel['lvupCost']>[number]]
      setGrey(this.btn_qianghua, has >= num)
      this.img_quality.source = `box_bg_${book.quality}_png`
      setImageSource(this.img_item, getItemIcon(propId), true)
      this.lbl_num.text = `${has}/${num}`
      setStatusColor(this.lbl_num, has >= num, true)
    } else if (!isFull) {
      const [lv, need] = [getUserField('lv'), book.lvupUserLvNeed()]
      this.lbl_condition.text = `${lv}/${need}`
      setStatusColor(this.lbl_condition, lv >= need, true)
    }
  }

  private showGrade(): void {
    // A lock that is still held is kept, so that a second call does not take another one that
    // nobody would release.
    this.unlock ??= lockTouch()
    // Called by the end of the movie and by the timer. Whichever comes first releases the lock;
    // the other finds it gone and returns, so the event is not sent twice.
    const done = () => {
      if (!this.unlock) return
      put('wuxue_grade_up_done')
      this.release()
    }
    const { x, y } = this.wuxue
    const place = { parent: this.wuxue.parent!, x: x + 72, y: y + 72 }
    playMovie({
      movie: 'wuxue_grade_ske_json',
      ...place,
      completeFunc: done,
      onceAutoDispose: true,
      context: this,
    })
    // Without this limit a movie that never reports its end would leave touches locked.
    void this.delayFun(done, longestEffect)
  }

  private release(): void {
    this.unlock?.()
    this.unlock = null
  }

  private async strengthen(): Promise<void> {
    if (!this.book.canLvUp(true)) return
    // Set before the request goes out, because possessions may change before the reply has been
    // handled.
    this.isStriking = true
    const reply = await singleton(WuxueService).qianghua(this.book.pos)
    // On success the flag stays set until the effect has landed. If the request failed or the box
    // has closed meanwhile, no effect will clear it, so it is cleared at once.
    if (reply && this.isEnter) this.celebrate()
    else this.isStriking = false
    // Depends on the reply alone, so the tip is also tried when the box has been closed.
    if (reply) tryOpenFundTip('skillFund')
  }

  private celebrate(): void {
    playSound('card_lvup_mp3')
    const { stage, stageW, stageH } = display
    // The movie's end and the timer both call this; once lets only the first of them through.
    const done = functions.once(() => {
      this.isStriking = false
      // Levels, costs and properties change on screen here, and a risen quality starts the grade
      // effect from within this call.
      this.refresh()
      const { contentNode: parent } = this
      // The label's centre is converted to coordinates of contentNode, because the effect is added
      // there and not to the label.
      const place = { parent, ...centreOf(this.lbl_name, parent) }
      playMovie({ movie: 'wuxue_light_ske_json', ...place, onceAutoDispose: true, context: this })
      if (getSessionValue(GUIDE) === 1) put(GUIDE)
    })
    void this.delayFun(done, longestEffect)
    // This effect is added to the stage, not to the box, and placed at the middle of the screen.
    playMovie({
      movie: 'wuxue_bullet_ske_json',
      parent: stage,
      x: stageW / 2,
      y: stageH / 2,
      scale: designScale(),
      completeFunc: done,
      onceAutoDispose: true,
      context: this,
    })
  }

  /** The player's own level is too low. */
  private seekExperience(): void {
    // The box goes first, whether or not the item has a getway entry to open the bag with.
    UI.remove(this)
    if (getItemRow(PropId.exp)?.getway) void OpenModule.openBag('getway', PropId.exp)
  }
}
