/**
 * What only one chapter does: a rule in this folder, and a line for its level below. What shows of it stands in
 * `game/scenes/chapters`, on `ChapterPanel`, whose `look` goes by who is there and how he is. `npm run shots
 * chapter-23` shows its moment.
 */

import type { SceneScript } from '../place'
import { cabinets } from './cabinets'
import { join } from './common'
import { alarm, luckyDoor } from './doors'
import { AWAY_FROM_MASTER, guarded, window } from './guards'
import { formation, garden, lossWeakens, lostLove, snow, youngSword } from './helpers'
import { decoys, sack } from './hiding'
import { holdOut } from './holdOut'
import { swordBook, weakener } from './picks'
import { prince } from './prince'
import { chains, rescue } from './prisoners'
import { dancer, moonSword, rageAtHalf, rageByTurns, spell, threeForms } from './rages'
import { stones, tricks } from './tricks'
import { cold, poison, waves } from './weather'

/** A blow at everybody, which fills the screen. */
const sweep: SceneScript = { sweep: 20 }

/** What is special about single levels, by their numbers. */
export const mapScripts: Record<number, SceneScript> = {
  201: alarm,
  302: stones,
  401: alarm,
  501: alarm,
  602: lossWeakens({ def: -0.15 }, 60),
  701: garden,
  802: weakener(),
  901: alarm,
  1002: dancer,
  1102: cabinets,
  1201: tricks,
  1202: moonSword,
  1302: formation,
  1401: alarm,
  1402: youngSword,
  1502: lostLove,
  1601: luckyDoor,
  1602: rageAtHalf,
  1702: prince,
  1801: lossWeakens({ atk: -0.15, def: -0.15 }),
  1802: join(lossWeakens({ atk: -0.15, def: -0.15 }), sweep),
  1901: decoys,
  2002: holdOut(20008, 212),
  2102: join(threeForms, sweep),
  2202: chains,
  2301: luckyDoor,
  2302: join(guarded(230, 233), window, sweep),
  2401: spell,
  2502: weakener(1),
  2601: waves,
  2602: sweep,
  2701: alarm,
  2702: rescue,
  2801: luckyDoor,
  2901: lossWeakens({ atk: -0.3 }),
  3001: holdOut(20012, 309),
  3002: rageByTurns,
  3102: poison,
  3201: join(decoys, sack),
  3302: snow,
  3402: swordBook,
  3501: cold,
  3502: sweep,
  3702: join(guarded(367, 372, AWAY_FROM_MASTER), sweep),
  3902: rageByTurns,
  4002: decoys,
  4101: alarm,
  4202: join(weakener(), sweep),
  4302: guarded(428, 433, AWAY_FROM_MASTER),
}
