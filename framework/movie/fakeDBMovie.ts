import { setTimeout } from '../runtime/timers'
import { MoviePlayer } from './moviePlayer'

const length = 1000

/** Shows nothing and ends after a second, so that whoever waits for a movie that cannot be played goes on. */
export class FakeDBMovie extends MoviePlayer {
  play(_animation: string, _times = 0): void {
    pretendPlaying(
      this,
      () => this.reportLoop(),
      () => this.complete(),
    )
  }

  gotoAndStop(): void {}
  gotoAndPlay(): void {}
}

/** A disposed player still reports its end; one that has a new owner does not. */
export function pretendPlaying(player: MoviePlayer, ...reports: (() => void)[]): void {
  const { useNumber } = player
  for (const report of reports) setTimeout(() => useNumber === player.useNumber && report(), null, length)
}
