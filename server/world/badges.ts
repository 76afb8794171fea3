import { type Player, playerHas } from './player'

declare module './player' {
  interface Player {
    /** What tests want to see in place of what is reckoned, by path: "mail.state". */
    pretendedBadges: Record<string, number>
  }
}

playerHas(() => ({ pretendedBadges: {} }))

/** What waits for the player in a feature: yes or no, how many, or the second at which it will. */
type Badge = Record<string, unknown>

/** Features on which others act, and that are not built yet: nothing waits there. */
const quiet = [
  ...['mail', 'npcMsg', 'friend', 'friendChat', 'newArenaLog', 'crossArenaLog', 'dailyFb', 'guildDaily'],
  ...['bootyDraw', 'quickHang', 'escort', 'heroLand', 'heroLandTask', 'leagueRename', 'fund', 'eatFood'],
]

/** Every field from the start: later only changes travel. */
export function badgesOf(player: Player): Record<string, Badge> {
  const { i, arena, cardDraws, equipDraw } = player
  const now = i.nowTime
  const isFree = cardDraws.some(({ freeTimes, freeCd }) => freeTimes > 0 && freeCd <= now)
  const badges: Record<string, Badge> = {
    ...Object.fromEntries(quiet.map((name) => [name, { state: 0 }])),
    cardDraw: { state: Number(isFree) },
    // 0: now.
    equipDraw: { state: equipDraw.free <= now ? 0 : equipDraw.free },
    newArena: { state: arena.num > 0 ? 1 : arena.nextTime },
    food: { state: {} },
    guild: { manage: 0, box: 0 },
    gpHouse: { state: 0, times: 0 },
    rankActivity: {},
  }
  for (const [path, value] of Object.entries(player.pretendedBadges)) {
    const [feature = '', field = 'state'] = path.split('.')
    badges[feature] = { ...badges[feature], [field]: value }
  }
  return badges
}
