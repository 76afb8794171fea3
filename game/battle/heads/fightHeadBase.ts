import type { DisplayObject } from '../../../engine/display/displayObject'
import type { TouchEvent } from '../../../engine/display/touch'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { Skin } from '../../../engine/ui/skin'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import type { Disposable } from '../../../framework/runtime/disposable'
import { Component } from '../../../framework/ui/component'
import { setSkin } from '../../../framework/ui/setSkin'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import type { PropertySet } from '../../core/attributes/propertySet'
import type { FightBuff, FighterId, FightHeadBuffType, FightHeadType, SkillKind } from '../../shared/fight'
import type { Fighter, Talk } from '../fighter'
import * as bar from './bar'
import { BlankHead } from './blank'
import * as buffs from './buffs'
import type { Bust } from './bust'
import * as charge from './charge'
import * as death from './death'
import * as dodge from './dodge'
import { HeadLife } from './headLife'
import * as life from './life'
import * as lift from './lift'
import * as marks from './marks'
import * as mask from './mask'
import * as movies from './movies'
import type { Bubble, LifeBar, PickBar, Portrait, RedTip, SkillButton, WeaponView } from './parts'
import * as pool from './pool'
import * as powerBar from './powerBar'
import * as record from './record'
import { redraw } from './redraw'
import * as skills from './skills'
import * as talk from './talk'
import * as taps from './taps'
import * as times from './times'

type Buff = FightBuff
type SkillSide = 'atk' | 'def'

/** At which side of the head the bubble stands; whatever is none of these stands above it. */
export type TalkSide = 'left' | 'right' | 'remind' | 'wear' | (string & {})
export type Leaving = 'death' | 'escape' | 'leave'

/**
 * The figure of one fighter in a scene. Scenes, logs and stories tell it what the fighter is, says and suffers; all that is
 * shown follows from its record. This is its table of contents: each member stands in the file it names. Other kinds of
 * heads replace members of their own, so members are reached through the head only, and parts may be missing in its skin.
 */
// biome-ignore format: a line for each member
export class FightHeadBase extends Component {
  // The skin.
  declare rootC: Group
  declare grp_head: Group
  declare cmp_playerhead: Portrait
  declare pro_hp: LifeBar
  declare lbl_level: Label
  declare img_level?: Image
  declare img_side?: Image
  declare g_level: Group
  declare lbl_guishu: Label
  declare img_guishu: Image
  declare img_guishuseat: Image
  declare img_escort: Image
  declare grp_holdseat: Group
  declare img_zhanling?: Image
  declare grp_seattip: Group
  declare g_countdown: Group
  declare lbl_countdown: Label
  declare lbl_server?: Label
  declare g_server?: Group
  declare img_guishuguild?: Image
  declare img_locking?: Image
  declare img_guild?: Image
  declare img_red?: Image
  declare img_icon?: Image
  declare img_search_box?: Image
  declare img_choose?: Image
  declare img_fighting?: Image
  declare img_click?: Group
  declare img_dfkb_shout?: Image
  declare img_juexue_name?: Image
  declare img_key?: Image
  declare img_guaji?: Image
  declare img_guildBattle_title?: Image
  declare cmp_event?: Group
  declare g_offline?: Group
  declare grp_fight?: Group
  declare grp_countTime?: Group
  declare lbl_countTime?: Label
  declare lbl_skill?: Label
  declare grp_dead?: Group
  declare img_dead?: Group
  declare g_time?: Group
  declare lbl_time?: Label
  declare grp_dead2?: Group
  declare lbl_time2?: Label
  declare com_arm?: WeaponView
  declare progress_1?: PickBar
  declare list_buff?: List
  declare list_juexue_time?: List
  declare btn_juexue_atk?: SkillButton
  declare btn_juexue_def?: SkillButton
  declare btn_juexue_miji?: SkillButton
  declare tip1?: RedTip
  declare grp_talk?: Group
  declare cop_left?: Bubble
  declare cop_right?: Bubble
  declare cop_boss?: Bubble
  declare cop_wear?: Bubble
  declare cop_remind?: Bubble
  declare cop_aside?: Bubble
  declare cop_middle?: Bubble
  declare cop_sp?: Bubble
  declare cop_sp_boss?: Bubble

