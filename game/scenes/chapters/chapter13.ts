/*
 * Counts the members of a formation that still stand, and gives the boss a movie and a buff to
 * match. look finds the number and compares it with the last one; form does the drawing, at once
 * or a second after the members have spoken. The movies are kept by number and only hidden between
 * uses, until onExit disposes of them.
 */
import { tr } from '../../../framework/data/locale'
import { Movie } from '../../../framework/movie/movie'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import type { Disposable } from '../../../framework/runtime/disposable'
import { setTimeout } from '../../../framework/runtime/timers'
import type { Fighter, HeadPlace } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { inRow } from '../../battle/roster/slots'
import { screens } from '../../core/session/screens'
import { disposeNull } from '../../core/view/delays'
import { FightHeadBuffId, FightHeadBuffType, FightHeadType } from '../../shared/fight'
import { ChapterPanel, isStanding } from './chapterPanel'

/** By how many stand in it. */
const formations: Record<number, { movie: string; buff: number }> = {
  3: { movie: 'jinlan_way_id_2_ske_json', buff: FightHeadBuffId.propertyUp_YWG1 },
  2: { movie: 'jinlan_way_id_1_ske_json', buff: FightHeadBuffId.propertyUp_YWG2 },
}
/** What is said when it changes from one number to another. */
const words: Record<string, string> = {
  '0 3': 'main@ywgTip1',
  '3 2': 'main@ywgTip2',
  '2 1': 'main@ywgTip3',
}
const changeMs = 1000
/** The inner level is laid out lower, with two rows. */
const lower = 200
const secondRow = 60

/** A boss and two swords stand in a formation, which is as strong as they are many. */
export class ChapterPanel13 extends ChapterPanel {
  private count = -1
  private readonly movies = new Map<number, MoviePlayer>()
  private forming: Disposable | null = null

  override get maxCount(): number {
    return this.isIn ? 10 : 15
  }

  override getNPCPos(slot: number, role?: Fighter): HeadPlace {
    const place = super.getNPCPos(slot, role)
    // The place is copied, so the object that the base returned stays as it was.
    return this.isIn ? { ...place, y: place.y + lower } : place
  }

  override getPos(slot: number, role: Fighter | null = null): HeadPlace {
    const place = super.getPos(slot, role)
    // Slots below inRow move down by 200, the later ones by 260.
    return this.isIn ? { ...place, y: place.y + lower + (slot < inRow ? 0 : secondRow) } : place
  }

  override initView(first = true): void {
    // No real number equals -1, so the next look inside takes its number as new. There are no
    // words for a change such as "-1 3", so the formation appears without talk or delay.
    this.count = -1
    this.forming = disposeNull(this.forming)
    // look does nothing outside, so a formation left from inside is cleared here.
    if (!this.isIn) this.form(0)
    super.initView(first)
  }

  /** The swords are no bosses. */
  override addBoss(role: Fighter): FightHeadBase | undefined {
    if (!this.isIn || role.type === FightHeadType.Boss) return super.addBoss(role)
    return this.addPlayer(role, false)
  }

  override look(): void {
    if (!this.isIn) return
    const { Boss, ZhenfaMonster } = FightHeadType
    const members = this.monsterList.filter(
      (head) => (head.userType === Boss || head.userType === ZhenfaMonster) && isStanding(head),
    )
    const { count: before } = this
    const now = members.length
    // Without this the buffs would be set again and a waiting formation dropped at each look.
    if (now === before) return
    this.count = now
    // A formation still waiting belongs to an older number, and would replace the newer one if it
    // were left to run.
    this.forming = disposeNull(this.forming)
    // From 3 to 2 the key is "3 2" and gives ywgTip2. A drop from 3 to 1 has no entry, so it
    // passes in silence.
    const text = words[`${before} ${now}`]
    if (text) {
      for (const head of members) head.oneTalk(text, 'right', 1500)
      screens.tooltip(tr(text))
    }
    // "2 1" has words but no formation for 1, so the old one goes at once while the words are
    // still shown.
    if (text && formations[now]) this.forming = setTimeout(() => this.form(now), null, changeMs)
    else this.form(now)
  }

  /** Shows the formation of so many, or none. */
  private form(count: number): void {
    for (const movie of this.movies.values()) movie.visible = false
    const boss = this.headOf(FightHeadType.Boss)
    // Takes every buff from the boss, not only that of a formation, so the buff of the former
    // number cannot stay beside the new one.
    boss?.removeAllBuffs()
    const formation = formations[count]
    if (!formation) return
    let movie = this.movies.get(count)
    if (!movie) {
      movie = Movie.create(formation.movie)
      Object.assign(movie, { x: 375, y: 270 })
      movie.touchEnabled = movie.touchChildren = false
      this.storyNode?.addChild(movie)
      movie.play('1', 0)
      this.movies.set(count, movie)
    }
    movie.visible = true
    boss?.customBuff(formation.buff, FightHeadBuffType.property_up, -1)
  }

  override onExit(): void {
    this.forming = disposeNull(this.forming)
    for (const movie of this.movies.values()) movie.dispose()
    // A disposed movie left in the map would be found by form and shown again.
    this.movies.clear()
    super.onExit()
  }
}
