import { type Player, playerHas } from './player'
import type { World } from './world'

declare module './player' {
  interface Player {
    /** What tests want to see in place of what is reckoned, by path: "mail.state". */
    pretendedBadges: Record<string, number>
  }
}

playerHas(() => ({ pretendedBadges: {} }))

/** What waits for the player in a feature: yes or no, how many, or the second at which it will. */
type Badge = Record<string, unknown>
type Badges = Record<string, Badge>

const features: ((world: World, player: Player) => Badges)[] = []

/** Says what may wait in a feature; called once, beside its routes. Only the world's own data may be read. */
export function hasBadges(read: (world: World, player: Player) => Badges): void {
  features.push(read)
}

const nothing = (): Badges => ({
  food: { state: {} },
  guild: { manage: 0, box: 0 },
  gpHouse: { state: 0, times: 0 },
  rankActivity: {},
})

/** Every field from the start: later only changes travel. */
export function badgesOf(world: World, player: Player): Badges {
  const badges = nothing()
  const add = (feature: string, badge: Badge) => {
    badges[feature] = { ...badges[feature], ...badge }
  }
  for (const read of features)
    for (const [feature, badge] of Object.entries(read(world, player))) add(feature, badge)
  for (const [path, value] of Object.entries(player.pretendedBadges)) {
    const [feature = '', field = 'state'] = path.split('.')
    add(feature, { [field]: value })
  }
  return badges
}
