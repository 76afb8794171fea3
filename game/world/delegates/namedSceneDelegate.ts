import { directRequest, patientRequest, socketRequest } from '../../core/net/requests'
import type { FightSnapshot } from '../../shared/fight'
import type { PlotGroup } from '../../shared/world/rows'
import { tellUnlessMoved } from '../bosses/movedMaps'
import type { Left, Taken } from './fightDelegate'
import { FightDelegate } from './fightDelegate'
import { plotsOf } from './plotsOf'

/** A scene of a kind that requests name, on the player's own server. Maps of the world go without a name. */
export abstract class NamedSceneDelegate extends FightDelegate {
  /** Its row: who says what there, and whom it lets in. */
  abstract get c(): { plot?: PlotGroup[]; alive?: number; lv?: number } | null

  protected get place() {
    return { name: this.sceneName(), cId: this.cId }
  }

  /** Whoever is chased is told in this request only; afterwards he is just the first target. */
  override reconnect(isFirst = false): Promise<FightSnapshot | null> {
    const { target, btype } = this
    this.target_clone = target || undefined
    this.target = this.btype = undefined
    const p = { ...this.place, ...(target && { fUid: target, btype }) }
    return isFirst ? directRequest('m.a', p) : patientRequest('m.a', p).catch(tellUnlessMoved)
  }

  override leave(): Promise<Left> {
    return socketRequest('m.b', this.place)
  }

  fpChange(): Promise<unknown> {
    return socketRequest('m.c', this.place)
  }

  override selectTarget(id: number, direct = true): Promise<Taken> {
    return (direct ? directRequest : socketRequest)('m.d', { ...this.place, id })
  }

  override targetId(): number | null {
    return this.target_clone ?? null
  }

  override targetLose(): void {
    this.target_clone = undefined
  }

  override sceneId(): string {
    return `${this.sceneName()}_${this.cId}`
  }

  override playerFightScene(): boolean {
    return true
  }

  override showPlace(): boolean {
    return true
  }

  override maxRebornTime(): number {
    return this.c?.alive ?? 0
  }

  override plots(kind: string | null = 'random', id: unknown = null): PlotGroup[] {
    return plotsOf(this.c?.plot, kind, id)
  }
}