  // What the scene says of it.
  isMe = false
  isCross = false
  /** Leaving the stage leaves it as it is. */
  lock = false
  /** When the newest blow on it, and the newest gain by a blow of its own, were dealt; older ones change nothing. */
  pushTime = 0
  a_pushTime = 0

  /** A movie of its end plays. */
  dying = false
  /** What other code lent it until it becomes somebody else's. */
  resetDisposeArr: Disposable[] = []
  /** Its skin gives it back its parts when the next fighter comes; not every skin can be used again. */
  isPoolable = false
  life = new HeadLife()
  blank!: BlankHead

  constructor(public sceneId = '', skin = 'FightHeadTestSkin') {
    super()
    this.isPoolable = skin === 'FightHeadTestSkin'
    setSkin(this, skin)
  }

  protected override onSkinSet(skin: Skin): void {
    // Every part of a moving head costs time, and most heads never say a word.
    const { grp_talk: words } = this
    words?.parent?.removeChild(words)
    this.blank = words ? new BlankHead(this, words) : new BlankHead(this)
    super.onSkinSet(skin)
  }

  /** One from the pool, or a new one; `FightHead` when no class is given. */
  static create<H extends FightHeadBase = FightHeadBase>(Kind?: new () => H): H { return pool.create(Kind) }
  static recycle(head: FightHeadBase): void { pool.recycle(head) }
  /** What lists that merge pictures left on a display tree, ended and taken off. */
  static mergeDispose(object: DisplayObject): void { pool.mergeDispose(object) }
  /** Lets the pool forget heads of a kind later; -1 keeps them after all. */
  static destroyDelay(kind: string, ms: number): void { pool.destroyDelay(kind, ms) }
  static destroy(Kind: new () => FightHeadBase): void { pool.destroy(Kind) }

  // life: onto the stage, off it, and back to a blank head
  override onReady(): void { life.onReady(this) }
  override onExit(): void { life.onExit(this) }
  reset(): void { life.reset(this) }
  pause(): void { life.pause(this) }
  resume(): void { life.resume(this) }
  /** Draws everything anew, at once or with the other calls of the next 50 ms. */
  refresh(): void { life.refresh(this) }
  redraw(): void { redraw(this) }
  /** The scene tells where the fighter stands now, and in which state of the place. For heads that move. */
  onUpDatePos(_place: { x: number; y: number }, _state: number, _owner: Disposable[]): void {}

  // record: who it is
  get getUserInfo(): Fighter | null { return this.life.record }
  /** What is now known of the fighter; the rest stays. */
  setUserInfo(update: Partial<Fighter>): void { record.setUserInfo(this, update) }
  clearUserInfo(): void { this.life.record = null }
  userInfoChange(changes: Partial<Fighter>): void { record.userInfoChange(this, changes) }
  setType(kind: 'boss' | 'monster' | 'robot', cId: number, extra?: Partial<Fighter>): void { record.setType(this, kind, cId, extra) }
  get userName(): string { return record.userName(this) }
  get armSkinKey(): string { return record.armSkinKey(this.life.record?.armSkin) }
  isMyGuild(): boolean { return record.isMyGuild(this) }
  isMyServer(): boolean { return record.isMyServer(this) }
  get id(): FighterId { return this.life.record?.id ?? 0 }
  get uId(): number { return this.life.record?.uId ?? 0 }
  get belongId(): number { return this.life.record?.belongId ?? 0 }
  get uName(): string { return this.life.record ? this.userName : '' }
  get userType(): FightHeadType | 0 { return this.life.record?.type ?? 0 }
  get cId(): number { return this.life.record?.cId ?? 0 }
  get guild(): number { return this.life.record?.guild ?? 0 }
  get sId(): number { return this.life.record?.sId ?? 0 }
  get group(): number { return this.life.record?.group ?? 0 }
  get connect(): FighterId | undefined { return this.life.record?.connect }
  /** Seats of companions around the fighter, with who sits there. */
  get npcPos(): Record<number, number> { return {} }
  get target(): FighterId { return this.life.record?.target ?? 0 }
  set target(id: FighterId) { record.setTarget(this, id) }
  /** The fighter struck at a player. */
  targetPlayer(): void { this.life.hasHitPlayer = true }

