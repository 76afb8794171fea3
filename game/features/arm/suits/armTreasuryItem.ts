/*
 * Shows one suit of treasures at a time, with its members, its power, what it gives, and a strip
 * of tabs for choosing another. The selected id is the state that refresh works from, so a chosen
 * tab and a change in the watched book both end there. place and showArrows follow sizes and
 * scrolling instead, and run apart from refresh.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { Event, PropertyEvent } from '../../../../engine/events/event'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { Scroller } from '../../../../engine/ui/scroller'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { display } from '../../../../framework/runtime/display'
import { pull } from '../../../../framework/runtime/events'
import { Component } from '../../../../framework/ui/component'
import type { BitmapLabel, Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { addDisposableListener, addItemTapListener } from '../../../core/util/disposables'
import { callLaterTwice } from '../../../core/view/delays'
import { ItemQuality, setQualityColor } from '../../../core/view/format'
import { ArmBookModel } from '../../../models/arm/armBookModel'
import { PropItemSource } from '../../../ui/items/propItemData'
import { setListData } from '../../../ui/widgets/listData'
import type { MovieView } from '../../../ui/widgets/movieView'
import { showStars } from '../../../ui/widgets/stars'
import { memberNames, suitLines } from '../book/texts'
import { watchBook } from '../book/watchBook'
import { markup, showLine } from '../detail/armBookDetailItem'
import { ArmBookDetailPanel } from '../detail/armBookDetailPanel'
import { playWhile, showPreciousLight } from '../detail/bookPicture'
import { ArmTreasuryTabItem } from './armTreasuryTabItem'
import { membersOfSuit, type SuitTab, suitTabs } from './suitTabs'

/**
 * The cell of one member; its skin has the states have and no_have.
 */
type MemberCell = Component & {
  img_quality: Image
  g_ani: MovieView
  img_weapon: Image
  g_star: Group
  list_star: List
  lbl_name: Label
}

/**
 * The cells are named cpt_0 to cpt_3, and the skin's state is named after the number of members.
 */
type SuitPicture = Component & { g_effect: MovieView; img_suit: Image } & Record<`cpt_${number}`, MemberCell>

/**
 * There are four places although a suit may have three members; a tap on a place without a member
 * does nothing.
 */
const places = [0, 1, 2, 3]
/** An arrow fades away while its end of the strip comes into view. */
const fading = 98
/** The texts stand a little into the picture. */
const overlap = 25

/** Treasures that belong together, and what they give as a suit. */
export class ArmTreasuryItem extends Component {
  declare g_root: Group
  declare com_treasury: SuitPicture
  declare lbl_title: BitmapLabel
  declare lbl_num: Label
  declare lbl_name: Label
  declare img_arrow_left: UIElement
  declare img_arrow_right: UIElement
  declare scr_tab: Scroller
  declare list_tab: List

  /**
   * 0 stands for no choice yet.
   */
  private selected = 0
  /**
   * In the order of the cells, so that a tapped place is also the index of its member.
   */
  private members: ArmBookModel[] = []

  constructor() {
    super()
    this.skinName = 'ItemVsTreasurySkin'
  }

  override onReady(): void {
    this.list_tab.itemRenderer = ArmTreasuryTabItem
    watchBook(this, () => this.refresh(), ['Booty.getList'])
    for (const at of places) this.tap(this.com_treasury[`cpt_${at}`]!, () => this.openMember(at))
    const arrows = () => this.showArrows()
    // place measures its parts, so it runs late and not at once, and again after each change of
    // the stage's size.
    this.disposeArr.push(
      addItemTapListener(this.list_tab, ({ item }) => this.choose(item)),
      addDisposableListener(this.scr_tab.viewport!, PropertyEvent.PROPERTY_CHANGE, arrows),
      callLaterTwice(this.place, this),
      addDisposableListener(display.stage, Event.RESIZE, () =>
        this.disposeArr.push(callLaterTwice(this.place, this)),
      ),
    )
    // The first tab is the foremost suit in the order of suitTabs; without any suit the id stays
    // 0.
    this.selected ||= suitTabs()[0]?.id ?? 0
    this.refresh()
    this.showArrows()
  }

  private choose({ id }: SuitTab): void {
    this.selected = id
    this.refresh()
  }

  private openMember(at: number): void {
    const member = this.members[at]
    if (member) void ArmBookDetailPanel.show(member.id, PropItemSource.DEFAULT)
  }

