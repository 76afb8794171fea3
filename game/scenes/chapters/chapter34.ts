/*
 * Lets the player read a book for a stroke and then counts down a rest, while a second fighter's
 * blow is announced in advance. The end of the rest comes back from the reading, is kept in the
 * player's own record and decides whether the rest bar and the book are shown. The speeches hang
 * on the end time of the sage's head and are planned anew when it changes.
 */
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { setTimeout } from '../../../framework/runtime/timers'
import type { Fighter } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { JSFightHead, TimeCountFightHead } from '../../battle/heads/timeCount'
import { serverNow } from '../../core/time/serverClock'
import { FightHeadType } from '../../shared/fight'
import { ChapterPanel, isStanding, villager } from './chapterPanel'
import { PickUp } from './pickUp'

const book = 349
const rest = 312
const sage = 373
/** Who is to be heard in any case. */
const loud = 1000
/** Seconds before the sage strikes, and what he says then. */
const warnings: [left: number, words: string][] = [
  [30, 'main@ftmTalk1'],
  [20, 'main@ftmTalk1'],
  [10, 'main@ftmTalk2'],
]

/** A torn book of swords lends a stroke to whoever reads it, and then lets him rest. An old master gathers for his own. */
export class ChapterPanel34 extends ChapterPanel {
  private readonly reading = new PickUp(this, 3)
  private speeches: Disposable[] = []
  /** The stroke that they are about. */
  private announced = 0

  override initView(first = true): void {
    this.reading.stop()
    super.initView(first)
  }

  override createFightHead(role: Fighter): FightHeadBase {
    if (role.cId === rest) return new TimeCountFightHead(5000)
    return role.cId === sage ? new JSFightHead(300_000) : super.createFightHead(role)
  }

  /** Until when the player has had enough. */
  private get restEnd(): number {
    const { timeSpot = 0 } = this._meInfo ?? {}
    // A rest that is over counts as zero, so the old value need not be cleared from the record.
    return timeSpot > serverNow() ? timeSpot : 0
  }

  override getNPCShowList(withTask = true): Fighter[] {
    const people = super.getNPCShowList(withTask)
    const { restEnd: timeSpot } = this
    // The bar shows only inside, during a rest and while the boss stands.
    if (this.isIn && timeSpot && isStanding(this.boss)) people.push(villager(-rest, rest, { timeSpot }))
    return people
  }

  override look(): void {
    const { restEnd, isIn } = this
    const open = isIn && this.headOf(FightHeadType.PickMonster)
    if (open) open.visible = isStanding(this.boss) && !restEnd
    this.layOutAt(isIn ? restEnd : 0)
    this.announce(isIn ? this.head(sage) : undefined)
  }

  override meet(head: FightHeadBase): boolean {
    if (head.cId !== book) return false
    this.reading.begin(head, ({ ts }: { ts: number }) => {
      // The time is stored before the tick, as the new layout reads the rest from this record.
      if (this._meInfo) this._meInfo.timeSpot = ts
      this.onTick()
    })
    return true
  }

  private announce(head: FightHeadBase | undefined): void {
    // A missing head, a fallen sage or an unset time all give 0, which cancels the speeches.
    const end = (isStanding(head) && head?.getUserInfo?.timeSpot) || 0
    // Looks come often; for the same end the speeches already planned must stay as they are.
    if (end === this.announced) return
    this.announced = end
    this.speeches = dispose(this.speeches)
    const say = (words: string) => this.sayAs(sage, words, {}, loud, true)
    for (const [left, words] of end ? warnings : []) {
      // With the end at 100 and the clock at 75, the warning for 30 is 5 seconds late and is
      // skipped, the one for 20 comes in 5 seconds and the one for 10 in 15. A result of exactly 0
      // is spoken at once.
      const seconds = end - serverNow() - left
      if (seconds > 0) this.speeches.push(setTimeout(() => say(words), null, seconds * 1000))
      else if (seconds === 0) say(words)
    }
  }

  override onExit(): void {
    // Passing no head brings the end to 0, which disposes of the pending speeches and forgets the
    // announced stroke.
    this.announce(undefined)
    super.onExit()
  }
}
