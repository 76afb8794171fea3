import { cache } from '../../../../framework/data/cache'
import { on } from '../../../../framework/runtime/events'
import { findActivity } from '../../../core/activity/activityList'
import { getUserField } from '../../../core/player/userField'

/** Ahead of the badges of the event. */
const beforeBadges = 1

/** Who has left his guild has no part any more in the names that it gives its members. */
function forgetPrefix(): void {
  const event = findActivity('leagueRename')
  if (getUserField('guildId') || !event || !('pre' in event || 'msg' in event)) return
  const change = { '@d.pre': 1, '@d.msg': 1, '@s.renameNum': '0' }
  cache.update({
    'Activity.getList': { l: { '@f_id_@leagueRename': change } },
    'RedDot.getInfo': { leagueRename: { '@s.state': 0 } },
  })
}

on('user_guild_change', forgetPrefix, null, beforeBadges)
