import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { isReply, socketRequest } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { isInExcludedHour } from '../../../core/time/excludedHour'
import { timeStamp } from '../../../core/time/timeTexts'
import { escapeMarkup } from '../../../core/view/richText'
import { type ArenaEntry, type ArenaNews, DuelKind } from '../../../shared/arena'
import { getArenaAreaCache, getArenaMode } from '../state'

const routeOf = () => (getArenaMode() === 'cross' ? 'ac.cab' : 'nar.c')
export const newsKey = () => (getArenaMode() === 'cross' ? 'CrossArenaArea.getList' : 'ArenaArea.getList')
const ownKey = () => (getArenaMode() === 'cross' ? 'NewArenaPerson.getList' : 'ArenaPerson.getList')

const allowed = <T extends { time: number }>(entries: readonly T[]): T[] =>
  entries.filter(({ time }) => !isInExcludedHour(time))

/** What everybody talks about, the oldest first; nothing when the server does not tell. Pushes add to it later. */
export async function getArenaAreaLogs(): Promise<ArenaNews[] | undefined> {
  const known = getArenaAreaCache()
  if (known) return known.l
  const key = newsKey()
  const reply = await socketRequest(routeOf(), { sv: 1 })
  if (!isReply(reply)) return undefined
  const l = allowed(reply.l as ArenaNews[])
  cache.set(key, { ...reply, l })
  return l
}

/** The player's own duels. Those that he has are not sent again. */
export async function getArenaPersonLogs(): Promise<ArenaEntry[] | undefined> {
  const key = ownKey()
  const known = cache.get<ArenaEntry[]>(key, 'l', [])
  const last = known.at(-1)
  const reply = await socketRequest(routeOf(), {
    sv: 0,
    ...(last && { time: last.time }),
  })
  if (!isReply(reply)) return undefined
  const l = allowed([...known, ...(reply.l as ArenaEntry[])])
  cache.set(key, { ...reply, l })
  return l
}

/** The player's first quick victory since then. */
export async function findOwnAreaLog(since: number): Promise<ArenaNews | undefined> {
  const news = await getArenaAreaLogs()
  return news?.find(({ uId, time }) => uId === getUserField('uId') && time >= since)
}

const SLOWEST = 10

const tell = (key: string, { win, lose, kill: num, fightTime: costTime = SLOWEST }: ArenaNews): string =>
  tr(key, { win: escapeMarkup(win), lose: escapeMarkup(lose), num, costTime })

export const newsText = (news: ArenaNews): string =>
  tell(news.kill > 1 ? 'arena@fightKill3' : 'arena@fightKill1', news)
export const runText = (news: ArenaNews): string => tell('arena@fightKill2', news)

/** The longest run of victories of the latest day that had one; of equals the first. */
export function bestRun(news: readonly ArenaNews[]): ArenaNews | undefined {
  let best: ArenaNews | undefined
  for (const one of news) {
    if (!(one.kill > 1)) continue
    const [day, bestDay] = [one, best].map((each) => (each ? timeStamp(each.time, 'DAY') : ''))
    if (day! > bestDay! || (day === bestDay && one.kill > best!.kill)) best = one
  }
  return best
}

export const newestFirst = <T extends { time: number }>(entries: readonly T[]): T[] =>
  entries.toSorted((a, b) => b.time - a.time)

/** Which of the six stories it was: who came to whom, and how it ended. */
export function entryKey({ win, atk, fType }: ArenaEntry): string {
  const [won, lost] = atk ? [1, 2] : fType === DuelKind.challenge ? [5, 6] : [3, 4]
  return `arena@infoKill${win ? won : lost}`
}
