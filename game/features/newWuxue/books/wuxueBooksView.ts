/*
 * Shows the books in cells beside the chart and keeps them, and two buttons of the surrounding
 * page, in step with the models. A tapped cell opens its book in a box; one button strengthens the
 * books together. Both ways call before() on the mastery model before anything can change, and
 * look at the mastery again afterwards. Strengthening together also notes the old levels and
 * qualities, so that only cells that changed play an effect.
 */
import { cache } from '../../../../framework/data/cache'
import { put } from '../../../../framework/runtime/events'
import { singleton } from '../../../../framework/runtime/singleton'
import type { Component } from '../../../../framework/ui/component'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { tryOpenFundTip } from '../../../core/activity/recharge'
import { playSound } from '../../../core/audio/sounds'
import { PropModel } from '../../../core/items/propModel'
import { singly } from '../../../core/net/requests'
import { loadPictures } from '../../../core/util/loadPictures'
import { NewWuxueModel, WuxueLack } from '../../../models/newWuxue/newWuxueModel'
import type { WuxueCardView } from '../../../models/newWuxue/wuxueCardView'
import { WuxueMasterModel } from '../../../models/newWuxue/wuxueMasterModel'
import { closed } from '../../../ui/growth/closed'
import { GradeUpProgressBox } from '../../../ui/growth/gradeUpProgressBox'
import { withLoading } from '../../../ui/loading/withLoading'
import { LivePage } from '../../../ui/views/livePage'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setGrey } from '../../../ui/widgets/greyed'
import { playMovie } from '../../../ui/widgets/playMovie'
import { centreOf } from '../centreOf'
import { checkMaster, tellTier } from '../master/checkMaster'
import { SideRows } from '../sideRows'
import { WuxueEvents } from '../wuxueEvents'
import { WuxueService } from '../wuxueService'
import { WuxueBookDetailBox } from './wuxueBookDetailBox'

/** Stands for the cards of all books. */
const ANY_CARD = 19999
/**
 * Milliseconds between starting the grade effects and checking the mastery, so that a progress box
 * does not cover them at once.
 */
const masterDelay = 1000

/** The lines of the chart end here. */
const anchors = [
  { x: 423, y: 284 },
  { x: 456, y: 402 },
  { x: 422, y: 520 },
  { x: 456, y: 637 },
  { x: 423, y: 755 },
  { x: 456, y: 872 },
]

type BookItem = Component & WuxueCardView & { lbl_lv: Label }

/** The player's six books. All of them can be strengthened at once, and each by itself when it is opened. */
export class WuxueBooksView extends LivePage {
  declare comp_1: BookItem
  /**
   * The swipe view reads these to end the chart's lines at the rows.
   */
  readonly anchors = anchors
  private items: BookItem[] = []
  private rows: SideRows | null = null

  /** Both buttons stand on the page around this view. */
  constructor(private readonly buttons: { btn_onekey: Button; btn_get: Button }) {
    super()
    this.skinName = 'ViewWuxueSkin'
  }

  override onReady(): void {
    const { btn_onekey, btn_get } = this.buttons
    // Position counts from 0 and skin names from 1, so the first anchor belongs to comp_1. The
    // same position also finds the book in the model's list.
    this.items = anchors.map((_, at) => this.getView(`comp_${at + 1}`))
    this.rows = new SideRows(this.items, { away: -32, arrive: 290 })
    this.disposeArr.push(this.rows)
    this.tap(btn_onekey, this.strengthenAll)
    this.tap(btn_get, () => PropModel.hasEnough(ANY_CARD, 1_000_000, true))
    // Sent when a turn begins: true means that the meridians are coming. Otherwise the rows are
    // hidden first, to be brought in once the turn has ended.
    this.on(WuxueEvents.wuxue_tab_select_start, (leaves: boolean) =>
      leaves ? this.rows?.leave() : this.rows?.hide(),
    )
    this.on(WuxueEvents.wuxue_tab_select, (isLeft: boolean) => {
      if (isLeft) return
      this.rows?.arrive()
      this.onActive()
    })
    // Other names are handed back unchanged, as the swipe view does with names it does not know.
    this.on('get_comp_by_name', (name) => (name === 'guide_wuxue_item1' ? this.comp_1.img : name))
    const events = ['user_sc_add', 'after_shop_buy', 'chouka_awd_remove', 'card_num_change'] as const
    for (const event of events) this.on(event, this.refreshLater, this)
    this.on(WuxueEvents.property_change, this.refreshLater, this)
    cache.onChange('Bag.getList', this.refreshLater, this, this.disposeArr)
    this.refresh()
    checkMaster()
  }

