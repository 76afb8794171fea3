import { parsePrizes } from '../../game/shared/prizes'
import type { AwardRow } from '../../game/shared/tables'
import { playerHas } from '../world/player'

declare module '../world/player' {
  interface Player {
    /** Codes that have been exchanged. */
    codes: string[]
  }
}

playerHas(() => ({ codes: [] }))

/** The one that the login's announcements tell of. */
export const WELCOME_CODE = 'JIANGHU888'

/** Those that players find where they meet outside the game. */
export const communityCodes = { group: 'RUQUN2027', social: 'SHEQU2027' }

/** What publishers hand out, each once for every player. Capitals or not, players write them as they like. */
export const codes = new Map<string, AwardRow[]>([
  [
    WELCOME_CODE,
    [
      { propId: 101, num: 2000 },
      { propId: 102, num: 50 },
    ],
  ],
  [
    'XIAKE2027',
    [
      { propId: 172, num: 10 },
      { propId: 175, num: 10 },
    ],
  ],
  [communityCodes.group, parsePrizes('102~50|175~20')],
  [communityCodes.social, parsePrizes('102~50|172~10')],
])
