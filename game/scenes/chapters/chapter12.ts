/*
 * Lets a guest put on a disguise, and follows a sword whose help ends at the time in _data.timer.
 * There are three states: no timer, a timer still ahead, and one that has passed while its value
 * remains. The villagers, the marks on the heads and the spoken words are all derived from these.
 * look compares the present state with helped to notice a change, and stores it last.
 */
import { tr } from '../../../framework/data/locale'
import type { Disposable } from '../../../framework/runtime/disposable'
import { setInterval } from '../../../framework/runtime/timers'
import type { Fighter } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { screens } from '../../core/session/screens'
import { serverNow } from '../../core/time/serverClock'
import { disposeNull } from '../../core/view/delays'
import { FightHeadBuffId, FightHeadBuffType, type FightTimerPush } from '../../shared/fight'
import { ChapterPanel, villager } from './chapterPanel'

const woman = 20018
const sword = 20003
const light = 20004
const talkEveryMs = 8000

/** Men enter this palace in women's clothes only. Inside, an old sword sides with the guests for a while. */
export class ChapterPanel12 extends ChapterPanel {
  private isDisguised = false
  /** Whether the sword helped at the last look, and who bears its mark. */
  private helped = false
  private speaking: Disposable | null = null

  override onReady(): void {
    super.onReady()
    this.on('getYHGIsDisguise', this.getIsDisguise, this)
  }

  getIsDisguise(): boolean {
    return this.isDisguised
  }

  /**
   * Zero outside the level too, so a timer that is set also means that the guest is inside.
   */
  private get timer(): number {
    return (this.isIn && this._data.timer) || 0
  }

  /** Until when the sword helps. */
  private get helpEnd(): number {
    // A timer of 1000 gives 1000 while the clock shows 900, and 0 once it shows 1000.
    return this.timer > serverNow() ? this.timer : 0
  }

  override getNPCShowList(withTask = true): Fighter[] {
    const people = super.getNPCShowList(withTask)
    const { helpEnd: fadeTime } = this
    if (!this.isIn) people.push(villager('disguise_npc', 20002))
    if (this.timer) people.push(villager('yhg_1202_20003', sword))
    if (fadeTime) people.push(villager('yhg_1202_20004', light, { fadeTime, sort: 1 }))
    return people
  }

  override meet(head: FightHeadBase): boolean {
    if (head.id !== 'disguise_npc') return false
    this.isDisguised = true
    this.my?.setUserInfo({ disguiseId: woman })
    screens.tellSuccess(tr('main@yhgTip2'))
    void this.actOn(head)
    return true
  }

  override onFightDataChange(push: FightTimerPush): void {
    super.onFightDataChange(push)
    if (this.isMine(push) && this.helpEnd) screens.tellSuccess(tr('main@yhgTip3'))
  }

  override look(): void {
    const { helpEnd, timer, helped } = this
    this.layOutAt(helpEnd)
    for (const head of [...this.playerList, this.my]) if (head) mark(head, helpEnd)
    // The timer is still set but its time is over. helped becomes false below, so this is told
    // once.
    if (helped && !helpEnd && timer) screens.tooltip(tr('main@yhgTip4'))
    // The talk is started again when help begins or ends, so the new words come at once and not up
    // to eight seconds later.
    if (!timer) this.speaking = disposeNull(this.speaking)
    else if (!this.speaking || helped !== !!helpEnd) {
      this.speaking?.dispose()
      this.speaking = setInterval(() => this.speak(), null, talkEveryMs)
      this.speak()
    }
    this.helped = !!helpEnd
  }

  private speak(): void {
    this.sayAs(sword, this.helpEnd ? 'main@yhgTalk1' : 'main@yhgTalk2', { time: 2500 })
  }

  override onExit(): void {
    // The interval is registered in no dispose list, so it has to be stopped here.
    this.speaking = disposeNull(this.speaking)
    super.onExit()
  }
}

/**
 * Touches the head only when the end differs from the duration it already shows, where a missing
 * buff counts as 0. With 5000 known and an end of 0 it passes null, with both at 0 it does
 * nothing.
 */
function mark(head: FightHeadBase, end: number): void {
  const { propertyDown_YHG: id } = FightHeadBuffId
  const known = head.getAllBuffs().find((buff) => buff.id === id)?.duration ?? 0
  if (known !== end) head.customBuff(id, FightHeadBuffType.property_up, end || null)
}
