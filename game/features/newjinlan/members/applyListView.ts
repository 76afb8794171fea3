/*
 * Shows the players who wait to join the guild and lets them be accepted or refused, one by one or
 * all at once. The static show fetches the list and opens the box only if that succeeded;
 * afterwards box and rows read the cached block through applicants. A decision goes out through
 * JinLanProxy.dealUser, and a change in the followed blocks or the event g_deal_done draws the
 * list anew. Whether there is room is read from JinLanModel by isFull, for a single row as for the
 * whole list.
 */
import type { Group } from '../../../../engine/ui/group'
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { singleton } from '../../../../framework/runtime/singleton'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getBlock } from '../../../core/net/getBlock'
import { singly } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { type HeadRecord, type HeadView, setHeadView } from '../../../core/view/heads'
import { setForeignText } from '../../../core/view/richText'
import { JinLanModel } from '../../../models/guild/jinLanModel'
import { JinLanProxy } from '../../../models/guild/jinLanProxy'
import { MOST_APPLICATIONS } from '../../../shared/guild/settings'
import { followPossessions } from '../../../ui/views/followPossessions'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'

interface Applicant extends HeadRecord {
  uId: number
  uName: string
  lv: number
  fp: number
  /** Since when he waits. */
  time: number
}

const key = 'guild_member.applyList'
/**
 * Read anew at each call, so after an await it gives the list as it stands then. A block that is
 * not there counts as an empty list.
 */
const applicants = () => getBlock(key)?.l ?? []

function isFull(): boolean {
  // With both counts unknown this compares 0 >= 0, so the guild counts as full and nobody is
  // accepted. 3 of 12 leaves room, 12 of 12 does not.
  const { mNum = 0, mMaxNum = 0 } = singleton(JinLanModel).p
  return mNum >= mMaxNum
}

/** Who wants to join the guild. */
export class JinLanApplyListView extends UIComponent {
  declare lbl_applyNum: Label
  declare lbl_peopleNum: Label
  declare list: List
  declare g_nomessage: Group
  declare btn_agreeAll: Button
  declare btn_refuseAll: Button

  /**
   * Remembers a deal until the box closes, so that the members are fetched once at the end and not
   * after each decision.
   */
  private hasDecided = false

  static async show(): Promise<void> {
    if (await JinLanProxy.applyList()) UIOpen.openBox(new JinLanApplyListView())
  }

  constructor() {
    super()
    this.skinName = 'PanelJinlanpuApplySkin'
  }

  override onReady(): void {
    this.list.itemRenderer = JinLanApplyItem
    this.on('g_deal_done', () => {
      this.hasDecided = true
    })
    followPossessions(this, this.refreshView, [key, 'guild_member.home'], 'g_deal_done')
    this.tap(
      this.btn_agreeAll,
      singly(() => this.agreeAll()),
    )
    this.tap(
      this.btn_refuseAll,
      singly(async () => {
        // Refusing needs no room, so isFull is not asked here. The request carries no tId, as it
        // concerns the whole list.
        if (applicants().length) await JinLanProxy.dealUser({ ac: 4 })
        else tooltipTR('jinlan@applyNone')
      }),
    )
    this.refreshView()
  }

  override onExit(): void {
    if (this.hasDecided) void JinLanProxy.getMembers()
    super.onExit()
  }

  private refreshView(): void {
    const { mNum = 0, mMaxNum = 0 } = singleton(JinLanModel).p
    // The newest come first: times 10 and 20 are shown as 20, 10. toSorted makes a new array, so
    // the cached one keeps its order.
    const waiting = applicants().toSorted((a, b) => b.time - a.time)
    this.lbl_applyNum.text = `${waiting.length}/${MOST_APPLICATIONS}`
    this.lbl_peopleNum.text = `${mNum}/${mMaxNum}`
    setListData(this.list, waiting)
    this.g_nomessage.visible = !waiting.length
  }

  private async agreeAll(): Promise<void> {
    // The cached list and the room are checked first, which spares a request; then the list is
    // fetched again before anything is decided. If some still wait after the deal, the guild had
    // no room for them, and the callback says so.
    if (!applicants().length) tooltipTR('jinlan@applyNone')
    else if (isFull()) tooltipTR('jinlan@userMax')
    else if (await JinLanProxy.applyList()) {
      // Another of those who run the guild may have been quicker.
      if (!applicants().length) {
        tooltipTR('jinlan@applyNone')
        // Nothing was decided here, yet the event redraws the box and makes onExit fetch the
        // members, whom the other's decision may have changed.
        put('g_deal_done')
      } else await JinLanProxy.dealUser({ ac: 3 }, () => applicants().length && tooltipTR('jinlan@userMax'))
    }
  }
}

class JinLanApplyItem extends Item {
  declare player: HeadView
  declare lbl_name: Label
  declare lbl_lv: Label
  declare lbl_fp: Label
  declare btn_agree: Button
  declare btn_refuse: Button

  override onReady(): void {
    this.tap('player', () => this.data && OpenModule.openMyInfo(this.data.uId))
    this.tap(
      this.btn_agree,
      singly(async () => {
        if (isFull()) tooltipTR('jinlan@userMax')
        else await this.decide(1)
      }),
    )
    this.tap(
      this.btn_refuse,
      singly(() => this.decide(2)),
    )
  }

  private async decide(ac: 1 | 2): Promise<void> {
    // Read at the time of the tap, so the decision concerns whoever the row shows then; an empty
    // row sends nothing.
    const applicant: Applicant | null = this.data
    if (applicant) await JinLanProxy.dealUser({ ac, tId: applicant.uId })
  }

  override onDataUpdate(applicant: Applicant | null): void {
    if (!applicant) return
    setHeadView(this.player, applicant)
    setForeignText(this.lbl_name, applicant.uName)
    this.lbl_lv.text = tr('main@lv', { lv: applicant.lv })
    this.lbl_fp.text = formatBigNumber(applicant.fp)
  }
}