  /** The book under a finger opens. */
  checkClick(stageX: number, stageY: number): void {
    // Takes stage coordinates. The result is -1 when the finger was beside the cells, and nothing
    // opens.
    const at = this.items.findIndex((item) => item.hitTest(stageX, stageY))
    if (at >= 0) this.open(at)
  }

  protected override refresh(): void {
    const { btn_onekey, btn_get } = this.buttons
    // Needs a cell for every book in the list, as both are matched by position.
    for (const [at, book] of NewWuxueModel.getList().entries()) book.refreshView(this.items[at]!)
    // Exactly one of the two buttons shows. The one for getting cards appears only when no book
    // can be raised and cards are what is lacking.
    btn_get.visible = !NewWuxueModel.canLvUp() && NewWuxueModel.lackType() === WuxueLack.cards
    btn_onekey.visible = !btn_get.visible
    setGrey(btn_onekey, NewWuxueModel.onekey())
    void tellTier()
  }

  private readonly open = singly(async (at: number) => {
    if (at === 0) put('btn_click', { name: 'guide_wuxue_item1' })
    await withLoading(loadPictures('wuxueDetail'))
    // The view may have been left while the pictures were loading.
    if (!this.isEnter) return
    singleton(WuxueMasterModel).before()
    // Waits until the box has closed, so the check that follows covers every level gained inside
    // it.
    await closed(UIOpen.openBox(new WuxueBookDetailBox(), NewWuxueModel.getList()[at]))
    GradeUpProgressBox.check(checkMaster)
  })

  private readonly strengthenAll = singly(async () => {
    // Nothing is sent when no book can rise; the player is told what is lacking instead.
    if (!NewWuxueModel.canLvUp()) {
      NewWuxueModel.lackTip()
      return
    }
    const books = NewWuxueModel.getList()
    // Copies the numbers, because the models themselves may be updated in place by the time the
    // reply is handled.
    const before = books.map(({ lv, quality }) => ({ lv, quality }))
    singleton(WuxueMasterModel).before()
    const reply = await singleton(WuxueService).onekeyQH()
    if (reply && this.isEnter) this.celebrate(before)
    tryOpenFundTip('skillFund')
  })

  private celebrate(before: { lv: number; quality: number }[]): void {
    playSound('card_lvup_mp3')
    let hasRisen = false
    for (const [at, { lv, quality }] of NewWuxueModel.getList().entries()) {
      const item = this.items[at]!
      const effect = { parent: item, context: this, onceAutoDispose: true }
      // A cell may play both effects: one for a new level, and one more for a new quality.
      if (lv !== before[at]!.lv)
        playMovie({ ...effect, movie: 'wuxue_light_ske_json', ...centreOf(item.lbl_lv, item) })
      if (quality === before[at]!.quality) continue
      hasRisen = true
      playMovie({ ...effect, movie: 'wuxue_grade_ske_json', x: 55, y: 60 })
    }
    // One check is enough however many books rose, and none is made when only levels changed.
    if (hasRisen) void this.delayFun(() => GradeUpProgressBox.check(checkMaster), masterDelay)
  }
}
