/*
 * Gives the boss words when she stands up after a fall and when a push finds her in her second or
 * third form. Both handlers let the base apply the push first and return its answer unchanged.
 * Sweeps are played as a stunt.
 */
import type { PlayedLog } from '../../battle/fighter'
import type { FightChangePush, FightSeveralPush } from '../../shared/fight'
import { isSweep, playStunt } from './bossStunt'
import { ChapterPanel, isStanding } from './chapterPanel'

/** What she says in each of her later forms. */
const forms: Record<number, string> = { 2: 'main@ljgTalk3', 3: 'main@ljgTalk4' }

/** An old lady who expects to be greeted, and fights in three forms. */
export class ChapterPanel21 extends ChapterPanel {
  override onMonsterPropertyChange(change: FightChangePush): boolean {
    // Read before the base handles the change, since afterwards the fall could no longer be seen.
    // A missing boss does not count as dead.
    const wasDead = !!this.boss && !isStanding(this.boss)
    const isShown = super.onMonsterPropertyChange(change)
    if (wasDead && this.isIn && isStanding(this.boss))
      this.say(this.boss!.cId!, 'main@ljgTalk2', { time: 10_000 })
    return isShown
  }

  override onMonsterPropertyChange2(push: FightSeveralPush): boolean {
    const isShown = super.onMonsterPropertyChange2(push)
    // A missing boss gives form 0, which has no words, so she is surely there when words are
    // found.
    const words = forms[this.boss?.firstAtk ?? 0]
    if (words && this.isMine(push)) this.say(this.boss!.cId!, words, { time: 2500 })
    return isShown
  }

  override actAttackItem(log: PlayedLog, delay: number): void {
    if (isSweep(this, log)) playStunt(this, log, delay, 'lingjiugong')
    else super.actAttackItem(log, delay)
  }
}