  private refresh(): void {
    const tabs = suitTabs()
    setListData(this.list_tab, tabs)
    // Suits change places when they grow; the chosen one stays chosen.
    this.list_tab.selectedIndex = tabs.findIndex(({ id }) => id === this.selected)
    // The highest id goes to cpt_0. Sorting in place does no harm, as membersOfSuit builds a new
    // array on each call.
    const members = membersOfSuit(this.selected).sort((a, b) => b.id - a.id)
    const row = ArmBookModel.getGroupConf(this.selected)
    // There are layouts for three and four members. With any other number the former picture and
    // texts stay, though the strip has already been updated.
    if (!row || (members.length !== 3 && members.length !== 4)) {
      console.error(`arm treasury num error!, id${this.selected}, num:${members.length}`)
      return
    }
    // Has to come before showPicture, which reads the field.
    this.members = members
    this.showPicture(row.quality)
    this.lbl_title.text = row.name
    const { normalPower, masterPower } = ArmBookModel.getGroupPower(this.selected)
    this.lbl_num.text = String(normalPower + masterPower)
    markup(this.lbl_name, memberNames(members))
    const lines = suitLines(this.selected, members, ArmBookModel.mmaster)
    for (const at of [0, 1, 2]) showLine(this.getView(`lbl_desc${at + 1}`), lines[at])
  }

  private showPicture(quality: number): void {
    const { com_treasury: picture, members } = this
    // A suit of three puts the skin into state "3", one of four into "4", before the cells are
    // filled.
    picture.currentState = String(members.length)
    const isComplete = members.every((member) => member.isActive())
    // The effect takes both a complete suit and at least purple quality.
    playWhile(picture.g_effect, 'weaponsuit_1_ske_json', isComplete && quality >= ItemQuality.PURPLE)
    for (const [at, member] of members.entries()) showMember(picture[`cpt_${at}`]!, member)
  }

  // The places of its parts

  /** Spreads picture, texts and tabs over the room above the panel's own tabs. */
  private place(): void {
    const bar = pull('getArmMainBtnGroup') as DisplayObject | undefined
    const { g_root } = this
    const parts = g_root.children as UIElement[]
    const needed = parts.reduce((sum, { height }) => sum + height, 0)
    // The bar belongs to another part of the screen, so its top is turned into stage coordinates
    // and back into this component's own. Without a bar the full height counts.
    const room = bar ? this.toLocal(0, bar.toGlobal(0, 0).y).y : this.height
    // Low screens show all of it smaller.
    const scale = Math.min(1, room / needed)
    // Parts that need 1000 in a room of 800 get a scale of 0.8. At a width of 640 the x of 64 then
    // keeps them centred.
    g_root.scaleX = g_root.scaleY = scale
    g_root.x = (this.width * (1 - scale)) / 2
    // Counted in unscaled units, as the parts are placed inside the scaled group. A room of 1200
    // for 1000 leaves gaps of 50; once the scale is below 1 nothing is left over and the gap is 0.
    const gap = (room / scale - needed) / 4
    let y = 0
    for (const [at, part] of parts.entries()) {
      y += gap
      // Only the second part is moved up. y itself stays as it was, so the parts after it keep
      // their places.
      part.y = at === 1 ? y - overlap : y
      y += part.height
    }
  }

  /**
   * Works out both arrows from the scroll position. With content of 700 in a width of 500, hidden
   * is 200: at 0 the right arrow is full, at 49 it is at half, and from 98 it is gone. The left
   * one begins at 102 and is at half at 151.
   */
  private showArrows(): void {
    const { scr_tab, img_arrow_left: left, img_arrow_right: right } = this
    const { scrollH = 0, contentWidth = 0 } = scr_tab.viewport ?? {}
    // Zero or less means that all tabs fit, and then both arrows vanish.
    const hidden = contentWidth - scr_tab.width
    const beyond = scrollH - (hidden - fading)
    const isAtStart = hidden > 0 && scrollH <= fading
    // The limit of 1 matters when the strip is pulled beyond its start and scrollH falls below 0.
    right.alpha = isAtStart ? Math.min(1, 1 - scrollH / fading) : 0
    left.alpha = hidden > 0 && !isAtStart && beyond >= 0 ? Math.min(1, beyond / fading) : 0
    for (const arrow of [left, right]) arrow.visible = arrow.alpha > 0
  }
}

/**
 * Fills one cell of the picture. A member that is not active is drawn at half strength but still
 * with its quality's colour and light; stars are filled in for active ones alone.
 */
function showMember(cell: MemberCell, member: ArmBookModel): void {
  const isActive = member.isActive()
  cell.currentState = isActive ? 'have' : 'no_have'
  cell.img_quality.source = member.qualityIcon
  cell.img_weapon.source = member.icon
  cell.lbl_name.text = member.name
  cell.alpha = isActive ? 1 : 0.5
  setQualityColor(cell.lbl_name, member.quality)
  showPreciousLight(cell.g_ani, member.quality)
  if (isActive) showStars(cell.list_star, member.lv, 0.9, 0.5)
}
