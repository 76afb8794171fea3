/*
 * Shows a treasure in a box and lets its owner activate or raise it with boxes or chips. The box
 * keeps the id and source it was opened with, and refresh resolves them anew for each drawing, so
 * a change in the cache reaches the screen through watchBook. A tap goes through act to raise,
 * which picks a request; the reply is followed by movies, the release of the locked levels and
 * power, and the news. Meanwhile areStarsLocked keeps the old stars on screen until the movie
 * reaches its mark.
 */
import type { DisplayContainer } from '../../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { tr } from '../../../../framework/data/locale'
import { singleton } from '../../../../framework/runtime/singleton'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getFunRow } from '../../../core/gates/funRules'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { getItemRow } from '../../../core/items/itemTables'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply, sendIfConnected, singly } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { getCompleteTaskId } from '../../../core/player/completedTask'
import { lockedRequest } from '../../../core/player/lockedRequest'
import { UserInfoService } from '../../../core/player/userInfoService'
import { whileInSession } from '../../../core/session/onSessionEnd'
import { getBaseQuality, setPaperColor, setStatusColor } from '../../../core/view/format'
import { setShownInLayout } from '../../../core/view/layout'
import { getQualityGradeName } from '../../../core/view/wording'
import { ArmBookLvUpState, ArmBookModel } from '../../../models/arm/armBookModel'
import { FunKey } from '../../../shared/funKey'
import type { BadgeButton } from '../../../ui/details/badgeButton'
import { PropItemSource } from '../../../ui/items/propItemData'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import type { MovieView } from '../../../ui/widgets/movieView'
import { showStars } from '../../../ui/widgets/stars'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'
import { useArmPictures } from '../armPictures'
import { nameOf } from '../book/texts'
import { watchBook } from '../book/watchBook'
import { ArmBookDetailItem, ArmBookDetailSection, type BookSection } from './armBookDetailItem'
import { type BookPicture, playWhile, showPreciousLight } from './bookPicture'
import { afterNews, showBookDecompose } from './decompose'
import { playOnce } from './playOnce'
import { type EntryArg, resolveEntry, type ShownEntry } from './resolveEntry'

/** All about a treasure of the book, and what its owner can do with it. */
export class ArmBookDetailPanel extends UIComponent {
  declare com_book: BookPicture
  declare lbl_quality: Label
  declare lbl_name: Label
  declare lbl_num: Label
  declare list_detail: List
  declare g_open: DisplayObject
  declare btn_level_up: BadgeButton & { g_ani: MovieView }
  declare g_num: DisplayObject
  declare lbl_num_desc: Label
  declare lbl_piece: Label
  declare img_max: DisplayObject
  declare g_no_open: DisplayObject
  declare lbl_task: Label
  declare g_ani: DisplayContainer

  private itemId!: EntryArg
  private source: PropItemSource | undefined
  /** A new star comes with its movie. */
  private areStarsLocked = false

  static async show(id: EntryArg, source?: PropItemSource): Promise<ArmBookDetailPanel> {
    return UIOpen.openBox(new ArmBookDetailPanel(), id, source)
  }

  constructor() {
    super()
    this.skinName = 'PanelBookDetailSkin'
  }

  override onReady(id: EntryArg, source?: PropItemSource): void {
    // Has to come before the first refresh, since resolved reads both fields.
    Object.assign(this, { itemId: id, source })
    this.disposeArr.push(useArmPictures())
    this.list_detail.itemRenderer = ArmBookDetailItem
    // An id given as an object is drawn once: it gets no tap on the button and no watch on the
    // cache.
    if (typeof id !== 'object') {
      // The wrapper keeps further taps from starting a second request while act is still running.
      this.tap(
        this.btn_level_up,
        singly(() => this.act()),
      )
      watchBook(this, () => this.refresh())
    }
    this.refresh()
  }

  private get resolved(): ShownEntry | undefined {
    return resolveEntry(this.itemId, this.source)
  }

  // What it shows

