import { functions } from '../../../framework/runtime/functions'
import { singleton } from '../../../framework/runtime/singleton'
import {
  crossRequest,
  enterCrossServer,
  getCrossSocket,
  isCrossConnected,
  leaveCrossServer,
} from '../../boot/session/crossServer'
import { CrossSocketType } from '../../boot/session/crossTarget'
import { disposeLimit, disposeLimitStep, isReloading } from '../../boot/session/restart'
import { socketRequest } from '../../core/net/requests'
import { UserInfoService } from '../../core/player/userInfoService'
import type { FightSnapshot } from '../../shared/fight'
import { WorldBossMapDelegate } from './missionMapDelegate'

/** So long the server takes to empty the place of a player who goes on to the other level. */
const levelMs = 200

/** A chapter's map while another server carries it. */
export class CrossMissionDelegate extends WorldBossMapDelegate {
  /** Whom the server is asked for, and on the way in the one who is chased there. */
  params(withTarget = false) {
    const { cId, gId, target, btype } = this
    const place = { type: CrossSocketType.worldboss, cId, gId, name: this.sceneName() }
    if (!withTarget) return place
    this.target_clone = target || undefined
    this.target = this.btype = undefined
    return target ? { ...place, fUid: target, btype } : place
  }

  override isCross(): boolean {
    return true
  }

  override socketCloseEvt(): string {
    return 'cross_socket_closed'
  }

  override socketConnectEvt(): string {
    return 'cross_socket_connected'
  }

  /** Only the first time it waits for a lost connection; afterwards refusals reach the caller. */
  override async reconnect(isFirst = false): Promise<FightSnapshot | null> {
    const server = this.params()
    if (!isCrossConnected(server)) await enterCrossServer(server)
    const p = this.params(true)
    const reply = await (isFirst
      ? crossRequest<FightSnapshot>(server, 'ctr.a', p)
      : getCrossSocket(server).request<FightSnapshot>({ route: 'ctr.a', p }))
    if (!reply) return null
    singleton(UserInfoService).groupTop = reply.groupTop
    void socketRequest('m.p', { scene: this.sceneId(), cId: this.cId, gId: this.groupId })
    return reply
  }

  /** In part: the player goes on to the other level, over the same connection. */
  override async leave(full = true): Promise<unknown> {
    const server = this.params()
    // A new login waits until the server has let go of the player.
    const isAwaited = full && isReloading()
    if (isAwaited) disposeLimit()
    try {
      const reply = await this.ask('ctr.b', { cId: this.cId, name: this.sceneName() })
      await (full ? leaveCrossServer(server) : functions.delay(levelMs))
      return reply
    } finally {
      if (isAwaited) disposeLimitStep()
    }
  }

  override selectTarget(id: number, direct = true): Promise<unknown> {
    const p = { id, name: this.sceneName() }
    return direct ? getCrossSocket(this.params()).request({ route: 'ctr.d', p }) : this.ask('ctr.d', p)
  }

  override fpChange(): Promise<unknown> {
    return this.ask('ctr.c', this.params())
  }

  override actSkill(skill: number): Promise<unknown> {
    return this.ask('ctr.g', { name: this.sceneName(), skill, cId: this.cId })
  }

  override actMiji(): Promise<unknown> {
    return this.actSkill(2)
  }

  override sceneId(): string {
    return `mission_${this.cId}_${this.gId}`
  }

  override sceneName(): string {
    return 'mission'
  }

  override fightTarget(fUid: number, btype?: number): Promise<unknown> {
    return this.ask('ctr.by', { fUid, btype, name: this.sceneName() })
  }

  override fightSet(set: string, val: unknown): Promise<unknown> {
    return this.ask('ctr.ux', { set, val })
  }

  private ask(route: string, p: object): Promise<unknown> {
    return crossRequest(this.params(), route, { ...p })
  }
}

export const crossMissionDelegate = new CrossMissionDelegate()
