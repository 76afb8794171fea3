import { cache } from '../../../framework/data/cache'
import type { MessageHandler } from '../../../framework/net/socket'

/** A fight of the player's that took place without him joins the list, if the client has it. */
class ArenaRecords implements MessageHandler {
  constructor(
    readonly msgType: string,
    private readonly block: string,
  ) {}

  execute(record: object | undefined): void {
    if (record) cache.update({ [this.block]: { l: { '@a': [record] } } })
  }
}

export const ArenaMessage = new ArenaRecords('push.arena', 'ArenaArea.getList')
export const CrossArenaMessage = new ArenaRecords('push.crossArena', 'CrossArenaArea.getList')
