/*
 * Makes the boss speak when one beside him is lost or when he stands up again. Each look takes a
 * picture of who stands and compares it with the one before; initView clears that picture, so the
 * first look only records. Sweeping attacks leave the normal path and are played as a stunt.
 */
import { tr } from '../../../framework/data/locale'
import { setTimeout } from '../../../framework/runtime/timers'
import type { Fighter, PlayedLog } from '../../battle/fighter'
import { screens } from '../../core/session/screens'
import { FightHeadType } from '../../shared/fight'
import { isSweep, playStunt } from './bossStunt'
import { ChapterPanel, isStanding, monsterName } from './chapterPanel'

interface Look {
  /** Those beside the boss who still stand. */
  others: number[]
  isUp: boolean
}

/** The boss has a word for each loss and for his own return. */
export class ChapterPanel18 extends ChapterPanel {
  /** Nothing on arrival, so that nobody speaks of what was before. */
  private before: Look | null = null

  override initView(first = true): void {
    this.before = null
    super.initView(first)
  }

  override look(): void {
    const { before, boss, _data } = this
    const isOther = (role: Fighter) => role.type === FightHeadType.SpecialMonster && isStanding(role)
    const now: Look = { others: _data.ms.filter(isOther).map(({ cId = 0 }) => cId), isUp: isStanding(boss) }
    // Stored before the return below, so that the boss's fall is remembered and his rise can be
    // noticed.
    this.before = now
    if (!before || !boss || !now.isUp) return
    // Inside, mourn deals with the losses. Outside, he speaks only when the last of the others is
    // gone and he has no target. If he has just risen, his return comes first and losses are
    // passed over.
    const lost = before.others.filter((cId) => !now.others.includes(cId))
    if (!before.isUp) this.say(boss.cId!, this.isIn ? 'main@jqgTalk4' : 'main@jqgTalk3', { time: 3000 })
    else if (this.isIn) this.mourn(boss.cId!, before, now, lost)
    else if (lost.length && !now.others.length && !boss.target)
      this.later(() => {
        this.say(boss.cId!, 'main@jqgTalk2', { time: 2500 })
        screens.tellSuccess(tr('main@jqgtip2'))
      })
  }

  /**
   * From two to one he names the one who was lost, from one to none he has other words and
   * nextAoeTime is set to 0. Both lost between two looks gives "2 0", and no words.
   */
  private mourn(boss: number, before: Look, now: Look, [lost = 0]: number[]): void {
    const change = `${before.others.length} ${now.others.length}`
    if (change === '2 1') {
      const words = tr('main@jqgTalk5', { name: monsterName(lost) })
      this.later(() => this.say(boss, words, { time: 2500 }))
    } else if (change === '1 0') {
      this.later(() => this.say(boss, 'main@jqgTalk6', { time: 2500 }))
      this.headOf(FightHeadType.Boss)?.setUserInfo({ nextAoeTime: 0 })
    }
  }

  private later(act: () => void): void {
    // Registered with the map's dispose list, so words still waiting go when that list is
    // disposed.
    setTimeout(act, null, 300, this._mapDisposeArr)
  }

  override actAttackItem(log: PlayedLog, delay: number): void {
    if (!isSweep(this, log)) {
      super.actAttackItem(log, delay)
      return
    }
    if (this._isReady && isStanding(this.boss)) this.say(this.boss!.cId!, 'main@jqgTalk7', { time: 2500 })
    playStunt(this, log, delay, 'jueqinggu')
  }
}
