import { UIElement } from '../../../../engine/ui/uiElement'
import { tr } from '../../../../framework/data/locale'
import { UI } from '../../../../framework/ui/ui'
import type { FightOver } from '../../../battle/fighter'
import type { Tap } from '../../../battle/panel/fightPanel'
import { askToReturn, forgetDeath } from '../../../battle/panel/ownDeath'
import { screens } from '../../../core/session/screens'
import { isOver, leftSeconds } from '../../../core/time/gameDay'
import { getSafeArea } from '../../../core/util/safeArea'
import { EventFightPanel } from '../../../scenes/event/eventFightPanel'
import { VisitCapitalData } from '../visit/visitCapitalData'
import { jumpto, leaveVisit, upkeep } from '../visit/ways'
import { VisitCapitalSettleBox } from './visitCapitalSettleBox'

/** So many seconds before the end players are warned. */
const WARNING = 5
const NAME_TOP = 100

/** What all stages of the palace have in common: nobody leaves one but for the next, or with the whole visit. */
export abstract class VisitCapitalStageView extends EventFightPanel {
  protected readonly question = 'visitCapital@tip1'
  protected readonly palace = VisitCapitalData.Instance

  protected endsAt(): number {
    return this.palace.actData.expire ?? 0
  }

  protected timeIsUp(): void {
    leaveVisit()
  }

  override get maxCount(): number {
    return 10
  }

  override onReady(): void {
    super.onReady()
    const left = leftSeconds(this.endsAt())
    if (left > WARNING)
      void this.delayFun(() => screens.tooltip(tr('visitCapital@tip9')), (left - WARNING) * 1000)
    this.followProgress()
  }

  override initView(first = true): void {
    super.initView(first)
    if (this._isReady) this.followProgress()
  }

  override onExit(): void {
    super.onExit()
    upkeep.onExit()
  }

  /** The server may have led him on while the connection was broken. */
  protected followProgress(): void {}

  protected goOn(): void {
    void jumpto(this._delegate.cId + 1)
  }

  protected get isAhead(): boolean {
    return (this.palace.actData.progress ?? 0) > this._delegate.cId
  }

  // The player

  override async selectTarget(...tap: Tap): Promise<void> {
    const [, sceneId] = tap
    if (sceneId !== this._delegate.sceneId()) return
    if ((this._meInfo?.hp ?? 1) <= 0) screens.tooltip(tr('visitCapital@tip6'))
    else await super.selectTarget(...tap)
  }

  override getMyName(): string {
    return this.palace.actData.name ?? ''
  }

  override updateChat(): void {}

  // What hangs from the upper edge stands clear of a notch, as the bar above it does.
  protected override afterLayout(): void {
    const { top } = getSafeArea()
    for (const part of this.children)
      if (part instanceof UIElement && part.top >= 0 && Number.isNaN(part.bottom)) part.y += top
  }

  override refreshGrpPos(): void {
    super.refreshGrpPos()
    if (this.g_name) this.g_name.top = NAME_TOP
  }

  // He gets up again by himself, and nobody has to leave for it.
  override meDrop(): void {}

  override myDie(): void {
    const { _meDie: death } = this
    if (this._drop || !death) return
    const offer = this.rebornData()
    if (isOver(offer.endTime)) return
    this._drop = true
    death.awds = death.awds?.map((award) => ({ ...award, num: Math.abs(award.num) }))
    const stayDown = () => {
      forgetDeath(this)
      this.clearAtk()
    }
    askToReturn(this, offer, stayDown, { sceneId: this._delegate.sceneId() })
  }

  // The end

  override fightOver(push: FightOver): void {
    super.fightOver(push)
    if (push.stages !== undefined) this.delayOver()
  }

  override delayOver(): void {
    const [next] = this._overResList
    if (!next || !this.gameOver.length) return
    if (next.stages === undefined) {
      // Whose he was matters only where that has brought something.
      if (!next.owner || !next.ownerAwds?.length) next.ownerPlayer = undefined
      super.delayOver()
      return
    }
    this.gameOver.shift()?.dispose()
    this._overResList.shift()
    UI.remove('ConfirmSkin')
    this.onBack()
    VisitCapitalSettleBox.show(next)
  }

  protected override giveUp(): void {
    leaveVisit()
  }
}