  // bar: hit points
  get hp(): number { return this.life.record?.hp ?? 0 }
  set hp(value: number) { bar.setHp(this, value) }
  get extHp(): number { return this.life.record?.extHp ?? 0 }
  set extHp(value: number) { if (this.life.record) this.life.record.extHp = value }
  get maxHp(): number { return this.life.record?.maxHp ?? 0 }
  set maxHp(value: number) { bar.setMaxHp(this, value) }
  get bloodline(): number { return bar.bloodline(this) }
  refreshHp(): void { bar.refreshHp(this) }
  updateBloodColor(): void { bar.updateBloodColor(this) }
  updateBloodBg(): void { bar.updateBloodBg(this) }
  reduceHpEffect(): void { bar.reduceHpEffect(this) }
  addHeal(): void { bar.addHeal(this) }
  removeHeal(): void { bar.removeHeal(this) }

  // buffs: the server's, and those that scenes add
  customBuff(id: number, type: FightHeadBuffType, end?: number | null): void { buffs.customBuff(this, id, type, end) }
  hasBuff(type: FightHeadBuffType): boolean { return buffs.hasBuff(this, type) }
  getBuff(type: FightHeadBuffType): Buff | null { return buffs.getBuff(this, type) }
  getBuffData(type: FightHeadBuffType): Buff | null { return buffs.getBuffData(this, type) }
  getAllBuffs(): Buff[] { return buffs.getAllBuffs(this) }
  getBuffPropertys(): PropertySet { return buffs.getBuffPropertys(this) }
  removeAllBuffs(): void { buffs.removeAllBuffs(this) }

  // marks: whose it is, who is after it, what time is left
  dieClear(): void { marks.dieClear(this) }
  setOwner(owner?: Partial<Fighter> | null, text?: string): void { marks.setOwner(this, owner, text) }
  setHolder(holder?: unknown, missionId?: number): void { marks.setHolder(this, holder, missionId) }
  fightStatus(on: boolean): void { marks.fightStatus(this, on) }
  setFight(): void { marks.setFight(this) }
  setAtk(on?: boolean | null): void { marks.setAtk(this, on) }
  onUpDateEnemyState(isEnemy?: boolean): void { marks.onUpDateEnemyState(this, isEnemy) }
  setHuntTime(time: number): void { marks.setHuntTime(this, time) }
  set choose(on: boolean) { marks.setChoose(this, on) }
  refreshChoose(): void { marks.refreshChoose(this) }
  onUpDateEscortTime(): void { times.onUpDateEscortTime(this) }
  onUpDateFadeTime(): void { times.onUpDateFadeTime(this) }
  onUpDateNextAoeTime(): void { times.onUpDateNextAoeTime(this) }
  showSeatFloatHandle(on: boolean): void { marks.showSeatFloatHandle(this, on) }
  pickItem(on: boolean): void { marks.pickItem(this, on) }
  get funName(): string { return this.tip1?.funName ?? '' }
  set funName(rule: string) { if (this.tip1) this.tip1.funName = rule }
  addRedRule(rule: string): void { marks.addRedRule(this, rule) }
  showRedType(kind = 'common'): void { marks.showRedType(this, kind) }

  // talk: bubbles and shouts
  /** What keeps bubbles as large as they are on the screen, however small the head is. */
  get talkScale(): number { return talk.talkScale(this) }
  oneTalk(text: Talk, side: TalkSide = 'left', ms = 1000, done?: () => void): Disposable { return talk.oneTalk(this, { text, side, ms, done }) }
  /** Until it is hidden. */
  longTalk(text: Talk, side: TalkSide = 'left'): void { talk.longTalk(this, text, side) }
  changeTalkDir(side: TalkSide = 'left'): void { talk.changeTalkDir(this, side) }
  hideTalk(): void { talk.hideTalk(this) }
  jinlanTalk(text: Talk, bottom = 278, right = 96, ms = 1000, done?: () => void): void { talk.jinlanTalk(this, { text, side: 'middle', ms, done }, bottom, right) }
  skillShout(text: string, own = true): void { talk.skillShout(this, text, own) }
  /** Lifts a part above all heads, or takes it home. */
  setCompToLayer(part: DisplayObject, toLayer = true): void { lift.setCompToLayer(this, part, toLayer) }

