import type { Game } from '../routes/route'
import type { Player } from './player'

type Hear = (game: Game, player: Player, isHere: boolean) => void

const listeners: Hear[] = []

/** Features hear here who comes into the game and who leaves it; called once, where the feature's file is loaded. */
export function hearOfPlayers(hear: Hear): void {
  listeners.push(hear)
}

export function tellOfPlayer(...news: Parameters<Hear>): void {
  for (const hear of listeners) {
    try {
      hear(...news)
    } catch (error) {
      // Nobody is kept out of the game, or in it, by one feature's failure.
      console.error(error)
    }
  }
}
