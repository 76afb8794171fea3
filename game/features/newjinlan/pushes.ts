import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import { singly } from '../../core/net/requests'
import { setGameSetValue } from '../../core/player/gameSet'
import { getGuildRoleName } from '../../core/player/players'
import { getUserField } from '../../core/player/userField'
import { screens } from '../../core/session/screens'
import { getSessionValue } from '../../core/session/sessionValues'
import { guildHome } from '../../models/guild/guildHome'
import { forgetRoom } from '../../models/guild/guildRoom'
import { JinLanModel } from '../../models/guild/jinLanModel'
import { forgetGuildStories, JinLanProxy } from '../../models/guild/jinLanProxy'
import type { Role } from '../../shared/guild/roles'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import { greet, JinLanJoinedPanel } from './join/greetings'
import { roomPushes } from './rooms/roomPushes'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** The guild of that number does not want the player. */
    guild_refuse: true
  }
}

type News = (news: any) => unknown

/** Ahead of the home, which tells the player in words. */
const reactions: Record<string, News> = {
  ...roomPushes,

  'upush.ua'() {
    setGameSetValue('last_guild', 0)
    forgetRoom()
    if (getSessionValue('in_taoyuan')) welcome()
  },
  'upush.ub': leave,
  'upush.ud': leave,
  'upush.uc'({ role }: { role?: Role }) {
    if (!role) return
    guildHome().role = role
    tellSuccess('jinlan@roleChange', { name: getGuildRoleName(role) })
  },
  'upush.ue': ({ guildId }: { guildId: number }) => put('guild_refuse', guildId),

  /** Without a number the members themselves are others. */
  async 'upush.ui'({ memberId, isOnline }: { memberId: number; isOnline?: number }) {
    const guild = singleton(JinLanModel)
    const online = isOnline === 1 ? 1 : 0
    if (!memberId) await JinLanProxy.getMembers()
    else guild.setMemberList(guild.userList.map((one) => (one.uId === memberId ? { ...one, online } : one)))
    put('g_all_user_change')
  },
  'upush.uj'({ guildId }: { guildId: number }) {
    getUserField().guildId = guildId
  },
}

export function hearNews(type: string, news: object): void {
  if (Object.hasOwn(reactions, type)) reactions[type]!(news)
}

/** Whoever waited where guilds are joined goes on to his hall. Who has founded his own is greeted by others. */
export const welcome = singly(async () => {
  if (UI.hasUIComponent(JinLanJoinedPanel)) return
  screens.clearBoxes()
  const isKnown = await JinLanProxy.getMembers()
  if (!isKnown || !getSessionValue('in_taoyuan') || singleton(JinLanModel).isOwner()) return
  greet(new JinLanJoinedPanel(), () => {
    put('g_apply_approve')
    put('guild_scene_id_change')
    put('guild.open', true)
  })
})

/** Sent away, or the guild is no more. */
export function leave(): void {
  JinLanProxy.clearInfo()
  JinLanProxy.reset()
  forgetGuildStories()
  put('guild.back')
  put('guild_scene_id_change')
}
