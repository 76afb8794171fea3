import { isInFriendList } from '../../../core/player/players'
import { isGuildMember } from '../../../models/guild/jinLanModel'
import type { Banquet } from '../../../shared/food'
import { FoodRecord } from './foodRecord'

/** A table at which somebody else waits. */
export class BanquetInvite extends FoodRecord<Banquet> {
  static readonly s_pool: BanquetInvite[] = []

  get hp(): number {
    return this.data.hp
  }

  /** Friends come first, then those of one's own guild. */
  get sort(): 1 | 2 | 3 {
    const { tUid } = this.data
    if (isInFriendList(tUid)) return 1
    return isGuildMember(tUid) ? 2 : 3
  }
}
