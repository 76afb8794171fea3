import { type Player, playerHas } from './player'

declare module './player' {
  interface Player {
    /** How many pieces of equipment the player has ever had. */
    pieces: number
  }
}

playerHas(() => ({ pieces: 0 }))

/** A number never comes back: told of its removal and return at once, a client would keep the former piece. */
export const nextPiece = (player: Player): number => ++player.pieces
