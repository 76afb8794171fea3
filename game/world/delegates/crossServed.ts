import { on } from '../../../framework/runtime/events'
import { functions } from '../../../framework/runtime/functions'
import { singleton } from '../../../framework/runtime/singleton'
import {
  crossRequest,
  enterCrossServer,
  getCrossSocket,
  isCrossConnected,
  isCrossServerLost,
  leaveCrossServer,
  patientCrossRequest,
} from '../../boot/session/crossServer'
import type { CrossTarget } from '../../boot/session/crossTarget'
import { disposeLimit, disposeLimitStep, isReloading } from '../../boot/session/restart'
import { type Payment, paidRequest } from '../../core/net/payments'
import type { AnswerTo, Asked } from '../../core/net/replies'
import type { Outcome } from '../../core/net/requests'
import { socketRequest } from '../../core/net/requests'
import { UserInfoService } from '../../core/player/userInfoService'
import type { FightSnapshot } from '../../shared/fight'
import { tellUnlessMoved } from '../bosses/movedMaps'
import type { FightDelegate, Left, Taken } from './fightDelegate'

type Chase = { fUid: number; btype?: number }
/** Whom the cross server is asked for. */
export type CrossParams = CrossTarget & { gId: number; name?: string } & Partial<Chase>

/** So long the server takes to empty the place of a player who goes on to the other level. */
const levelMs = 200

/** A scene on another server than the player's own, over a connection beside the game's. */
export function crossServed<Base extends abstract new (...args: any[]) => FightDelegate>(Kind: Base) {
  abstract class CrossServed extends Kind {
    abstract serverType(): number

    /** The place. On the way in, the one who is chased there goes along, once. */
    params(withTarget = false): CrossParams {
      const { cId, groupId: gId } = this
      const place = { type: this.serverType(), cId, gId, name: this.sceneName() }
      return withTarget ? { ...place, ...this.takeTarget() } : place
    }

    override sceneId(): string {
      return `${this.sceneName()}_${this.cId}_${this.groupId}`
    }

    protected takeTarget(): Chase | undefined {
      const { target, btype } = this
      this.target_clone = target || undefined
      this.target = this.btype = undefined
      return target ? { fUid: target, btype } : undefined
    }

    override isCross(): boolean {
      return true
    }

    isCrossConnected(): boolean {
      return isCrossConnected(this.params())
    }

    override socketCloseEvt(): string {
      return 'cross_socket_closed'
    }

    override socketConnectEvt(): string {
      return 'cross_socket_connected'
    }

    /** With `retrying` it waits for a lost connection; otherwise refusals reach the caller. */
    override async reconnect(retrying = false): Promise<FightSnapshot | null> {
      const server = this.params()
      if (!isCrossConnected(server)) await enterCrossServer(server)
      const p = this.params(true)
      const reply = await (retrying
        ? patientCrossRequest(server, 'ctr.a', { ...p }).catch(tellUnlessMoved)
        : getCrossSocket(server).request<FightSnapshot>({ route: 'ctr.a', p }))
      if (!reply) return null
      if (retrying) singleton(UserInfoService).groupTop = reply.groupTop
      void socketRequest('m.p', { scene: this.sceneId(), cId: this.cId, gId: this.groupId })
      return reply
    }

    /** In part: the player goes on to the other level, over the same connection. */
    override async leave(full = true): Promise<Left> {
      const server = this.params()
      // A new login waits until the server has let go of the player.
      const isAwaited = full && isReloading()
      if (isAwaited) disposeLimit()
      try {
        const reply = await unlessLost(server, () => this.ask('ctr.b', this.leaveParams()))
        await (full ? leaveCrossServer(server) : functions.delay(levelMs))
        return reply
      } finally {
        if (isAwaited) disposeLimitStep()
      }
    }

    protected leaveParams(): object {
      return { cId: this.cId, name: this.sceneName() }
    }

    /** Where the target stands. */
    protected targetParams(): object {
      return { cId: this.cId, name: this.sceneName() }
    }

    override selectTarget(id: number, direct = true): Promise<Taken> {
      const p = { id, ...this.targetParams() }
      return direct ? getCrossSocket(this.params()).request({ route: 'ctr.d', p }) : this.ask('ctr.d', p)
    }

    fpChange(): Promise<unknown> {
      return this.ask('ctr.c', this.params())
    }

    override actSkill(skill: number): Promise<Outcome<'m.sk'> | undefined> {
      return this.ask('ctr.g', { name: this.sceneName(), skill, cId: this.cId })
    }

    override actMiji(): Promise<Outcome<'m.sk'> | undefined> {
      return this.actSkill(2)
    }

    override fightTarget(fUid: number, btype?: number): Promise<unknown> {
      return this.ask('ctr.by', { fUid, btype, name: this.sceneName() })
    }

    override fightSet(set: string, val: unknown): Promise<unknown> {
      return this.ask('ctr.ux', { set, val })
    }

    protected ask<A>(route: Asked<A>, p: object): Promise<AnswerTo<A> | undefined> {
      return crossRequest<A>(this.params(), route, { ...p })
    }

    /** For what costs something, or is won once. */
    protected pay<A>(route: Asked<A>, p: object): Promise<Payment<A>> {
      return paidRequest(route, { ...p }, (route, p) => patientCrossRequest(this.params(), route, p))
    }
  }
  return CrossServed
}

/** A server that is gone for good needs not be told, and whoever waits for its answer gets none. */
async function unlessLost<R>(server: CrossTarget, ask: () => Promise<R>): Promise<R | undefined> {
  if (isCrossServerLost(server)) return undefined
  let listener = { dispose() {} }
  const lost = new Promise<undefined>((resolve) => {
    listener = on('cross_offline', () => resolve(undefined))
  })
  try {
    return await Promise.race([ask(), lost])
  } finally {
    listener.dispose()
  }
}
