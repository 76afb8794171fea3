/** A game server's area as the login centre lists it. */
export interface AreaRecord {
  sId: number
  name: string
  /** Host, or a key of the reply's host map. */
  h?: string
  /** Port, or the path of the socket on that host. */
  p?: string
  t: number
}

/** One of the account's roles. */
export interface OwnRole {
  sId: number
  uId: number
  uLv: number
  uName: string
  /** Last play, in server seconds. */
  t: number
}

export const ServerState = { normal: 1, hot: 2, new: 3, none: 9 } as const