  // movies
  /** Plays "<name>_ske_json" on the head; 0 times without end. Nothing comes back when it plays already. */
  addMovie(name: string, times = 0, y = 155, pooled = true, kind = 'common', sort = 999, intoLayer = true, inFront = true): MoviePlayer | null { return movies.addMovie(this, { name, times, y, pooled, kind, sort, intoLayer, inFront }) }
  /** Lets a layer of the scene show a movie, or what lies behind all heads; for heads that have one. */
  lendMovie(_movie: DisplayObject, _sort: number, _inFront: boolean): Disposable | null { return null }
  removeMovie(name: string): void { movies.removeMovie(this, name) }
  addGuildMv(icon: string | number): void { movies.addGuildMv(this, icon) }
  removeGuildMv(): void { movies.removeGuildMv(this) }
  violentMv(): void { movies.violentMv(this) }
  removeViolent(): void { movies.removeViolent(this) }
  bossViolent(): void { movies.bossViolent(this) }
  eliteBossMv(update: Partial<Fighter>): void { movies.eliteBossMv(this, update) }
  removeEliteBossMv(update: Partial<Fighter>): void { movies.removeEliteBossMv(this, update) }
  get bust(): Bust | undefined { return this.life.held.get('bust') as Bust | undefined }
  hitShake(): void { this.shake('hit') }
  shake(kind: string): void { movies.shake(this, kind) }
  shootShake(): void { movies.shootShake(this) }
  playEffect(sound: string): void { movies.playEffect(sound) }
  bling(): void {}

  // charge: the attacker gathers for the next blow
  showCD(bySect: boolean): void { charge.showCD(this, bySect) }
  showCD1(): void { charge.showCD1(this) }
  removeCD(): void { charge.removeCD(this) }

  // death, and what comes after it
  set dieDelay(time: number | undefined) { if (time && this.life.record) this.life.record.dieDelay = time }
  /** `done` runs in any case. */
  dieEffect(done?: (() => void) | null, delay = 0, kind: Leaving = 'death', hide = true): void { death.dieEffect(this, done, delay, kind, hide) }
  checkDeadEffect(): void { death.checkDeadEffect(this) }
  /** Grey when not enabled. */
  thisEnough(enabled: boolean): void { death.thisEnough(this, enabled) }
  isPlayRebornEffect(): boolean { return death.isPlayRebornEffect(this) }
  reborn(): void { death.reborn(this) }

  // mask: nobody may know who it is
  get isHideFace(): boolean { return mask.isHideFace(this) }
  /** False while the fighter is just putting it on or off. */
  checkHideFaceEffect(): boolean { return mask.checkHideFaceEffect(this) }
  refreshHideFaceLis(): void { mask.refreshHideFaceLis(this) }
  hideFaceEffect(toMasked: boolean, done: () => void): void { mask.hideFaceEffect(this, toMasked, done) }
  onUpdateFDu(durability?: number): void { times.onUpdateFDu(this, durability) }

  // dodge
  dodge(on: boolean): void { dodge.dodge(this, on) }

  // taps
  set fightSelectEnabled(on: boolean) { this.life.isSelectable = on }
  get clickComp(): DisplayObject { return this.img_click ?? this }
  onTouchBegin(): void { taps.onTouchBegin(this) }
  onStageTouchEnd(event: TouchEvent): void { taps.onStageTouchEnd(this, event) }
  onSelect(): void { taps.onSelect(this) }
  setAnchor(): void { taps.setAnchor(this) }
  touchEffect(): void { taps.touchEffect(this) }

  // skills: ultimates, secret manuals, power
  showJuexueBtn(kind: SkillKind): boolean { return skills.showJuexueBtn(this, kind) }
  showJuexueList(): void { skills.showJuexueList(this) }
  refreshMiji(): void { this.showJuexueList() }
  refreshAnger(): void { skills.refreshAnger(this) }
  refreshJuexueProgress(): void { powerBar.refreshJuexueProgress(this) }
  addJuexueWhiteTween(image: DisplayObject): number { return powerBar.addJuexueWhiteTween(this, image) }
  addJuexueLightTween(delay: number, image: DisplayObject): void { powerBar.addJuexueLightTween(this, delay, image) }
  juexueShout(side: SkillSide = 'atk'): void { skills.juexueShout(this, side) }
  mijiShoot(): void { skills.mijiShoot(this) }
  canJuexueRelease(kind: SkillKind): boolean { return skills.canJuexueRelease(this, kind) }
  /** The movies of the running defence skills, and their ends. */
  get defJuexueTs(): { ts: number; mv: string } { return skills.defJuexueTs(this) }
  get defMijiTs(): { ts: number; mv: string; id: number } | null { return skills.defMijiTs(this) }
}
