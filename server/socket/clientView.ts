import { activityDelta } from '../world/activities'
import { startBlocks } from '../world/blocks'
import { type Delta, difference, type Fields, settling } from '../world/delta'
import type { Player } from '../world/player'
import { settle } from '../world/settle'
import { type Reader, readFor, whenWritten } from '../world/tracked'
import type { World } from '../world/world'

/** Of the types of answers: under which key the client keeps them. */
declare const kept: unique symbol
export interface Kept<Key> {
  readonly [kept]?: Key
}

/** One block of data as a client has it. */
interface HeldBlock extends Reader {
  key: string
  read(): Fields
  /**
   * How the client may have it: as it was when the latest message arrived for sure, or as any later one told it. Nothing
   * is known of a client from before a restart of the server.
   */
  states: { message: number; block: Fields }[]
  /** The connection broke, and nobody knows which of the states it is. */
  isDoubtful: boolean
  /** The answer under way says how it stands. */
  isAnswered: boolean
}

/** In place of a message's number: its connection broke before it was known to have arrived. */
const LOST = Number.POSITIVE_INFINITY

/**
 * What one player's client has been told, so that whatever changes, by its own request or another's, reaches
 * it as a delta. It outlives a broken connection: the client goes on with the data it has.
 */
export class ClientView {
  private readonly blocks = new Map<string, HeldBlock>()
  /** Those that may have something to tell. */
  private readonly changed = new Set<HeldBlock>()
  /**
   * `loading`: the starting state went out, but the client stores it only when everything is there. `returned`: a client
   * from before a restart of the server says that it is back, and most likely has all its data.
   */
  private stage: 'unknown' | 'loading' | 'returned' | 'playing' = 'unknown'
  /** Since the server began, the client has asked for its starting state. */
  hasStarted = false
  private readonly settle: () => void
  private sent = 0
  private arrived = 0

  constructor(
    private readonly world: World,
    private readonly player: Player,
    /** Called when there may be something to tell. */
    private readonly onChange: () => void,
  ) {
    this.settle = whenWritten(() => settle(player))
    for (const [key, read] of startBlocks(player, world)) this.hold(key, read)
  }

  /** The whole state goes out, and the client forgets everything else it had. */
  start(): void {
    const blocks = startBlocks(this.player, this.world)
    const keys = new Set(blocks.map(([key]) => key))
    for (const key of this.blocks.keys()) if (!keys.has(key)) this.blocks.delete(key)
    this.changed.clear()
    for (const [key, read] of blocks) this.answer(key, read)
    this.stage = 'loading'
    this.hasStarted = true
  }

  /**
   * Answers a block that the client keeps under this key, and tells it every change from then on. A function puts the
   * block together from what several players share; it reads only the world's own data, and runs again when that is
   * written. Never for lists that pushes extend: their entries would stand twice.
   */
  follow<const Key extends string, B extends object>(key: Key, block: B | (() => B)): B & Kept<Key> {
    const read = typeof block === 'function' ? (block as () => B) : () => block
    this.answer(key, read as () => Fields)
    return read()
  }

  /** Changes of the block are told, in answers too: they count even for a client that has given up waiting. */
  isFollowed(key: string): boolean {
    return this.blocks.has(key)
  }

  /** The client is back on a new connection, and what the former one was to bring may not have arrived. */
  resume(): void {
    for (const block of this.blocks.values()) {
      this.forgetPassed(block)
      const [, ...uncertain] = block.states
      for (const state of uncertain) state.message = LOST
      if (uncertain.length) this.doubt(block)
    }
  }

  /** The client had stored its starting state before the connection broke, or would have asked for it. */
  markReturned(): void {
    if (this.stage === 'unknown') this.stage = 'returned'
  }

  /** The client asks for something of the game itself: now the starting state is surely in its hands. */
  markPlaying(): void {
    if (this.stage === 'returned') {
      for (const block of this.blocks.values()) {
        block.states = []
        this.doubt(block)
      }
    }
    this.stage = 'playing'
  }

  /** The client says which activity list it has; an outdated one is told of the new version again. */
  hasActivities(version: number): void {
    const block = this.blocks.get('Activity.getList')!
    if (block.states.at(-1)?.block.v === version) return
    block.states = [{ message: this.sent, block: { v: version, parts: {} } }]
    this.changed.add(block)
  }

  /** What is new since the last call. */
  changes(): Record<string, Delta> | undefined {
    guard(this.settle)
    const news: Record<string, Delta> = {}
    const message = this.sent + 1
    const isListening = this.stage === 'returned' || this.stage === 'playing'
    for (const block of [...this.changed]) {
      if (!block.isAnswered && !isListening) continue
      this.changed.delete(block)
      guard(() => {
        const delta = this.tell(block, message)
        if (delta) news[block.key] = delta
      })
    }
    return Object.keys(news).length ? news : undefined
  }

  private tell(block: HeldBlock, message: number): Delta | undefined {
    const now = readFor(block, block.read)
    const delta = block.isAnswered ? undefined : this.changeOf(block, now)
    if (delta || block.isAnswered) {
      block.states.push({ message, block: now })
      this.sent = message
    }
    block.isDoubtful = block.isAnswered = false
    return delta
  }

  /** The number of the latest message, while it is not known to have arrived. */
  get awaited(): number | undefined {
    return this.sent > this.arrived ? this.sent : undefined
  }

  markArrived(message: number): void {
    this.arrived = Math.max(this.arrived, message)
  }

  private changeOf(block: HeldBlock, now: Fields): Delta | undefined {
    this.forgetPassed(block)
    const states = block.states.map((state) => state.block)
    if (block.key === 'Activity.getList') return activityDelta(states, now, block.isDoubtful)
    if (states.length && !block.isDoubtful) return difference(states.at(-1)!, now)
    if (block.key !== 'User.getInfo') return settling(states, now)
    // The player's record stays the object it is: half the client listens to its fields.
    const i = settling(
      states.map((state) => state.i as Fields),
      now.i as Fields,
    )
    return i && { i }
  }

  private forgetPassed(block: HeldBlock): void {
    const { states } = block
    const latest = states.findLastIndex(({ message }) => message <= this.arrived)
    if (latest > 0) states.splice(0, latest)
  }

  private answer(key: string, read: () => Fields): void {
    this.hold(key, read).isAnswered = true
  }

  private hold(key: string, read: () => Fields): HeldBlock {
    const block = this.blocks.get(key) ?? this.newBlock(key, read)
    block.read = read
    this.changed.add(block)
    return block
  }

  private newBlock(key: string, read: () => Fields): HeldBlock {
    const written = () => {
      // The client may have forgotten it since.
      if (this.blocks.get(key) !== block) return
      this.changed.add(block)
      this.onChange()
    }
    const block: HeldBlock = { key, read, written, states: [], isDoubtful: false, isAnswered: false }
    this.blocks.set(key, block)
    return block
  }

  private doubt(block: HeldBlock): void {
    block.isDoubtful = true
    this.changed.add(block)
  }
}

/** One block that cannot be read costs the player nothing else, and nobody else anything. */
function guard(step: () => void): void {
  try {
    step()
  } catch (error) {
    console.error(error)
  }
}
