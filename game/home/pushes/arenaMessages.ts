/*
 * Adds pushed arena records to a cached list; one class serves both arenas, each instance with its
 * own push type and cache block.
 */
import { cache } from '../../../framework/data/cache'
import type { MessageHandler } from '../../../framework/net/socket'

/** A quick victory joins the news, if the client has them. */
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
