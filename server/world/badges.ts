import { type Player, playerHas } from './player'
import type { World } from './world'

declare module './player' {
  interface Player {
    /** What tests want to see in place of what is reckoned, by path: "mail.state". */
    pretendedBadges: Record<string, number>
  }
}

playerHas(() => ({ pretendedBadges: {} }))

/** Yes or no, how many, or the second at which it will. */
interface Waiting {
  state: number
}

/** What waits for the player in each feature. Clients read it by these names. */
interface Badges {
  bootyDraw: Waiting
  cardDraw: Waiting
  crossArenaLog: Waiting
  dailyFb: Waiting
  eatFood: Waiting
  equipDraw: Waiting
  escort: Waiting
  friend: Waiting
  friendChat: Waiting
  fund: Waiting
  guildDaily: Waiting
  heroLand: Waiting
  heroLandTask: Waiting
  leagueRename: Waiting
  mail: Waiting
  newArena: Waiting
  newArenaLog: Waiting
  npcMsg: Waiting
  quickHang: Waiting
  /** Invitations to tables, by kind. */
  food: { state: Record<number, number> }
  guild: { manage: number; box: number }
  gpHouse: Waiting & { times: number }
  /** Rewards that can be claimed, by competition. */
  rankActivity: Record<string, 1>
}

type SomeBadges = { [Feature in keyof Badges]?: Partial<Badges[Feature]> }

const features: ((world: World, player: Player) => SomeBadges)[] = []

/** Says what may wait in a feature; called once, beside its routes. Only the world's own data may be read. */
export function hasBadges(read: (world: World, player: Player) => SomeBadges): void {
  features.push(read)
}

const nothing = (): SomeBadges => ({
  food: { state: {} },
  guild: { manage: 0, box: 0 },
  gpHouse: { state: 0, times: 0 },
  rankActivity: {},
})

/** Every field from the start: later only changes travel. */
export function badgesOf(world: World, player: Player): Badges {
  const badges: Record<string, object> = nothing()
  const add = (feature: string, badge: object) => {
    badges[feature] = { ...badges[feature], ...badge }
  }
  for (const read of features)
    for (const [feature, badge] of Object.entries(read(world, player))) add(feature, badge)
  for (const [path, value] of Object.entries(player.pretendedBadges)) {
    const [feature = '', field = 'state'] = path.split('.')
    add(feature, { [field]: value })
  }
  return badges as unknown as Badges
}
