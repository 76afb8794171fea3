import { tr } from '../../../../framework/data/locale'
import { directRequest, socketRequest } from '../../../core/net/requests'
import type { DuelKind } from '../../../shared/arena'
import { type FightOverPush, type FightSnapshot, FightType } from '../../../shared/fight'
import { FightDelegate, lasting } from '../../../world/delegates/fightDelegate'

/** How a duel ended; with `state` 1 it already had, and the scene tells. */
export type DuelOver = Partial<FightOverPush> & { state?: 1 }

/** The ring in which two players fight, of whom one need not be there. */
export class ArenaDelegate extends FightDelegate {
  fType: DuelKind = 2
  cross = false
  tId = 0

  private get place() {
    return { name: this.sceneName(), cId: this.cId }
  }

  override reconnect(_isFirst = true): Promise<FightSnapshot | null> {
    const { fType, tId } = this
    return socketRequest('m.a', Object.assign(this.place, { fType, tId })) as Promise<FightSnapshot | null>
  }

  override leave(): Promise<unknown> {
    return socketRequest('m.b', this.place)
  }

  override selectTarget(id: number, direct = true): Promise<unknown> {
    return (direct ? directRequest : socketRequest)('m.d', Object.assign(this.place, { id }))
  }

  /** Plays the rest at once. */
  skip(): Promise<DuelOver | boolean> {
    return socketRequest<DuelOver>(this.cross ? 'ac.cad' : 'nar.f', this.place)
  }

  fpChange(): Promise<unknown> {
    return socketRequest('m.c', this.place)
  }

  override isCross(): boolean {
    return this.cross
  }

  override playerFightScene(): boolean {
    return true
  }

  override sceneId(): string {
    return `${this.sceneName()}_${this.cId}`
  }

  override sceneName(): string {
    return this.cross ? 'crossArena' : 'arena'
  }

  override showPlace(): boolean {
    return true
  }

  override name(): string {
    return tr(this.cross ? 'arena@crossName' : 'arena@name')
  }

  override fightType(): FightType {
    return FightType.lunjian
  }

  override canFightUser(): 1 {
    return 1
  }

  override res(): string {
    return this.cross ? 'bg_crosslunjian_fight_jpg' : 'bg_huashan_fight_jpg'
  }

  override inspireType(): number {
    return 1
  }
}

export const arenaDelegate = lasting(new ArenaDelegate())
