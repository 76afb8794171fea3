import type { Fighter, HeadPlace } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { setDeaf } from '../../battle/heads/taps'
import { type FighterId, FightHeadStatus } from '../../shared/fight'
import { type ChapterPanel, isStanding } from './chapterPanel'

const healing = 'fight_heal_1'
/** As large on the screen as they are painted. */
const scale = 0.8 / 0.65
/** Behind his guard, at the edge of the scene. */
const aside: HeadPlace = { x: -300, y: 0, scale: 1 }

/** Somebody steps back and heals himself for as long as his guard stands before him. */
export class GuardedHealer {
  constructor(
    private readonly panel: ChapterPanel,
    private readonly healer: number,
    private readonly guard: number,
    private readonly tell?: () => void,
  ) {}

  get isGuarded(): boolean {
    const guard = this.panel.record(this.guard)
    return !!guard && isOut(guard)
  }

  get guardHead(): FightHeadBase | undefined {
    return this.panel.head(this.guard)
  }

  /** After each layout. */
  look(): void {
    const { panel, isGuarded, guardHead: guard } = this
    if (guard) {
      guard.visible = isGuarded && isStanding(guard)
      // He stands where the healer steps forward, and would take the taps that are meant for him.
      setDeaf(guard, 'hidden', !guard.visible)
    }
    const healer = panel.head(this.healer)
    if (!healer) return
    if (!isGuarded) {
      healer.removeMovie(healing)
      return
    }
    if (guard && isStanding(guard) && panel._myTarget === healer.id) panel.setMyTarget(guard.id)
    if (healer.addMovie(healing, 0, 155, false)) this.tell?.()
  }

  canSelect(id: FighterId): boolean {
    return !this.isGuarded || this.panel.record(this.healer)?.id !== id
  }

  placeOf(role: Fighter, usual: HeadPlace): HeadPlace {
    if (role.cId === this.healer && this.isGuarded) return aside
    const isHidden = role.cId === this.guard && !isOut(role)
    return { ...usual, scale: isHidden ? 0 : scale }
  }
}

const isOut = ({ status }: Fighter) => (status ?? 0) !== FightHeadStatus.yinShen
