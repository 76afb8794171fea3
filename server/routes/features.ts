import type { Player } from '../world/player'
import type { Routes } from './route'

/** Features that raise a badge by one number. */
const badges = [
  ...['mail', 'npcMsg', 'friend', 'friendChat', 'cardDraw', 'newArena', 'newArenaLog', 'crossArenaLog'],
  ...['dailyFb', 'guildDaily', 'bootyDraw', 'quickHang', 'escort', 'heroLand', 'heroLandTask'],
  ...['leagueRename', 'fund', 'eatFood'],
]

/** Every field from the start: later only changes travel. */
const badgesOf = ({ equipDraw }: Player) => ({
  ...Object.fromEntries(badges.map((name) => [name, { state: 0 }])),
  // Since when the next draw costs nothing.
  equipDraw: { state: equipDraw.free },
  food: { state: {} },
  guild: { manage: 0, box: 0 },
  gpHouse: { state: 0, times: 0 },
  rankActivity: {},
})

/** What screens ask for when they open; the actions on them come with the features. */
export const featureRoutes: Routes = {
  'nar.a': ({ player, view }) => view.follow('NewArena.getInfo', player.arena),
  'e.i': ({ player, view }) => view.follow('Equip.getDrawInfo', player.equipDraw),
  'cdn.d': ({ player, view }) => view.follow('Card.getDrawInfo', () => ({ l: player.cardDraws })),
  'dy.a': ({ player, view }) =>
    view.follow('Tower.getInfo', () => ({ i: player.tower, ext: player.i.nextDayTime })),
  /** Purchases made so far, of one kind of offer. */
  'pay.a': ({ params }) => {
    params.int('type')
    return { l: [] }
  },
  /** What waits for the player in features that others act on: so far none of them is there. */
  'u.q': ({ player, view }) => view.follow('RedDot.getInfo', () => badgesOf(player)),
  'u.i': ({ world }) => ({ l: world.gameNotices }),
}
