import type { SceneOfFight } from '../../core/fight/fightScene'
import { type Payment, paidRequest } from '../../core/net/payments'
import type { AnswerTo } from '../../core/net/replies'
import type { Outcome, Unpaid } from '../../core/net/requests'
import { socketRequest } from '../../core/net/requests'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { FightHeadType, type FightRole, type FightSnapshot, type FightType } from '../../shared/fight'
import type { PlotGroup } from '../../shared/world/rows'

/** Where somebody with a place of his own stands, from the middle of the heads. */
export interface FighterPlace {
  x: number
  y: number
  scale?: number
}

const topBosses = [
  FightHeadType.Boss,
  FightHeadType.Copy,
  FightHeadType.SpecialMonster,
  FightHeadType.GroupDefMonster_Npc,
  FightHeadType.Top_Monster,
]

/** What the server said to who has left, if he asked it at all. */
export type Left = Partial<AnswerTo<'m.b'>> | Unpaid | boolean | undefined

/** The same to who has chosen a target, or done something to the place. */
export type Taken = Outcome<'m.d'> | undefined

/**
 * What one kind of scene is to the fight panel: it answers for the scene's rules and looks, and speaks with its server.
 * Here stand the answers that most kinds share; each kind replaces what is different.
 */
export class FightDelegate implements SceneOfFight {
  /** Whom to attack on the next arrival, for revenge (1) or to arrest him (2). */
  target?: number
  btype?: number
  /** The one who was to be attacked on the last arrival. */
  target_clone?: number
  /** The group of servers that meet here. */
  gId = 0
  _mijiChangeEnable = true

  private scene = 0
  private group = 0

  /** The table row of the scene. */
  get cId(): number {
    return this.scene
  }

  set cId(cId: number) {
    this.scene = cId
  }

  /** The map or the sect it belongs to. */
  get groupId(): number {
    return this.group
  }

  set groupId(groupId: number) {
    this.group = groupId
  }

  /** Enters, or comes back after a broken connection. Nothing: there is nobody to enter with. */
  async reconnect(_isFirst = true): Promise<FightSnapshot | null> {
    return null
  }

  async leave(_full = true): Promise<Left> {
    return undefined
  }

  /** An answer means that the target is taken. Asked directly, refusals reach the caller. */
  async selectTarget(_id: number, _direct = true): Promise<Taken> {
    return undefined
  }

  async skipFight(): Promise<unknown> {
    return undefined
  }

  isCross(): boolean {
    return false
  }

  /** Players fight each other here. */
  playerFightScene(): boolean {
    return false
  }

  isReplay(): boolean {
    return false
  }

  isGuide(): boolean {
    return false
  }

  /** The player to choose after entering. */
  targetId(): number | null {
    return null
  }

  targetLose(): void {}

  /** Whether a player may be invited here. */
  canEnter(_player: object): boolean {
    return true
  }

  /** A replay has ended. */
  drop(_callback?: () => void): void {}

  sceneId(): string {
    return ''
  }

  /** The mission of the other level. */
  getSwitchId(): number {
    return this.cId + (this.isIn() ? -1 : 1)
  }

  mapId(): number {
    return 0
  }

  cost(): number {
    return 0
  }

  /** The item that a share of the spoils costs, by its number or its name. */
  costId(): number | string {
    return 0
  }

  hunt(): void {
    console.log('寻宝')
  }

  huntAwd(): void {
    console.log('寻宝领奖')
  }

  showPlace(): boolean {
    return false
  }

  name(_full = false): string {
    return ''
  }

  fightType(): FightType {
    // None of them: replays and the like hold nobody.
    return -1 as FightType
  }

  /** Whether players may be attacked: 0 never, 1 always, 2 those who are fighting. */
  canFightUser(): 0 | 1 | 2 {
    return 1
  }

  /** True while the player may not come back; he has been told then. */
  cding(_mission: number): boolean {
    return false
  }

  /** Two levels, between which the view moves. */
  get isMoveScene(): boolean {
    return false
  }

  /** Two levels without that. */
  get isCloudScene(): boolean {
    return false
  }

  get isShowEnemyLogo(): boolean {
    return true
  }

  isOut(): boolean {
    return true
  }

  isIn(): boolean {
    return false
  }

  isTopBoss(role: Partial<FightRole>): boolean {
    return topBosses.includes(role.type!)
  }

  getBossPos(_cId: number): FighterPlace {
    return { x: 0, y: 0 }
  }

  /** The picture behind the fight. */
  res(): string {
    return 'bg_main_fight_1_jpg'
  }

  bgm(): string {
    return 'bgm_lunjian_mp3'
  }

  /** The worn manual cannot be changed while it is at work. */
  setMijiChangeEnable(enable: boolean): void {
    this._mijiChangeEnable = enable
  }

  getMijiChangeEnable(): boolean {
    return this._mijiChangeEnable
  }

  /** What is said on an occasion, or in idle moments ("random"). */
  plots(_kind: string | null = null, _id: unknown = null, _extra: unknown = null): PlotGroup[] {
    return []
  }

  showTopHpBar(): boolean {
    return !this.isReplay()
  }

  /** The kind of scene in requests that serve several. */
  sceneName(): string {
    return ''
  }

  maxRebornTime(): number {
    return 0
  }

  reborn(): Promise<Payment> {
    return paidRequest('m.h', { name: this.sceneName(), cId: this.cId })
  }

  /** The price list for courage before a boss; 0: none is sold. */
  inspireType(): number {
    return 0
  }

  inspire(type: 1 | 2, times: number): Promise<Payment<Partial<AnswerTo<'m.n'>>>> {
    return paidRequest('m.n', { name: this.sceneName(), cId: this.cId, times, type })
  }

  actSkill(skill: number): Promise<Outcome<'m.sk'> | undefined> {
    return socketRequest('m.sk', { skill })
  }

  actMiji(): Promise<Outcome<'m.sk'> | undefined> {
    return socketRequest('m.sk', { skill: 2 })
  }

  fightTarget(fUid: number, btype?: number): Promise<unknown> {
    return socketRequest('m.by', { fUid, btype })
  }

  fightSet(set: string, val: unknown): Promise<unknown> {
    return socketRequest('u.x', { set, val, scene: this.sceneId() })
  }

  socketCloseEvt(): string {
    return 'socket_closed'
  }

  socketConnectEvt(): string {
    return 'socket_connected'
  }

  /** An event of limited time for several servers. */
  isMMAct(): boolean {
    return false
  }

  /** Members of the own guild get places of their own. */
  isGuildSplit(): boolean {
    return true
  }
}

/** One that stays for the whole run: whom a player was after is not the next one's business. */
export function lasting<Delegate extends FightDelegate>(delegate: Delegate): Delegate {
  onSessionEnd(() =>
    Object.assign(delegate, { target: undefined, btype: undefined, target_clone: undefined }),
  )
  return delegate
}
