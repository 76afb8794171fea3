import { removeTweens } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import { cache } from '../../../framework/data/cache'
import { dispose } from '../../../framework/runtime/disposable'
import { setTimeout } from '../../../framework/runtime/timers'
import type { Fighter, HeadPlace } from '../../battle/fighter'
import { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { VCFightHead } from '../../battle/heads/palace'
import { FightPanel } from '../../battle/panel/fightPanel'
import { moveTo, putAt } from '../../battle/panel/roster'
import { inRow } from '../../battle/roster/slots'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { screens } from '../../core/session/screens'
import { Countdown } from '../../core/time/countdown'
import { type FighterId, FightHeadType, FightRoleAction, type FightRolePush } from '../../shared/fight'
import { FunKey } from '../../shared/funKey'
import { withCloudLoading } from '../../ui/loading/withLoading'

const anchors = ['grp_up', 'grp_down', 'grp_boss'] as const

/** Of its picture in the skin. */
const GROUND_MIDDLE = 812

/** So long heads stay where they are while clouds close before them. */
const PAUSE_MS = 800

/** What boss there is and who owns it stands so far below its place in other fights, where the event's own news is. */
const LOWER = 84

/** So many points of health has what only stands for a free seat. */
export const SEAT_HP = 1

/**
 * A fight of an event that ends by the clock: it is left on purpose only, and players in it go from seat to seat. The skin
 * says where heads stand, by groups outside `moveContainer` which its states move.
 */
export abstract class EventFightPanel extends FightPanel {
  declare grp_up?: Group
  declare grp_down?: Group
  declare grp_boss?: Group

  /** The player's own one; 0 for none. */
  protected seat = 0
  /** What begins for him with it, or ends without it: server seconds. */
  protected seatTime = 0

  /** From one head to the next, and from row to row. */
  protected readonly stepX: number = 150
  protected readonly stepY: number = 140

  private anchorsAt = ''
  private isAsking = false

  /** The text asked before somebody leaves by the button. */
  protected abstract readonly question: string
  /** Server seconds. */
  protected abstract endsAt(): number
  /** That moment has come. */
  protected abstract timeIsUp(): void
  /** Once a second until then. */
  protected onTimer(): void {}

  override onReady(): void {
    this.anchorsAt = this.readAnchors()
    super.onReady()
    const timer = new Countdown({
      component: this.cop_top?.lbl_time,
      endTime: this.endsAt(),
      step: () => this.onTimer(),
      complete: () => this.timeIsUp(),
    })
    this.disposeArr.push(timer)
    for (const part of [this.pro_hp_boss, this.btn_ownerAtk]) if (part) part.y += LOWER
    // Nobody can be called here, and nobody has enemies.
    for (const button of [this.btn_invite, this.btn_enemy]) button?.parent?.removeChild(button)
    this.btn_invite = this.btn_enemy = undefined
  }

  /** Heads stand from the screen's upper edge on; the ground's middle still shows. */
  override refreshBg(): void {
    super.refreshBg()
    if (this.bg_fight) this.bg_fight.y = GROUND_MIDDLE + this.initMoveContainer()
  }

  /** For scenes with somebody to fight one after the other. */
  protected showAutoFight(): void {
    if (!this.atk_mode) return
    this.disposeArr.push(FunUnlockManager.i.bindVisible(FunKey.autoFight, this.atk_mode))
    cache.onChange('User.getInfo', this.atkModeChange, this, this.disposeArr)
    this.atkModeChange()
  }

  // What is done to the place itself may be done again.
  override canSelect(id: FighterId): boolean {
    return Number(id) < 0 || super.canSelect(id)
  }

  // The way out

  override onBack(clicked = false, keepResult = false, jump = true): boolean {
    if (!clicked) return super.onBack(clicked, keepResult, jump)
    if (!this.isAsking) void this.askToLeave(keepResult, jump)
    return false
  }

  private async askToLeave(keepResult: boolean, jump: boolean): Promise<void> {
    this.isAsking = true
    const answer = await screens.confirm({ text: this.question })
    this.isAsking = false
    if (answer === 'yes' && this.isEnter) this.giveUp(keepResult, jump)
  }

  /** He has said yes. */
  protected giveUp(keepResult: boolean, jump: boolean): void {
    this._isClickBack = super.onBack(true, keepResult, jump)
  }

  // The own seat

  /** The server knows where he sits, also after a broken connection. */
  override initView(first = true): void {
    super.initView(first)
    this.seat = this._meInfo?.status ?? 0
    this.seatTime = this._meInfo?.timeSpot ?? 0
    if (this._isReady) this.showSeat()
  }

  /** All that looks different from there. */
  protected showSeat(): void {}
  /** He has taken or lost it just now. */
  protected tellSeat(): void {}

  override userChange(push: FightRolePush): void {
    super.userChange(push)
    const { action, role, sceneId } = push
    if (!this._isReady || sceneId !== this._delegate.sceneId()) return
    if (action !== FightRoleAction.change || role.status === undefined || role.id !== this._myId) return
    if (role.status === this.seat) this.onTick()
    else void this.changeSeat(role.status, role.timeSpot ?? 0)
  }

  /** Others walk to their places only when the clouds hide it. */
  private async changeSeat(seat: number, time: number): Promise<void> {
    this.seat = seat
    this.seatTime = time
    this._escapeTickList.push(setTimeout(this.onEscapeTick, this, PAUSE_MS))
    await withCloudLoading(Promise.resolve())
    if (!this.isEnter) return
    this._escapeTickList = dispose(this._escapeTickList)
    this.showSeat()
    this.tellSeat()
  }

  /** The skin's state for it, with everybody in his place at once. */
  protected arrangeForSeat(): void {
    this.currentState = this.seat ? 'state_down' : 'state_up'
    this.refreshBg()
    this.validateNow()
    this.onTick(true)
  }

  // Places

  /** A point of the screen, counted from one of the groups, as heads see it. */
  protected from(anchor: Group | undefined, x: number, y: number): HeadPlace {
    const { grp_1: heads } = this
    return {
      x: (x + (anchor?.x ?? 0) - heads.x) / heads.scaleX,
      y: (y + (anchor?.y ?? 0) - heads.y) / heads.scaleY,
    }
  }

  protected inRows(anchor: Group | undefined, slot: number): HeadPlace {
    return this.from(anchor, (slot % inRow) * this.stepX, Math.floor(slot / inRow) * this.stepY)
  }

  override getPos(slot: number, _role?: Fighter): HeadPlace {
    return this.inRows(this.grp_down, slot)
  }

  private readAnchors(): string {
    return anchors.map((name) => [this[name]?.x, this[name]?.y]).join()
  }

  protected override updateDisplayList(width: number, height: number): void {
    super.updateDisplayList(width, height)
    this.afterLayout()
    const now = this.readAnchors()
    if (now === this.anchorsAt) return
    this.anchorsAt = now
    if (this._isReady) this.onUpDatePos()
  }

  /** The skin's parts stand in their places, and heads not yet. */
  protected afterLayout(): void {}

  /** The groups have moved, and all heads stand where they belong at once. */
  onUpDatePos(): void {
    let slot = 0
    for (const head of [...this.monsterList, ...this.playerList]) {
      const role = head.getUserInfo
      if (!role) continue
      const { x, y } = this.isTopBoss(role) ? this.getBossPos(role) : this.getPos(slot++, role)
      head.life.held.end('move')
      removeTweens(head)
      Object.assign(head, { x, y })
    }
  }

  // Heads

  override getIsSpecialMap(_role: Fighter): boolean {
    return true
  }

  override createFightHead(role: Fighter): FightHeadBase {
    return role.type === FightHeadType.Player
      ? FightHeadBase.create(VCFightHead)
      : super.createFightHead(role)
  }

  /** One for somebody who has just come. */
  protected addHead(role: Fighter): FightHeadBase {
    const head = this.createFightHead(role)
    head.sceneId = this._delegate.sceneId()
    head.setAnchor()
    head.setUserInfo(role)
    this.grp_1.addChild(head)
    return head
  }

  override onSpecialMapFun(former: FightHeadBase | null, role: Fighter, place: HeadPlace): FightHeadBase {
    const head = former ?? this.addHead(role)
    if (former?.maxHp === SEAT_HP) head.setUserInfo(role)
    head.target = role.target ?? 0
    this.talkDirChange(head, place)
    if (head instanceof VCFightHead) head.onUpDatePos(place, role.status ?? 0, this.disposeArr)
    else if (former) moveTo(head, place)
    else putAt(head, place)
    const isPlayer = role.type === FightHeadType.Player
    ;(isPlayer ? this.playerList : this.monsterList).push(head)
    return head
  }
}