  private refresh(): void {
    const shown = this.resolved
    if (!shown) {
      console.error('arm book not allow item id!', JSON.stringify(getItemRow(Number(this.itemId))))
      return
    }
    const isOpen = FunUnlockManager.i.isOpen(FunKey.tujian)
    const isOwn = shown.mode === 'own'
    this.g_open.visible = isOwn && isOpen
    this.g_no_open.visible = isOwn && !isOpen
    this.showPicture(shown)
    if (this.g_open.visible) this.showControls(shown.entry)
    // A reply changes the cache before the movie has played. Everything else may follow at once,
    // but the stars wait.
    if (!this.areStarsLocked) this.showStars(shown)
    this.showSections(shown)
    this.showTask(shown.entry, isOpen)
  }

  private showPicture({ entry, isChip, tier }: ShownEntry): void {
    const { com_book: picture, lbl_quality, lbl_name } = this
    const quality = isChip ? entry.chipQuality : entry.quality
    picture.img_quality.source = isChip ? entry.chipQualityIcon : entry.qualityIcon
    picture.img_weapon.source = isChip ? entry.chipIcon : entry.icon
    picture.img_piece.visible = isChip
    showPreciousLight(picture.g_ani, quality)
    // A quality without a base quality is named by itself.
    lbl_quality.text = `【${getQualityGradeName(getBaseQuality(quality) ?? quality)}】`
    lbl_name.text = isChip ? entry.chipName : entry.name
    for (const label of [lbl_quality, lbl_name]) setPaperColor(label, quality)
    // A treasure not yet activated has level 0, and its power is worked out as for level 1.
    const { normalPower, masterPower } = entry.getPower(entry.lv || 1, !entry.isActive(), tier)
    this.lbl_num.text = String(normalPower + masterPower)
  }

  private showStars({ entry, isChip, mode }: ShownEntry): void {
    const { g_star, list_star, lbl_lv } = this.com_book
    const level = entry.getTaskCount()
    // A chip has no stars of its own. A preview shows them even for a treasure that the player has
    // not activated.
    g_star.visible = !isChip && (entry.isActive() || mode === 'preview')
    lbl_lv.visible = g_star.visible && level !== undefined
    // At least one star is drawn, so a preview at level 0 looks like level 1.
    if (g_star.visible) showStars(list_star, Math.max(1, entry.lv))
    lbl_lv.text = `Lv${level ?? 0}`
  }

  private showControls(entry: ArmBookModel): void {
    const boxes = boxesOf(entry)
    const isMax = entry.isMax()
    this.g_num.visible = this.btn_level_up.visible = !isMax
    this.img_max.visible = isMax
    // Boxes change the label for an active treasure alone; one that is not active reads as
    // activating, with or without boxes.
    this.btn_level_up.label = tr(entry.isActive() ? (boxes ? 'arm@use' : 'arm@levelUp') : 'arm@active')
    const { num, cost = 0 } = entry
    this.lbl_num_desc.text = `${tr(boxes ? 'main@pillNum' : 'main@chip')}:`
    // Boxes come before chips, as they do in raise: 3 boxes read "3/1 ", and without boxes 10
    // chips at a cost of 20 read "10/20".
    this.lbl_piece.text = boxes ? `${boxes}/1 ` : `${num}/${cost}`
    setStatusColor(this.lbl_piece, boxes > 0 || num >= cost, true)
    const isReady = [entry.canActive(), entry.canLvUp()].includes(ArmBookLvUpState.DEFAULT)
    playWhile(this.btn_level_up.g_ani, 'button_2_ske_json', isReady)
  }

  private showSections({ entry, tier }: ShownEntry): void {
    const { itemId: id, source } = this
    const { skillType, skill, type } = entry.conf!
    const { JianJie, ShuXing, TaoZhuang } = ArmBookDetailSection
    const sections: BookSection[] = []
    if (entry.getPropertys(tier).length || skillType || skill) sections.push({ type: ShuXing, id, source })
    if (type) sections.push({ type: TaoZhuang, id, source })
    if (entry.desc) sections.push({ type: JianJie, id, source })
    // This runs on each change of the cache, and donotReset spares the list a reset while the
    // player reads it.
    setListData(this.list_detail, sections, { donotReset: true })
  }

  private showTask(entry: ArmBookModel, isOpen: boolean): void {
    setShownInLayout(this.lbl_task, !entry.isActive())
    // The task is what opens the book, so its text is needed only while the book is closed.
    if (isOpen) return
    const task = getCompleteTaskId(getFunRow(FunKey.tujian)?.taskId ?? 0)
    this.lbl_task.text = tr('arm@tipTask', { 1: task?.order })
  }

