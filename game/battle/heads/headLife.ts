import type { DisplayObject } from '../../../engine/display/displayObject'
import type { FightBuff } from '../../shared/fight'
import type { FashionRow } from '../../shared/growth/rows/fashion'
import type { Fighter } from '../fighter'
import { Held } from './held'
import type { Talking } from './talk'

/** Why a head takes no touches. */
export type Deafness = 'talk' | 'end' | 'mask' | 'hidden'

/** All that a head keeps of one fighter; the next fighter finds a new one. */
export class HeadLife {
  record: Fighter | null = null
  /** What runs: timers, countdowns, movies. */
  readonly held = new Held()
  /** Those that the scene has put on it, beside the server's. */
  buffs: FightBuff[] = []
  /** Has a place of his own above the crowd. */
  towers = false
  isEnemy = false
  hasHitPlayer = false
  isSelectable = true
  isPicking = false
  isPaused = false
  /** Bars of health, once somebody has asked. */
  bloodline: number | null = null
  /** The row of what is worn, for warnings. */
  clothes: FashionRow | null = null
  wasAskedAgain = false
  isOver = false
  /** Each keeps touches off the head while it lasts. */
  readonly deaf = new Set<Deafness>()
  talk: Talking | null = null
  /** Where parts belong that lie in the scene now. */
  readonly origins = new Map<DisplayObject, { x: number; y: number }>()
  /** Nothing before the first look at the record: only changes are played. */
  mask: 'masked' | 'shown' | null = null
  /** Full charges of power when they were drawn last: only those that come while it is seen flash. */
  charges = 4
  /** Parts of the power bar that flash or glow. */
  readonly shining = new Set<DisplayObject>()
  /** When an ultimate was called out last. */
  shoutTime = -Infinity
  private readonly drawn = new Map<string, unknown>()

  /** True when a part is to look another way than it was drawn last. */
  isNews(part: string, look: unknown): boolean {
    if (this.drawn.get(part) === look && this.drawn.has(part)) return false
    this.drawn.set(part, look)
    return true
  }
}
