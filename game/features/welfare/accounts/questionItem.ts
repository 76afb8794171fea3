/*
 * Draws one row of the survey list and lets the player open the survey or claim its reward. The
 * row itself comes from the list's data, but its state is looked up by id in the kept survey
 * block, so the picture, the box and the tap on the survey follow what the server last told.
 * Claiming plays the opening movie at once and takes it back if the request fails.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { tr } from '../../../../framework/data/locale'
import { setTimeout } from '../../../../framework/runtime/timers'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getPlatConstant } from '../../../boot/platforms/registry'
import { getBlock } from '../../../core/net/getBlock'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { SpotStatEvent as spot } from '../../../core/report/statEvents'
import { spotStat } from '../../../core/report/statReport'
import { onSurveyOpened } from '../../../core/util/hooks'
import { type OpenQuestionRow, SurveyState } from '../../../shared/offers/surveys'
import { addTapTip } from '../../../ui/items/tapTips'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import type { MovieView } from '../../../ui/widgets/movieView'

const [WAITS, OPENS] = ['daily_task_1_ske_json', 'daily_task_2_ske_json']
/** The page has had time to open. */
const OPENED_MS = 200

/** A questionnaire, and the box that waits for whoever has filled it in. */
export class QuestionItem extends Item {
  declare img_click: DisplayObject
  declare lbl_title: Label
  declare icon_finish: DisplayObject
  declare img_box: DisplayObject
  declare mv: MovieView
  /** Movies themselves take no taps. */
  declare rect_box: DisplayObject

  override onReady(): void {
    this.tap(this.img_click, () => this.fillIn())
    this.tap(
      this.rect_box,
      singly(() => this.claim(this.data)),
    )
  }

  override onDataUpdate(row: OpenQuestionRow | null): void {
    if (!row) return
    const { state } = this
    this.lbl_title.text = tr(row.name ?? '')
    // The three pictures exclude each other: a finished mark, a still box with a tip of its
    // contents, or the moving box with its tap area.
    this.icon_finish.visible = state === SurveyState.awded
    this.img_box.visible = state === SurveyState.no
    this.mv.visible = this.rect_box.visible = state === SurveyState.wenjuanDone
    this.mv.file = WAITS
    const tip = addTapTip(
      this.img_box,
      (row.awards ?? []).map((award) => ({ ...award })),
      false,
      'down',
      { x: 0, y: -200 },
    )
    // Ties the tip to the item's own disposal.
    if (tip) this.disposeArr.push(tip)
  }

  private get state(): SurveyState {
    const known = getBlock('Common.getSurveyList')?.l ?? []
    // A survey that the block doesn't hold, or a block that hasn't come yet, counts as not filled
    // in.
    return known.find(({ id }) => id === this.data.id)?.state ?? SurveyState.no
  }

  private fillIn(): void {
    // Once answered, a survey doesn't open again from here.
    if (this.state !== SurveyState.no) return
    const { id } = this.data as OpenQuestionRow
    getPlatConstant('webActivity')?.(id)
    // The timer is registered with the item's disposables, so it belongs to the item's lifetime.
    setTimeout(() => onSurveyOpened(String(id)), null, OPENED_MS, this.disposeArr)
  }

  private async claim({ id }: OpenQuestionRow): Promise<void> {
    this.mv.file = OPENS
    const reply = await paidRequest('cm.g', { id })
    if (isReply(reply)) {
      spotStat({ type: spot.wenjuanDone })
      // The item may show another survey by the time the reply comes, so the movie goes back to
      // waiting just when the id is still the same.
      CommonRewardPanel.show(reply.awards)
    } else if (this.data?.id === id) this.mv.file = WAITS
  }
}
