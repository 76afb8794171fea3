import type { UserRecord } from '../../game/shared/userRecord'
import { ServerClock } from '../clock'
import { grow } from '../features/grow'
import type { Player } from '../world/player'
import { settle } from '../world/settle'
import { copyOf } from '../world/tracked'
import { World } from '../world/world'
import { Fights } from './fights'

export interface Told {
  to: number
  type: string
  data: any
}

/** Fights without connections: a clock that only the test moves, chance that is the same each time, and what players were told. */
export class TestFights {
  readonly clock = new ServerClock()
  readonly world: World
  readonly fights: Fights
  /** In order, with "changes" where everybody's own data followed. */
  told: Told[] = []

  constructor(private seed = 1) {
    this.clock.set({ now: 1_000_000_000, speed: 0 })
    this.world = new World(this.clock)
    this.world.residents = 0
    const out = {
      push: (to: number, type: string, data: object) => this.push(to, type, data),
      changes: () => this.push(0, 'changes', {}),
    }
    this.fights = new Fights(this.world, this.clock, out, () => this.random())
  }

  push(to: number, type: string, data: object): void {
    this.told.push({ to, type, data: copyOf(data) })
  }

  random(): number {
    this.seed = (this.seed * 16807) % 2147483647
    return this.seed / 2147483647
  }

  /** Somebody who has what is usual at this level. */
  player(lv = 1, more: Partial<UserRecord> = {}): Player {
    const player = this.world.addPlayer('somebody', 1)
    grow(player, lv)
    settle(player)
    Object.assign(player.i, more)
    return player
  }

  pass(seconds: number): void {
    for (let ms = 0; ms < seconds * 1000; ms += 250) {
      this.clock.advance(250)
      this.fights.step()
    }
  }

  /** Lets time pass until the test has what it waits for. */
  until(done: () => unknown, seconds = 300): void {
    for (let left = seconds * 4; !done(); left--) {
      if (!left) throw new Error(`not within ${seconds} s: ${done}`)
      this.pass(0.25)
    }
  }

  heard(player: Player, type: string): any[] {
    return this.told.filter((each) => each.to === player.i.uId && each.type === type).map(({ data }) => data)
  }
}
