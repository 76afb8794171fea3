import { cache } from '../../../../framework/data/cache'
import { ActivityManager } from '../../../core/activity/activityManager'
import type { RoundOf } from '../../../core/net/replies'
import { isReply, socketRequest } from '../../../core/net/requests'
import { withLoading } from '../../../ui/loading/withLoading'

/** Others have written it: what cannot be read counts as nothing. */
function decoded(text = ''): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return ''
  }
}

/** What the guild is called in front of its members' names, and what its leader says about it. */
export const readPrefix = (record?: RoundOf<'leagueRename'>): { pre: string; msg: string } => ({
  pre: decoded(record?.pre),
  msg: decoded(record?.msg),
})

/** Whoever has changed his guild has forgotten it. */
export async function loadPrefix(): Promise<void> {
  const record = ActivityManager.getActivity('leagueRename')
  if (!record || 'pre' in record) return
  const reply = await withLoading(socketRequest('ac.aj'))
  if (!isReply(reply) || reply.pre === undefined) return
  const change = { '@s.pre': reply.pre, '@s.msg': reply.msg ?? '' }
  cache.update({ 'Activity.getList': { l: { '@f_id_@leagueRename': change } } })
}
