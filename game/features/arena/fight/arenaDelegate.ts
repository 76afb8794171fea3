import { tr } from '../../../../framework/data/locale'
import { paidRequest } from '../../../core/net/payments'
import type { AnswerTo } from '../../../core/net/replies'
import { patientRequest, socketRequest, type Unpaid } from '../../../core/net/requests'
import type { DuelKind } from '../../../shared/arena'
import { type FightSnapshot, FightType } from '../../../shared/fight'
import { lasting } from '../../../world/delegates/fightDelegate'
import { NamedSceneDelegate } from '../../../world/delegates/namedSceneDelegate'

/** How a duel ended; with `state` 1 it already had, and the scene tells. */
export type DuelOver = Partial<AnswerTo<'m.b' | 'nar.f' | 'ac.cad'>>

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

  override leave(): Promise<DuelOver | Unpaid> {
    return this.end('m.b')
  }

  /** Plays the rest at once. */
  skip(): Promise<DuelOver | Unpaid> {
    return this.end(this.cross ? 'ac.cad' : 'nar.f')
  }

  /** A duel ends once. Whoever has not heard how is told when he asks again, but never of the one before. */
  private end(route: 'm.b' | 'nar.f' | 'ac.cad'): Promise<DuelOver | Unpaid> {
    const ask = (route: 'm.b' | 'nar.f' | 'ac.cad', { since: _, ...place }: object & { since?: number }) =>
      patientRequest(route, place)
    return paidRequest(route, { ...this.place, since: this.since }, ask)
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
