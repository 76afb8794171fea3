import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { setInterval } from '../../../framework/runtime/timers'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { type ChapterPanel, isStanding } from './chapterPanel'

interface Roles {
  /** Who holds out when a player asks him to, and what he says before and meanwhile. */
  npc: number
  ready: string
  busy: string
  /** The monster that he keeps from fighting, and what it says to that. */
  monster: number
  words: string
}

/** So long he stands it. */
const seconds = 15
const wordsEveryMs = 3000

/** One of the people keeps a monster busy for a while. The scene's timer tells since when. */
export class HoldOut {
  private speaking: Disposable[] = []
  /** What he says, and who he is: one like him comes after him. */
  private said = ''

  constructor(
    private readonly panel: ChapterPanel,
    private readonly roles: Roles,
  ) {}

  get isBusy(): boolean {
    return !!this.panel._data.timer
  }

  private get head(): FightHeadBase | undefined {
    return this.panel.head(this.roles.npc)
  }

  /** Where he is; true when he has just given up. */
  look(): boolean {
    const { head, panel, isBusy } = this
    const isOver = isBusy && !isStanding(head)
    if (isOver) panel._data.timer = 0
    if (!isStanding(head)) {
      this.stop()
      if (head) this.sendAway()
      return isOver
    }
    this.speak(head!)
    if (!isBusy) this.speaking = dispose(this.speaking)
    else if (!this.speaking.length) {
      this.speaking.push(setInterval(() => this.rave(), null, wordsEveryMs))
      this.rave()
    }
    return false
  }

  private sendAway(): void {
    const { panel, roles } = this
    panel._data.ms = panel._data.ms.filter((role) => role.cId !== roles.npc || isStanding(role))
    panel.resetTickCache()
    panel.onTick()
  }

  private speak(head: FightHeadBase): void {
    const { isBusy, panel, roles } = this
    const state = `${head.id} ${isBusy}`
    if (state === this.said) return
    this.said = state
    const fadeTime = isBusy ? panel._data.timer! + seconds : 0
    // His record is shown again with every layout.
    Object.assign(panel.record(roles.npc)!, { fadeTime })
    head.setUserInfo({ fadeTime })
    // Once he is busy the time he has left must be seen.
    if (isBusy) head.oneTalk(roles.busy, 'left', 3000)
    else head.longTalk(roles.ready)
  }

  private rave(): void {
    this.panel.head(this.roles.monster)?.oneTalk(this.roles.words, 'right', 2000)
  }

  stop(): void {
    this.said = ''
    this.speaking = dispose(this.speaking)
  }
}
