import type { OwnRole } from '../../shared/loginCentre'

/** What services ask of the session with the game server, which stands above them. */
export interface SessionPort {
  /** The address of a call at the login centre, or nothing while the centre is unknown. */
  getUrl(path: string): string | undefined
  /** Closes the main socket for good. */
  close(): void
  /** The main socket was lost, and the session sees to it that the player gets back in. */
  readonly isComingBack?: boolean
  readonly serverInfo?: {
    readonly ul: readonly OwnRole[]
    readonly selectArea: { sId: number; wsHost: string; wsPort: string }
  }
}

export const session = {
  current: null as SessionPort | null,
  /** Back to the login inside the page; with `forget` from its very beginning. */
  reload: async (_forget?: boolean): Promise<void> => {},
  /** Tells the player that the connection is gone, and offers a fresh page. */
  showDisconnect: (_hideLoading?: boolean): void => {},
}
