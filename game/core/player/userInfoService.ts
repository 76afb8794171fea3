import { everyone, Failures } from '../../../engine/events/failures'
import { cache } from '../../../framework/data/cache'
import { errorHandler } from '../../../framework/net/errorHandler'
import { getSocket } from '../../../framework/net/socket'
import type { Disposable } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { setInterval, setTimeout } from '../../../framework/runtime/timers'
import { bindHandler } from '../../../framework/ui/bindings'
import type { LevelRow } from '../../shared/tables'
import type { RegrowingPoint, UserRecord } from '../../shared/userRecord'
import { getBlock } from '../net/getBlock'
import type { AnswerTo } from '../net/replies'
import { isGmMode } from '../session/accountFlags'
import { ActListVersion } from '../session/actListVersion'
import { onSessionEnd, whileInSession } from '../session/onSessionEnd'
import { serverNow, setServerTime } from '../time/serverClock'
import { formatBigNumber } from '../util/bigNumber'
import { watchDoubleBuffs } from './doubleBuff'
import { fieldEvents } from './fieldEvents'
import { getGameSet, initGameSet, isGameSetDirty, setGameSetDirty } from './gameSet'
import { redNameLimit } from './killTitle'
import { getLevelRow } from './levelRow'
import { type Effect, PlayerEffects } from './playerEffects'
import { playerPorts } from './playerPorts'
import { getSectPositionTitle } from './sectPosition'
import { getUserField } from './userField'

/** Blocks whose changes may finish a task of the player. */
const taskBlocks = [
  'Pill.getInfo',
  'Sign.getInfo',
  'Fate.getList',
  'Booty.getList',
  'Partner.getList',
  'TakePill.getList',
]
const guild = 'guild_member.home'
const shortestSync = 10

/**
 * The current player: tells everybody what changes in the record, holds the effects of a fight back while its result
 * is shown, and keeps client and server in step. One for the whole client; it empties itself between two players.
 */
export class UserInfoService {
  /** Formation and its level by map scene, as guild pushes tell them. */
  tacticsObj: Record<string, { act: number; lv: number }> = Object.create(null)
  /** The chat offers its channel to other servers. */
  isOpenCross?: boolean
  /** 1 when the own fighter is the best of the sect. */
  groupTop?: unknown
  curTacticsAddInfo?: string

  private record: UserRecord | null = null
  /** The one who left: views that close meanwhile must not bring them back. */
  private formerRecord: UserRecord | null = null
  private listeners: Disposable[] = []
  /** How many hold effects back: each for what it shows, and nobody for another. */
  private holders = 0
  private held: Effect[] = []
  private ticker: Disposable | null = null
  private syncSeconds = shortestSync
  private seconds = 0

  /** The record, and from the first reading on its events; nothing before the game was entered. */
  get info(): UserRecord | null {
    if (this.record) return this.record
    const record = getUserField() ?? null
    if (record && record !== this.formerRecord) this.follow(record)
    return record
  }

  private follow(record: UserRecord): void {
    this.record = record
    initGameSet()
    const effects = new PlayerEffects(
      record,
      (effect) => this.hold(effect),
      () => this.doSync(),
    )
    const { listeners } = this
    listeners.push(effects)
    for (const [path, ...steps] of fieldEvents) {
      const changed = () => everyone(steps, (step) => (typeof step === 'string' ? put(step) : step(effects)))
      bindHandler(record, path.split('.'), changed, null, listeners)
    }
    const groupTask = () => put('group_task_change')
    const clientTask = () => put('client_task_change')
    cache.onChange(guild, groupTask, null, listeners)
    cache.onCache(guild, groupTask, null, listeners)
    for (const block of taskBlocks) cache.onChange(block, clientTask, null, listeners)
    watchDoubleBuffs(listeners)
  }

  dispose(): void {
    this.formerRecord = getUserField() ?? this.record
    this.record = null
    for (const listener of this.listeners) listener.dispose()
    this.listeners = []
    this.ticker?.dispose()
    this.ticker = null
    this.syncSeconds = shortestSync
    this.seconds = 0
    this.holders = 0
    this.held = []
    this.tacticsObj = Object.create(null)
    this.isOpenCross = this.groupTop = this.curTacticsAddInfo = undefined
  }

