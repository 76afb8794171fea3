/** What the server keeps of a guild and its members see of it. */
export interface GuildFacts {
  name: string
  /** For members only, and for everybody. */
  notice: string
  declaration: string
  contactInfo: string
  /** The flag, 1 to 6. */
  icon: number
  lv: number
  exp: number
  /** 1 for everybody, 2 for nobody, 3 by approval. */
  open: 1 | 2 | 3
  limitLv: number
  wealth: number
  hlToken: number
  /** Levels of its formations. */
  tactics: Record<string, number>
}

/** What members do that all others hear of, by the numbers of their news. */
export const MemberNews = { joined: 11, bossOpened: 43 } as const

/** What has changed about the guild's formation. */
export const FormationNews = { which: 1, level: 2 } as const
