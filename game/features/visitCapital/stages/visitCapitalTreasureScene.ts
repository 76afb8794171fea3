/*
 * Shows the boxes of the last stage, lets the player open one and then offers the way out. A box
 * that has run its time announces itself by event, openBox asks the server, and the reply brings
 * the rewards. What is visible, boxes or button, depends on the visit alone and not on that reply,
 * so both stay in step even if it is lost.
 */
import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import type { HeadPlace } from '../../../battle/fighter'
import { isReply, singly } from '../../../core/net/requests'
import type { RewardEntry } from '../../../core/types/records'
import type { FightSnapshot, FightType } from '../../../shared/fight'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { setListData } from '../../../ui/widgets/listData'
import type { FightDelegate } from '../../../world/delegates/fightDelegate'
import { boards } from '../stage/boardDelegates'
import { VisitCapitalStageView } from '../stage/visitCapitalStageView'
import { leaveVisit } from '../visit/ways'
import { VisitCapitalBoxItem } from './visitCapitalBoxItem'
import { Way, type WayButton } from './way'

const BOXES = [1, 2, 3, 4, 5, 6]

/** The chamber of treasures: one box, and then out. */
export class VisitCapitalTreasureScene extends VisitCapitalStageView {
  declare btn_goto: WayButton
  declare lbl_tip: Label
  declare list_box: List

  private way!: Way
  private readonly open = singly((box: number) => this.openBox(box))

  constructor(type: FightType, data: FightSnapshot, delegate: FightDelegate) {
    super(type, data, delegate, 'VisitCapitalFightScene5Skin')
  }

  override get isNeedMs(): boolean {
    return false
  }

  /**
   * The way and the list come before super.onReady, because that already calls followProgress,
   * which may point the way. The subscription at the end covers later changes.
   */
  override onReady(): void {
    this.way = new Way(this.btn_goto)
    this.list_box.itemRenderer = VisitCapitalBoxItem
    setListData(this.list_box, BOXES)
    super.onReady()
    this.tap(this.btn_goto, leaveVisit)
    this.on('onVCSceneBoxOpen', (box: number) => this.open(box))
    cache.onChange(this.palace.visits.key, this.followProgress, this, this.disposeArr)
  }

  override onExit(): void {
    this.way.dispose()
    super.onExit()
  }

  /** Who has lost the answer under way sees by his visit that the key is gone. */
  protected override followProgress(): void {
    const { isOpenBox } = this.palace
    this.btn_goto.visible = isOpenBox
    this.list_box.visible = !isOpenBox
    this.lbl_tip.text = tr(isOpenBox ? 'visitCapital@info4' : 'visitCapital@info3')
    if (isOpenBox) this.way.point()
  }

  private async openBox(box: number): Promise<void> {
    // The box number goes out negated: 5 is sent as -5.
    const reply = await boards[this.palace.actType].openBox(-box)
    // A reply without awards still opens the panel, with an empty list. Otherwise all boxes are
    // closed, because the number sent doesn't tell which item was tapped, and each can then be
    // tried again.
    if (isReply(reply)) CommonRewardPanel.show((reply as { awds?: RewardEntry[] }).awds ?? [])
    else for (const item of this.list_box.children) (item as VisitCapitalBoxItem).close()
  }

  /**
   * Rows of five: slot 7 stands at x 2 * 230 = 460 and y 214.
   */
  override getPos(slot: number): HeadPlace {
    return { x: (slot % 5) * 230, y: Math.floor(slot / 5) * 214 }
  }

  /**
   * Once the box is open, a clicked back ends the whole visit. Calls made by code, without
   * clicked, take the usual way, so the end of the visit can still close this panel.
   */
  override onBack(clicked = false, keepResult = false, jump = true): boolean {
    if (!clicked || !this.palace.isOpenBox) return super.onBack(clicked, keepResult, jump)
    leaveVisit()
    return false
  }
}
