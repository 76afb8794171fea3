import { worldChat } from '../features/chat'
import { guildHome } from '../features/guilds'
import { idleRewards } from '../features/idle'
import { enterReply } from '../world/blocks'
import type { Routes } from './route'

/** In bytes; those of a player who has seen everything take a thirtieth. */
const MOST_SETTINGS = 20_000

/** What keeps a player in the game. Nothing is paid or won by it. */
export const sessionRoutes = {
  /** The player's whole starting state. */
  'u.b': ({ world, player, clock, view }) => {
    // The client begins with it switched off.
    player.i.pvpSets.auto = 0
    const newest = worldChat(world, player.i.sId, clock.seconds).at(-1)
    if (newest) player.i.firstChat = { ...newest }
    view.start()
    const guildInfo = player.i.guildId && view.follow('guild_member.home', () => guildHome(world, player))
    return { ...enterReply(player), ...(guildInfo && { guildInfo }) }
  },

  /**
   * After a broken connection. What may not have arrived on it comes with the reply, as all changes do. `anew`: what the
   * client has asked for besides its starting state was told by a server that has ended.
   */
  'u.y': ({ view }) => {
    view.markReturned()
    return view.hasStarted ? undefined : { anew: 1 }
  },

  /**
   * The regular sync. Days turn and points grow before any route runs; their changes travel with the reply. `settle`: who
   * trains in the sect hears what it has brought.
   */
  'u.c': ({ player, view, params }) => {
    const version = params.int('v', 0)
    if (version) view.hasActivities(version)
    return params.int('settle', 0) && player.i.hangId ? { settle: idleRewards(player) } : undefined
  },

  /** The client's own settings, handed back to it at the next start. */
  'g.info': ({ player, params }) => {
    player.i.gameData = params.keepsake('gameData', MOST_SETTINGS)
    return undefined
  },
} satisfies Routes
