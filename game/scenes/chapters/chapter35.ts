/*
 * Lets the player put on clothes that lie in the outer scene and warns him when the cold strikes.
 * Whether he wears them is a status kept in his own record and copied to his head; it is cleared
 * whenever the list is filtered and set when the dressing is done. The clothes are listed only
 * outside and only while that status is unset. Inside, sweeping blows get a stunt of their own.
 */
import { tr } from '../../../framework/data/locale'
import type { Fighter, PlayedLog } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { TimeCountFightHead } from '../../battle/heads/timeCount'
import { screens } from '../../core/session/screens'
import { serverNow } from '../../core/time/serverClock'
import { isSweep, playHighStunt } from './bossStunt'
import { ChapterPanel, thing } from './chapterPanel'
import { PickUp } from './pickUp'

const clothes = 357

/** The cold outside bites whoever has not put on the old clothes that lie there. */
export class ChapterPanel35 extends ChapterPanel {
  private readonly dressing = new PickUp(this, 3)

  override initView(first = true): void {
    this.dressing.stop()
    super.initView(first)
  }

  /** Whoever comes in has nothing on. */
  override filterList(): void {
    super.filterList()
    this.wear(0)
  }

  private wear(status: number): void {
    const change = { status, specialIcon: status ? 'mission_34' : '' }
    // The record decides whether the clothes are still listed, and the head shows the icon; either
    // may be absent, so each is written by itself.
    if (this._meInfo) Object.assign(this._meInfo, change)
    this.my?.setUserInfo(change)
  }

  override createFightHead(role: Fighter): FightHeadBase {
    return role.cId === clothes ? new TimeCountFightHead(3000) : super.createFightHead(role)
  }

  override getNPCShowList(withTask = true): Fighter[] {
    const people = super.getNPCShowList(withTask)
    if (!this.isIn && !this._meInfo?.status) people.push(thing(-clothes, clothes))
    return people
  }

  override meet(head: FightHeadBase): boolean {
    if (head.cId !== clothes) return false
    this.dressing.begin(head, ({ status }: { status: number }) => {
      // The player may have died or gone by the time the answer comes; without health nothing is
      // put on.
      if (!this.my?.hp) return
      this.wear(status)
      screens.tooltip(tr('main@fxl_tip2'))
      this.onTick()
    })
    return true
  }

  override myDie(): void {
    // Stopped before the base deals with the death, so that no dressing goes on for a dead player.
    this.dressing.stop()
    this.head(clothes)?.setUserInfo({ timeSpot: serverNow() })
    super.myDie()
  }

  override actAttackItem(log: PlayedLog, delay: number): void {
    if (this.isIn && isSweep(this, log)) {
      playHighStunt(this, log, delay, 'FeiXueLingAOE')
      return
    }
    super.actAttackItem(log, delay)
    // A blow without an attacker that lands on the player outside is taken for the cold; blows on
    // others bring no tip.
    if (!this.isIn && !log.fId && log.tId === this._myId) screens.tooltip(tr('main@fxl_tip1'))
  }
}
