import { cache } from '../../../framework/data/cache'
import { isBlacklisted } from '../../core/player/relations'
import { getUserField } from '../../core/player/userField'
import { isInExcludedHour } from '../../core/time/excludedHour'
import { type ChatRecord, isSystemMessage } from './chatRecord'

/** Changes with every change of the list of blocked players. */
const blacklistVersion = () => Math.trunc(cache.get('Friend.getBlackList', 'v', 0))

/**
 * What has been said in a channel lies in the cache; what of it the player wants to read is picked out once, and anew only
 * when others are blocked or the history was loaded again. What arrives before the history was loaded is shown until then.
 */
export class ChatHistory {
  /** By the places that `sort` names. */
  private lists: ChatRecord[][]
  private version: number | undefined
  private source: ChatRecord[] | undefined

  constructor(
    readonly key: string,
    /** In which list a record is shown, if in any. */
    private readonly sort: (record: ChatRecord) => number | undefined = ({ uId }) =>
      isBlacklisted(uId) ? undefined : 0,
  ) {
    this.lists = [[], []]
  }

  list(at = 0): ChatRecord[] {
    const version = blacklistVersion()
    const { kept } = this
    if (kept && (this.version !== version || this.source !== kept)) {
      this.lists = [[], []]
      for (const record of kept) if (!isInExcludedHour(record.time)) this.show(record)
      this.version = version
      this.source = kept
    }
    return this.lists[at]!
  }

  add(record: ChatRecord): void {
    // Lists that are out of date take it in from the cache.
    this.list()
    this.kept?.push(record)
    this.show(record)
  }

  /** Nothing of this player is to be read any more. */
  withdraw(uId: number): void {
    withoutWordsOf(uId, this.kept)
    this.lists = this.lists.map((list) => list.filter((record) => record.uId !== uId))
    this.version = undefined
  }

  clear(): void {
    this.lists = [[], []]
    this.version = this.source = undefined
  }

  /** It is asked for again at its next use; until then what is known stays to be read. */
  reload(): void {
    cache.reset(this.key)
  }

  private show(record: ChatRecord): void {
    const at = this.sort(record)
    if (at !== undefined) this.lists[at]!.push(record)
  }

  private get kept(): ChatRecord[] | undefined {
    const block = cache.get<{ l?: ChatRecord[] } | undefined>(this.key)
    if (block) block.l ??= []
    return block?.l
  }
}

export function withoutWordsOf(uId: number, history: ChatRecord[] = []): void {
  for (let i = history.length - 1; i >= 0; i--) if (history[i]!.uId === uId) history.splice(i, 1)
}

/** That the player himself came or went is no news to him. */
const ownNews = [21, 22]

/** Guilds keep what members say apart from what is told about them. */
export function sortGuildRecord(record: ChatRecord): 0 | 1 | undefined {
  const { mtype, m_type, uId } = record
  if (!isSystemMessage(record)) return isBlacklisted(uId) ? undefined : 0
  return ownNews.includes(Number(mtype ?? m_type)) && uId === getUserField('uId') ? undefined : 1
}
