/** Whom the lists of the screen show: their words and pictures are named so. */
export type FriendTab = 'friend' | 'enemy' | 'killer' | 'blacklist'

/** Lists that are asked for once while the screen is open. Killers are asked for each time. */
export const lists = {
  friend: { route: 'f.a', key: 'Friend.getList' },
  enemy: { route: 'uem.c', key: 'Enemy.getList' },
  killer: { route: 'by.c', key: 'Police.getList' },
  blacklist: { route: 'f.c', key: 'Friend.getBlackList' },
} as const satisfies Record<FriendTab, { route: string; key: string }>

/** The tab whose list stands on the screen. */
export const FriendTabState: { curSelTab: FriendTab } = { curSelTab: 'friend' }
