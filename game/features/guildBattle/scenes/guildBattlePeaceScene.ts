/*
 * Shows the gathering map, where a tap on another player opens a box about him instead of starting
 * a fight. The button to the plan carries a countdown to the time when the first arena can be
 * entered again. That countdown is set up on opening, whenever a new waiting time is announced,
 * and once more when it has run out. This scene owns it and drops it on exit.
 */
import type { Image } from '../../../../engine/ui/image'
import type { Disposable } from '../../../../framework/runtime/disposable'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { Fighter, HeadPlace } from '../../../battle/fighter'
import type { FightHeadBase } from '../../../battle/heads/fightHeadBase'
import { Countdown } from '../../../core/time/countdown'
import { leftSeconds } from '../../../core/time/gameDay'
import { disposeNull } from '../../../core/view/delays'
import { arenaIds } from '../../../shared/events/guildBattle'
import { type FighterId, FightHeadType, type FightSnapshot, type FightType } from '../../../shared/fight'
import { CommonLookBox } from '../../../ui/people/lookBox'
import { floatBob } from '../../../ui/widgets/tweenEffects'
import type { FightDelegate } from '../../../world/delegates/fightDelegate'
import { GuildBattleMainPanel } from '../plan/guildBattleMainPanel'
import { GuildBattleSceneView } from './guildBattleSceneView'

/** Where everybody gathers: they look at each other, and nobody fights. */
export class GuildBattlePeaceScene extends GuildBattleSceneView {
  declare btn_goto: Button & { img_arrow: Image; lbl_time: Label }

  protected override readonly stepY = 150

  private cooling: Disposable | null = null

  constructor(type: FightType, data: FightSnapshot, delegate: FightDelegate) {
    super(type, data, delegate, 'GuildBattlePeaceSceneSkin')
  }

  override onReady(): void {
    super.onReady()
    this.tap(this.btn_goto, () => GuildBattleMainPanel.show())
    this.disposeArr.push(floatBob(this.btn_goto.img_arrow, { offsetY: 10, duration: 1000 }))
    // Announced when the reply to leaving a map has brought a new waiting time. That reply may
    // arrive when this scene is already open, so reading the time once on opening would not do.
    this.on('upDate_guildBattle_cd', this.showCooling, this)
    this.showCooling()
  }

  override onExit(): void {
    this.cooling = disposeNull(this.cooling)
    super.onExit()
  }

  /** Until the first arena can be entered again. */
  private showCooling(): void {
    // The old countdown goes first, or two of them would write into the same label.
    this.cooling = disposeNull(this.cooling)
    const endTime = this.battle.mapCd(arenaIds[0]!)
    const { lbl_time: component } = this.btn_goto
    component.text = ''
    // With no time left the label stays empty. A countdown that ends calls this method again,
    // which clears the label; should the waiting time have been moved on meanwhile, a new
    // countdown starts.
    if (leftSeconds(endTime))
      this.cooling = new Countdown({ component, endTime, complete: () => this.showCooling() })
  }

  override async selectTarget(
    id: FighterId,
    sceneId: string,
    role?: Partial<Fighter> | null,
    head?: FightHeadBase | null,
  ): Promise<void> {
    // A tap without a role does not count as one on another player. Such taps, and those on the
    // player himself, on monsters or for another scene, take the usual way through super.
    const isOther = id !== this._myId && role?.type === FightHeadType.Player
    if (!isOther || sceneId !== this._delegate.sceneId()) {
      await super.selectTarget(id, sceneId, role, head)
      return
    }
    // The fighter may have gone from the scene by now; then no box opens.
    const shown = this.getFighter(id)
    const { uId = 0, name, sId } = shown?.getUserInfo ?? {}
    if (shown) await CommonLookBox.show({ uId, name, sId }, 'look', shown)
  }

  override getNPCPos(slot: number): HeadPlace {
    // One row without a break: slot 3 stands three steps along, and the height stays the same.
    return { ...this.from(this.grp_up, slot * this.stepX, 0), normal: true }
  }
}
