import type { Fighter } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { FightHeadType } from '../../shared/fight'
import { ChapterPanel } from './chapterPanel'

/** The maids have places of their own beside the lady, but are no bosses. */
export class ChapterPanel36 extends ChapterPanel {
  override addBoss(role: Fighter): FightHeadBase | undefined {
    return this.isIn && role.type !== FightHeadType.Boss ? this.addPlayer(role, false) : super.addBoss(role)
  }
}
