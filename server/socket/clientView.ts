import { type Blocks, clientBlocks } from '../world/blocks'
import { type Delta, difference } from '../world/delta'
import type { Player } from '../world/player'
import type { World } from '../world/world'

/**
 * What one player's client has been told, so that whatever changes, by its own request or another's, reaches
 * it as a delta. It outlives a broken connection: the client goes on with the data it has.
 */
export class ClientView {
  private told: Blocks | undefined
  /** What surely arrived; a broken connection may have swallowed the rest. */
  private confirmed: Blocks | undefined
  private stored = false
  private uncertain = false
  /** Blocks the client asked for since the start, by cache key. */
  private readonly followed = new Map<string, () => object>()
  /** Those whose answer is on its way. */
  private readonly answered = new Set<string>()

  constructor(
    private readonly world: World,
    private readonly player: Player,
  ) {}

  /** The whole state goes out. The client stores it only when its loading is done. */
  start(): void {
    this.followed.clear()
    this.told = this.confirmed = this.now()
    this.stored = false
  }

  /** The client asks for something of the game itself: the starting state is in its hands. */
  markStored(): void {
    this.stored = this.told !== undefined
  }

  /**
   * Answers a block that the client keeps under this key, and tells it every change from then on. A function puts the
   * block together from what several players share. Never for lists that pushes extend: their entries would stand twice.
   */
  follow<B extends object>(key: string, block: B | (() => B)): B {
    const read = typeof block === 'function' ? (block as () => B) : () => block
    this.followed.set(key, read)
    this.answered.add(key)
    return read()
  }

  /** What is new since the last call. */
  changes(): Record<string, Delta> | undefined {
    if (!this.stored) return undefined
    const live = this.live()
    // The answer itself says how these stand now.
    for (const key of this.answered) this.told = { ...this.told, [key]: structuredClone(live[key]!) }
    this.answered.clear()
    const delta = difference(this.told!, live, this.uncertain) as Record<string, Delta> | undefined
    if (delta) this.told = structuredClone(live)
    this.uncertain = false
    return delta
  }

  /** The client says which activity list it has; an outdated one is told of the new version again. */
  hasActivities(version: number): void {
    if (this.told) this.told = { ...this.told, 'Activity.getList': { v: version } }
  }

  /** A new connection: all that did not surely arrive on the former one is told again. */
  resume(): void {
    this.uncertain = this.told !== this.confirmed
    this.told = this.confirmed
  }

  /** Marks all told so far; calling the result says that it arrived. Nothing when all has arrived. */
  checkpoint(): (() => void) | undefined {
    const told = this.told
    if (told === this.confirmed) return undefined
    return () => {
      this.confirmed = told
    }
  }

  private now(): Blocks {
    return structuredClone(this.live())
  }

  private live(): Blocks {
    const blocks = clientBlocks(this.player, this.world.activities)
    for (const [key, read] of this.followed) blocks[key] = read() as Record<string, unknown>
    return blocks
  }
}
