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

  override onReady(): void {
    super.onReady()
    this.way = new Way(this.btn_goto)
    this.list_box.itemRenderer = VisitCapitalBoxItem
    this.tap(this.btn_goto, leaveVisit)
    this.on('onVCSceneBoxOpen', (box: number) => this.open(box))
    this.palace.isOpenBox = !this.palace.actData.boxKey
    this.refresh()
  }

  override onExit(): void {
    this.way.dispose()
    super.onExit()
  }

  private refresh(): void {
    const { isOpenBox } = this.palace
    this.btn_goto.visible = isOpenBox
    this.list_box.visible = !isOpenBox
    this.lbl_tip.text = tr(isOpenBox ? 'visitCapital@info4' : 'visitCapital@info3')
    if (isOpenBox) this.way.point()
    else setListData(this.list_box, BOXES)
  }

  /** It counts as open only when the server says so. */
  private async openBox(box: number): Promise<void> {
    const reply = (await this._delegate.selectTarget(-box, false)) as { awds?: RewardEntry[] } | false
    if (!isReply(reply)) return
    this.palace.isOpenBox = true
    if (this.isEnter) this.refresh()
    if (reply.awds?.length) CommonRewardPanel.show(reply.awds)
  }

  override getPos(slot: number): HeadPlace {
    return { x: (slot % 5) * 230, y: Math.floor(slot / 5) * 214 }
  }

  override onBack(clicked = false, keepResult = false, jump = true): boolean {
    if (!clicked || !this.palace.isOpenBox) return super.onBack(clicked, keepResult, jump)
    leaveVisit()
    return false
  }
}
