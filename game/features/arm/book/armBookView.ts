/*
 * Holds the two pages of the book, the list by grades and the suits, with the total power above
 * them and the button that raises treasures. showPage() builds a page at its first use, puts it
 * into the view stack and ends in refresh(), which also runs when the watched book or bag data
 * change. The filter's check box is the source for the list: a new list takes its state at
 * construction, an existing one through its filter property.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { Event } from '../../../../engine/events/event'
import type { ViewStack } from '../../../../engine/ui/lists'
import { tr } from '../../../../framework/data/locale'
import { Component } from '../../../../framework/ui/component'
import type { RedPointView } from '../../../../framework/ui/redPointView'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { CheckBox, RadioButton } from '../../../../framework/ui/widgets/toggles'
import { addDisposableListener } from '../../../core/util/disposables'
import { ArmBookModel } from '../../../models/arm/armBookModel'
import { explainPower, type FigureTip, figure } from '../../../ui/widgets/powerFigures'
import { ArmTreasuryItem } from '../suits/armTreasuryItem'
import { ArmBookItem } from './armBookItem'
import { canRise, raiseAll } from './raiseAll'
import { watchBook } from './watchBook'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** The button over the book's lower end, which its list keeps clear of. */
    getLevelGroup: true
  }
}

enum ArmBookPage {
  BOOK = 0,
  TREASURY = 1,
}

/**
 * A tab whose red point gets its function name in onReady().
 */
type Tab = RadioButton & { tip: RedPointView }

/** The treasures that the player collects: all by their grades, and the suits that they form. */
export class ArmBookView extends Component {
  declare rbtn_0: Tab
  declare rbtn_1: Tab
  declare vs_cm: ViewStack
  declare img_top_excessive: DisplayObject
  declare btn_zhanli: Button & { lbl_num: Label }
  declare g_tip: FigureTip
  declare g_level: DisplayObject
  declare btn_level_up: Button
  declare btn_getway: Button
  declare g_filter: DisplayObject
  declare btn_filter: CheckBox

  /**
   * Null until the page is first shown, and again after the exit.
   */
  private book: ArmBookItem | null = null
  private suits: ArmTreasuryItem | null = null
  /**
   * True while raiseAll() runs, so that a second tap can't start another round beside it.
   */
  private isRaising = false

  constructor(private lastSelected = ArmBookPage.BOOK) {
    super()
    this.skinName = 'ArmLLBookSkin'
  }

  override onReady(): void {
    const { rbtn_0, rbtn_1, btn_filter } = this
    rbtn_0.tip.funName = '神兵图鉴|图鉴'
    rbtn_1.tip.funName = '神兵图鉴|奇宝'
    this.disposeArr.push(
      addDisposableListener(rbtn_0.group!, Event.CHANGE, () =>
        this.showPage(rbtn_1.selected ? ArmBookPage.TREASURY : ArmBookPage.BOOK),
      ),
      addDisposableListener(btn_filter, Event.CHANGE, this.filter, this),
    )
    // Whoever has none yet sees what there is.
    btn_filter.selected = ArmBookModel.getAll().some((entry) => entry.has())
    // Both buttons lead to raise(); refresh() shows one of them at a time, depending on whether
    // something can be raised.
    for (const button of [this.btn_level_up, this.btn_getway]) this.tap(button, () => void this.raise())
    this.on('getLevelGroup', () => this.btn_level_up)
    explainPower(this, this.btn_zhanli, this.g_tip, powerFigures)
    watchBook(this, () => this.refresh(), ['Booty.getList', 'Bag.getList'])
    // Selects the tab of the page given to the constructor, or of the one last shown, since
    // lastSelected outlives the exit.
    const tab = this.lastSelected === ArmBookPage.TREASURY ? rbtn_1 : rbtn_0
    tab.selected = true
    // No list exists at this point, so this just sets the label; showPage() then builds the list
    // with the state of the check box.
    this.filter()
    this.showPage(this.lastSelected)
  }

  /**
   * Empties the stack and drops both pages together. A reference kept here would make the next
   * opening select a page that is no longer in the stack.
   */
  override onExit(): void {
    this.vs_cm.removeChildren()
    this.book = this.suits = null
  }

  private showPage(page: ArmBookPage): void {
    const isBook = page === ArmBookPage.BOOK
    this.vs_cm.selectedChild = isBook ? this.bookPage() : this.suitsPage()
    // Filter, level button and upper overlay belong to the list by grades and are hidden over the
    // suits.
    for (const part of [this.g_filter, this.g_level, this.img_top_excessive]) part.visible = isBook
    this.lastSelected = page
    this.refresh()
  }

  private bookPage(): ArmBookItem {
    if (this.book) return this.book
    // Handing the state of the check box to the constructor spares the new list a second refresh
    // through its setter.
    this.book = Object.assign(new ArmBookItem(this.btn_filter.selected), filling)
    return this.vs_cm.addChild(this.book)
  }

  private suitsPage(): ArmTreasuryItem {
    this.suits ??= this.vs_cm.addChild(Object.assign(new ArmTreasuryItem(), filling))
    return this.suits
  }

  private refresh(): void {
    const { normal, master } = totalPower()
    // The number on the button is the sum of both kinds of power, which powerFigures() lists
    // separately.
    this.btn_zhanli.lbl_num.text = String(normal + master)
    const isReady = ArmBookModel.getAll().some(canRise)
    this.btn_level_up.visible = isReady
    this.btn_getway.visible = !isReady
  }

  /** Only what the player has, or everything. */
  private filter(): void {
    const { selected } = this.btn_filter
    this.btn_filter.label = tr(selected ? 'arm@selectHas' : 'arm@selectAll')
    // The setter redraws the list by itself if the value has changed. Without a list there is
    // nothing to do, as bookPage() reads the check box later.
    if (this.book) this.book.filter = selected
  }

  private async raise(): Promise<void> {
    if (this.isRaising) {
      tooltipTR('main@wait')
      return
    }
    // Set before the first await, so a tap that comes while the request is under way gets the hint
    // to wait.
    this.isRaising = true
    try {
      await raiseAll()
    } finally {
      // Runs after a failure too; otherwise one failed attempt would block the button for as long
      // as this view is used.
      this.isRaising = false
    }
  }
}

/**
 * Stretches a page over the whole view stack.
 */
const filling = { left: 0, right: 0, top: 0, bottom: 0 }

function totalPower(): { normal: number; master: number } {
  // The power of the groups is added as one more item of the same shape, so both sums below
  // include it.
  const powers = [...ArmBookModel.getAll().map((entry) => entry.getPower()), ArmBookModel.getGroupPower()]
  return {
    normal: powers.reduce((sum, { normalPower }) => sum + normalPower, 0),
    master: powers.reduce((sum, { masterPower }) => sum + masterPower, 0),
  }
}

/**
 * Works out the figures anew at each call, so they match the treasures at that moment.
 */
function powerFigures() {
  const { normal, master } = totalPower()
  // Turns a factor into a whole percentage: 0.125 gives 12.5, which is rounded to 13%.
  const percent = (key: 'atk' | 'def' | 'hp') =>
    `${Math.round(100 * ArmBookModel.getArmFactor(ArmBookModel.mmaster, key))}%`
  return [
    figure('arm@bookPowerBase', normal),
    figure('arm@masterAtk', percent('atk')),
    figure('arm@masterDef', percent('def')),
    figure('arm@masterHp', percent('hp')),
    figure('arm@masterPower', master),
  ]
}
