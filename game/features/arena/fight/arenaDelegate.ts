import { tr } from '../../../../framework/data/locale'
import { type Payment, paidRequest } from '../../../core/net/payments'
import { patientRequest, socketRequest } from '../../../core/net/requests'
import type { DuelKind } from '../../../shared/arena'
import { type FightOverPush, type FightSnapshot, FightType } from '../../../shared/fight'
import { lasting } from '../../../world/delegates/fightDelegate'
import { NamedSceneDelegate } from '../../../world/delegates/namedSceneDelegate'

/** How a duel ended; with `state` 1 it already had, and the scene tells. */
export type DuelOver = Partial<FightOverPush> & { state?: 1 }

/** The ring in which two players fight, of whom one need not be there. */
class ArenaDelegate extends NamedSceneDelegate {
  fType: DuelKind = 2
  cross = false
  tId = 0
  /** Tells one duel from the next. */
  since = 0

  /** Nobody speaks here, and nobody is too young. */
  get c() {
    return null
  }

  override reconnect(_isFirst = true): Promise<FightSnapshot | null> {
    const { fType, tId } = this
    return socketRequest('m.a', Object.assign(this.place, { fType, tId })) as Promise<FightSnapshot | null>
  }

  override leave(): Promise<unknown> {
    return this.end('m.b')
  }

  /** Plays the rest at once. */
  skip(): Promise<Payment<DuelOver>> {
    return this.end(this.cross ? 'ac.cad' : 'nar.f')
  }

  /** A duel ends once. Whoever has not heard how is told when he asks again, but never of the one before. */
  private end(route: string): Promise<Payment<DuelOver>> {
    const ask = (route: string, { since: _, ...place }: object & { since?: number }) =>
      patientRequest<DuelOver>(route, place)
    return paidRequest<DuelOver>(route, { ...this.place, since: this.since }, ask)
  }

  override isCross(): boolean {
    return this.cross
  }

  override sceneName(): string {
    return this.cross ? 'crossArena' : 'arena'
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
