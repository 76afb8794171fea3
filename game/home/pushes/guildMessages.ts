/*
 * Handles pushes about the player's guild. GuildMessage takes the 'upush.' types, puts each on the
 * bus and then runs its entry in newsOf, if there is one; the entries fetch, clear or change guild
 * data, tell the player, or put narrower events. GuildBossMessage takes 'push.msg' and tells of
 * two things that members do.
 */
import { escapeMarkup } from '../../../engine/text/htmlTextParser'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { MessageHandler } from '../../../framework/net/socket'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { tooltip } from '../../../framework/ui/tooltip'
import { getUserField } from '../../core/player/userField'
import { UserInfoService } from '../../core/player/userInfoService'
import { screens } from '../../core/session/screens'
import { JinLanProxy } from '../../models/guild/jinLanProxy'
import { guildBosses } from '../../shared/guild/bosses'
import { FormationNews, MemberNews as News } from '../../shared/guild/guild'
import { tellSuccess } from '../../ui/widgets/tellSuccess'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** The guild's own screens act on all news of it. */
    'guild.guildMessage': true
    guild_boss_defeat: true
    guild_boss_open: true
    /** The player's guild is another one, or none. */
    ON_ENTER_GROUP_CHANNEL: true
  }
}

interface GuildNews {
  guildName?: string
  role?: number
  /** Of a formation: whose it is, what changed, and to what. */
  id?: number
  type?: number
  to?: number
  lv?: number
}

/**
 * Keeps a name from being read as markup where the text is shown; a missing name becomes an empty
 * one.
 */
const named = (name = '') => escapeMarkup(name)

function leave(news: GuildNews, text: string): void {
  // Cleared before the event, so that whoever hears it does not find the old guild's data.
  JinLanProxy.clearInfo()
  put('ON_ENTER_GROUP_CHANNEL', news)
  void screens.confirm({ text: tr(text), showNo: false })
}

const newsOf: Record<string, (news: GuildNews) => void> = {
  'upush.ua'({ guildName }) {
    void JinLanProxy.getInfo()
    tellSuccess('main@guildIn', { gName: named(guildName) })
  },
  'upush.ub': (news) => leave(news, 'main@guildOut'),
  'upush.uc'({ role }) {
    // The event waits for the new list of members, so its listeners can read the changed role
    // there. A role of 0 is ignored like a missing one.
    if (role) void JinLanProxy.getMembers().then(() => put('g_role_change'))
  },
  'upush.ud': (news) => leave(news, 'main@guildDisintegrate'),
  'upush.ue'({ guildName }) {
    // Written as a negated comparison so that a missing guildId counts as no guild, just as 0
    // does.
    if (!(getUserField('guildId') > 0)) tooltip(tr('main@guildRefuse', { guildName: named(guildName) }))
  },
  'upush.ul': () => put('guild_boss_defeat'),
  'upush.utc'({ id, type, to = 0, lv }) {
    if (id === undefined) return
    const { tacticsObj } = singleton(UserInfoService)
    // An unknown formation is stored at zero first, so the changes below act on the player's own
    // data and not on a copy.
    const formation = (tacticsObj[id] ??= { act: 0, lv: 0 })
    if (type === FormationNews.which) formation.act = to
    else if (type === FormationNews.level) formation.lv = to
    // Comes last, so lv wins over a level given by to. With type 1, to 3 and lv 2, the formation
    // ends at act 3 and lv 2.
    if (lv) formation.lv = lv
    put('onUpDateSceneTactics', id)
  },
}

/** The player's guild, and his place in it. */
export class GuildMessage implements MessageHandler {
  readonly msgType = 'upush.*'

  execute(news: GuildNews & object, type: string): void {
    put('guild.guildMessage', type, news)
    if (Object.hasOwn(newsOf, type)) newsOf[type]!(news)
  }
}

interface MemberNews {
  mtype?: number
  msg?: { name?: string; cId?: number }
}

/** What members do. */
export class GuildBossMessage implements MessageHandler {
  readonly msgType = 'push.msg'

  execute(push: object): void {
    const { mtype, msg = {} } = push as MemberNews
    const { name, cId = 0 } = msg
    if (mtype === News.bossOpened) {
      // A cId that guildBosses lacks looks up monster 0; if the table has no name for it, the name
      // from the push is shown.
      const boss = getConfig('monster_json', guildBosses[cId]?.bossId ?? 0)?.name
      tooltip(tr('main@guildBoss', { name: boss ?? named(name) }))
      put('guild_boss_open', cId)
    } else if (mtype === News.joined) tellSuccess('main@joinjianlan', { name: named(name) })
  }
}
