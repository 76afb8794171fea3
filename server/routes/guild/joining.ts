/*
 * Serves the ways into a guild for players without one: listing, searching, joining or applying,
 * and founding. Requests that lead into a guild start with checkFree, which refuses members and
 * those still waiting after leaving. Joining then goes by the guild's open setting, level limit
 * and room, and ends in enterGuild or in an application. Founding settles level, name and settings
 * before it takes the price.
 */
import { LEADER } from '../../../game/shared/guild/roles'
import { FOUNDING_COST, FOUNDING_LEVEL } from '../../../game/shared/guild/settings'
import { PropId } from '../../../game/shared/propIds'
import { apply } from '../../features/guildDeeds'
import { seek } from '../../features/guildLife'
import { enterGuild, findGuild, foundGuild, type Guild, guildsOf, isFull } from '../../features/guilds'
import { isNamed } from '../../ownWords'
import { Refusal, Status } from '../../refusal'
import { take } from '../../world/holdings'
import type { Player } from '../../world/player'
import type { Call, Routes } from '../route'
import { guildCard, memberRows } from './rows'
import { freeName, settingsIn } from './settings'

const MOST_SHOWN = 20

/** For everybody who has no guild yet. */
export const guildJoiningRoutes = {
  'lg.al': (call) => {
    const { world, player } = call
    seek(call, player)
    return showGuilds(call, guildsOf(world, player.i.sId))
  },
  /** By a piece of the name. */
  'lg.b': (call) => {
    const piece = call.params.text('name').trim()
    return showGuilds(
      call,
      guildsOf(call.world, call.player.i.sId).filter(({ name }) => isNamed(name, piece)),
    )
  },

  /** Rankings lead to guilds of other areas too. */
  'lg.j': ({ world, player, params }) => {
    const guild = findGuild(world, params.int('gId'))
    if (!guild) throw new Refusal(Status.failed, '帮会不存在')
    return { i: { ...guildCard(world, guild, player), members: memberRows(world, guild) } }
  },

  'lg.q': (call) => {
    const { world, player, params } = call
    checkFree(call)
    const id = params.int('gId')
    // Searched among the guilds of his own area, so a guild of another area can be looked at but
    // not joined.
    const guild = guildsOf(world, player.i.sId).find((one) => one.id === id)
    if (!guild) throw new Refusal(Status.failed, '帮会不存在')
    if (guild.open === 2) throw new Refusal(Status.failed, '该帮会暂不招人')
    if (player.i.lv < guild.limitLv) throw new Refusal(Status.levelLack, '人物等级不足')
    if (isFull(guild)) throw new Refusal(Status.failed, '帮会人数已满')
    // With 2 refused above, 1 lets him in at once and any other setting leaves an application.
    if (guild.open === 1) enterGuild(call, guild, player)
    else if (!apply(call, guild, player)) throw new Refusal(Status.failed, '该帮会的申请已满')
    return {}
  },

  /** To the strongest of those that take everybody, else he asks all others. */
  'lg.nd': (call) => {
    const { world, player } = call
    checkFree(call)
    const fitting = guildsOf(world, player.i.sId).filter((guild) => fits(guild, player))
    // Strength is the totalFp of the guild's card, the same figure that clients are shown.
    const powerOf = (guild: Guild) => guildCard(world, guild, player).totalFp
    // The strongest comes first: of 300 and 500, 500 is best. It stays undefined if no fitting
    // guild is free to enter.
    const [best] = fitting.filter(({ open }) => open === 1).sort((a, b) => powerOf(b) - powerOf(a))
    // The filter below is there for its calls: apply runs for every fitting guild, and he is
    // refused if none took him. A some() would stop after the first.
    if (best) enterGuild(call, best, player)
    else if (!fitting.filter((guild) => apply(call, guild, player)).length)
      throw new Refusal(Status.failed, '暂无合适的帮会')
    return {}
  },

  /** Whether a name could be had. */
  'lg.i': (call) => {
    freeName(call)
    return {}
  },

  'lg.a': (call) => {
    const { world, player } = call
    checkFree(call)
    if (player.i.lv < FOUNDING_LEVEL) throw new Refusal(Status.levelLack, '人物等级不足')
    // Both may refuse, so they come before the payment; the other way round he would pay for
    // nothing.
    const [name, settings] = [freeName(call), settingsIn(call)]
    take(player, PropId.gc, FOUNDING_COST)
    // Nothing is awaited since the name was checked, so nobody else can have founded under it
    // meanwhile.
    const guild = foundGuild(world, player.i.sId, name)
    Object.assign(guild, settings)
    // He enters as leader in the same go, so the new guild is not left without one.
    enterGuild(call, guild, player, LEADER)
    return {}
  },
} satisfies Routes

function showGuilds({ world, player }: Call, guilds: Guild[]) {
  // Full guilds count as 1 and go last. The sort is stable, so within both groups the former order
  // stays, and the cut comes after it to favour those with room.
  const sorted = guilds.sort((a, b) => Number(isFull(a)) - Number(isFull(b)))
  return { l: sorted.slice(0, MOST_SHOWN).map((guild) => guildCard(world, guild, player)) }
}

/** Whether he may join a guild now. */
export function checkFree({ player: { i }, clock }: Call): void {
  // guildTime is the second from which he is free again: at clock 100 a guildTime of 110 leaves 10
  // to wait, while 100 or 0 lets him pass.
  if (i.guildId) throw new Refusal(Status.failed, '你已加入帮会')
  const time = i.guildTime - clock.seconds
  if (time > 0) throw new Refusal(Status.cooling, '冷却中，剩余{time}秒', { time })
}

/**
 * The same conditions that lg.q refuses one by one, so a change there belongs here too.
 */
const fits = (guild: Guild, { i }: Player) => guild.open !== 2 && i.lv >= guild.limitLv && !isFull(guild)