  // What its owner can do

  private async act(): Promise<void> {
    const shown = this.resolved
    if (!shown) {
      console.error('prop not allow, id:', this.itemId)
      return
    }
    // Set before the request goes out, because the watch may refresh the panel as soon as the
    // cache changes.
    this.areStarsLocked = true
    try {
      await this.raise(shown.entry)
    } finally {
      // Runs on failure and early return as well, otherwise the stars would stay frozen. The box
      // may have been closed meanwhile, hence the check of isEnter.
      this.areStarsLocked = false
      if (this.isEnter) this.refresh()
    }
  }

  private async raise(entry: ArmBookModel): Promise<void> {
    const boxes = boxesOf(entry)
    if (boxes) {
      const use = { cId: entry.toBoxId(), num: boxes }
      // The first activation gets the star movie and its news. For an active treasure the boxes
      // are used up in one request, and just the decomposed items are shown.
      if (!entry.isActive()) return this.activateByBox(entry, use)
      const reply = await paidRequest('b.c', use)
      if (isReply(reply)) showBookDecompose(reply)
      return
    }
    // Without boxes the state decides: missing material opens the bag at the ways to get it,
    // DEFAULT spends chips, and anything else is logged.
    const state = entry.isActive() ? entry.canLvUp() : entry.canActive()
    if (state === ArmBookLvUpState.MATERIAL) void OpenModule.openBag('getway', entry.id)
    else if (state === ArmBookLvUpState.DEFAULT) await this.spendChips(entry)
    else console.log(`armbook is level max, id:${entry.id}`)
  }

  private async activateByBox(entry: ArmBookModel, use: { cId?: number; num: number }): Promise<void> {
    const reply = await whileInSession(lockedRequest('b.c', use))
    try {
      if (!reply) return
      try {
        await this.playStar()
      } finally {
        // The release stands in a finally block, so a movie that fails cannot leave levels and
        // power locked. Without a reply this point is not reached.
        tellEffects()
      }
      tellStar('arm@tip15', entry.id)
      if (use.num > 1) showBookDecompose(reply, afterNews)
    } finally {
      void this.markSeen(entry)
    }
  }

  private async spendChips(entry: ArmBookModel): Promise<void> {
    // Read before the request, since the reply may activate the treasure and the branches below
    // need to know what it was.
    const wasActive = entry.isActive()
    const reply = await whileInSession(lockedRequest('bt.a', { id: entry.id }))
    if (!reply) return
    try {
      if (wasActive)
        await playOnce(this, { movie: 'wuxue_bullet_ske_json', parent: this.g_ani, frameRate: 48 })
      else await this.markSeen(entry)
      await this.playStar()
    } finally {
      tellEffects()
    }
    tellStar(wasActive ? 'arm@tip15' : 'arm@tip16', entry.id)
    showBookDecompose(reply, afterNews)
  }

  private playStar(): Promise<void> {
    // Called when the movie reaches its mark: from there on the new star may show, before the
    // movie is over.
    const marked = () => {
      this.areStarsLocked = false
      if (this.isEnter) this.refresh()
    }
    const { grp_effect: parent } = this.com_book
    return playOnce(this, { movie: 'wuxue_grade_ske_json', parent, frameRate: 36, marked })
  }

  /** Whoever activates a treasure in the book need not be told there that it is new. */
  private async markSeen({ id }: ArmBookModel): Promise<void> {
    if (this.source === PropItemSource.ARM_BOOK) await sendIfConnected('bt.b', { id })
  }
}

function boxesOf(entry: ArmBookModel): number {
  const box = entry.toBoxId()
  // Without a box id there is nothing to look up in the bag, and 0 makes the callers turn to
  // chips.
  return box ? PropModel.getNum(box) : 0
}

function tellStar(text: string, id: number): void {
  // Looked up again by id, so the news names the level after the raise; an unknown id is passed
  // over in silence.
  const entry = ArmBookModel.get(id)
  if (entry) tellSuccess(text, { ...nameOf(entry), num: entry.lv })
}

/** Levels and power that the request has brought show now. */
const tellEffects = () => singleton(UserInfoService).lockChange(false)