  // Effects that wait for a fight's result to go

  get isLockChange(): boolean {
    return this.holders > 0
  }

  /**
   * The last to release runs what was held back. The callback comes when a level-up box that shows has closed, else at
   * once. Whoever has locked releases once, whatever happens.
   */
  lockChange(lock: boolean, callback?: () => void): void {
    this.holders = Math.max(0, this.holders + (lock ? 1 : -1))
    const failures = new Failures()
    if (!lock) {
      let taken = false
      while (!this.isLockChange && this.held.length)
        failures.watch(() => {
          if (this.held.shift()!(callback)) taken = true
        })
      if (!taken) failures.watch(() => callback?.())
    }
    failures.watch(() => put('lock_change'))
    failures.end()
  }

  private hold(effect: Effect): void {
    if (this.isLockChange) this.held.push(effect)
    else effect()
  }

  // Sync

  /** Begins once the record is there. */
  tick(): void {
    if (this.ticker) return
    const { info } = this
    if (!info) {
      this.ticker = setTimeout(
        () => {
          this.ticker = null
          this.tick()
        },
        null,
        1000,
      )
      return
    }
    if (info.syncSec >= shortestSync) this.syncSeconds = info.syncSec
    this.ticker = setInterval(this.count, this, 1000)
  }

  private count(): void {
    if (++this.seconds < this.syncSeconds) return
    this.seconds = 0
    void this.doSync()
  }

  async doSync(callback?: (() => unknown) | null): Promise<void> {
    this.saveGameData()
    const socket = getSocket()
    if (!socket.connected) return
    const newDay = serverNow() > getUserField('nextDayTime')
    const call = { route: 'u.c', p: { settle: 1, v: ActListVersion.acv } }
    try {
      const reply: AnswerTo<'u.c'> & { __sc__?: number } = await whileInSession(
        socket.request(call, { mask: false }),
      )
      callback?.()
      if (newDay) put('game_data_change')
      put('on_sync', reply)
      if (reply.__sc__ && !isGmMode()) setServerTime(reply.__sc__)
      if (reply.settle) playerPorts.setSettleRewards(reply.settle)
    } catch (error) {
      errorHandler(error)
    }
  }

  /** Sends the player's settings when they changed; after a failure the next sync tries again. */
  saveGameData(): void {
    const socket = getSocket()
    if (!isGameSetDirty() || !socket.connected) return
    setGameSetDirty(false)
    console.log('--socket--g.info')
    const call = { route: 'g.info', p: { gameData: getGameSet() } }
    whileInSession(socket.request(call, { mask: false })).catch((error) => {
      setGameSetDirty(true)
      errorHandler(error, true)
    })
  }

  // What many screens show

  get sc(): number {
    return this.info?.sc ?? 0
  }

  get gc(): number {
    return this.info?.gc ?? 0
  }

  get vip(): number {
    return this.info?.vip ?? 0
  }

  get formatSc(): string {
    return formatBigNumber(this.sc)
  }

  get formatGc(): string {
    return formatBigNumber(this.gc)
  }

  get name(): string {
    return this.info?.uNa ?? ''
  }

  get tili(): number {
    return this.info?.phyInfo?.phy ?? 0
  }

  get tili1(): number {
    return this.info?.phy1Info?.phy ?? 0
  }

  get tourPoint(): RegrowingPoint | undefined {
    return this.info?.tourPoint
  }

  get invitePoint(): RegrowingPoint | undefined {
    return this.info?.invitePoint
  }

  get conf(): LevelRow {
    return getLevelRow('level_json', this.info?.lv ?? 1)
  }

  /** Sect and position: 武当-大师兄. */
  get groupNaPos(): string {
    const { pos = 1, sex, group = 0 } = this.info ?? {}
    return getSectPositionTitle(pos, sex, group)
  }

  get redKill(): number {
    return redNameLimit()
  }

  /** All pills the player ever took. */
  get pillNum(): number {
    return (getBlock('TakePill.getList')?.l ?? []).reduce((sum, { num = 0 }) => sum + num, 0)
  }
}

onSessionEnd(() => {
  const user = singleton(UserInfoService)
  // There is no later sync that would bring the last settings to the player's other devices.
  user.saveGameData()
  user.dispose()
})
