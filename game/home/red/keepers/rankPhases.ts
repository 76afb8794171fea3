import { cache } from '../../../../framework/data/cache'
import { on, put } from '../../../../framework/runtime/events'
import { setTimeout } from '../../../../framework/runtime/timers'
import { ActivityManager } from '../../../core/activity/activityManager'
import { events } from '../../../core/activity/eventCatalogue'
import { isEntranceOpen } from '../../../core/gates/entrances'
import { isReply, sendIfConnected } from '../../../core/net/requests'
import { openerPorts } from '../../../core/openers/openerPorts'
import { inSession, onSessionEnd } from '../../../core/session/onSessionEnd'
import { getSessionValue } from '../../../core/session/sessionValues'
import { RankDataCache } from '../../../models/rankDataCache'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** A competition of that id has ended, or its rewards are there. */
    [end: `Activity_End${string}`]: true
    /** The player has seen the packs that a competition gives for adverts. */
    [seen: `rushtop_gift_ad_red_update${string}`]: true
    rushtop_vote_update: true
  }
}

/** Competitions and events whose winners the server has to name anew, until it has heard of it. */
const unasked = new Set<string>()
onSessionEnd(() => unasked.clear())

async function askForWinners(activity: string): Promise<void> {
  unasked.add(activity)
  const reply = await sendIfConnected('ac.m', { type: activity })
  if (isReply(reply)) unasked.delete(activity)
}

on('socket_connected', () => {
  for (const activity of unasked) void askForWinners(activity)
})

const after = (seconds: number, act: () => unknown) => void setTimeout(inSession(act), null, seconds * 1000)

/** Not all players at once. */
const spread = () => 1 + Math.floor(3 * Math.random())

/** Tells the others where a competition stands: they look at the clock only when they hear of it. */
export function followPhases(id: string): void {
  const change = () => isEntranceOpen(id) && put('Activity_Over')
  const end = () => {
    if (!isEntranceOpen(id)) return
    if (openerPorts.findBundle('rankActivity')) void askForWinners(id)
    put(`Activity_End${id}`)
  }
  ActivityManager.onActivityTimer(id, ['start', 'awardEnd'], () => after(1, change))
  ActivityManager.onActivityTimer(id, ['end'], () => after(spread(), end))
  ActivityManager.onActivityTimer(id, ['awardStart'], () => after(1, end))
  on(`rushtop_gift_ad_red_update${id}`, forgetRanking)
}

/** Whoever looks at the ranking keeps it. */
function forgetRanking(): void {
  if (getSessionValue('in_rankAct') !== 1) RankDataCache.clearCache('battleRank')
}

cache.onCache('Activity.getList', forgetRanking)
cache.onChange('Activity.getList', forgetRanking)
cache.onCache('AwardBuff.getInfo', forgetRanking)
on('rushtop_vote_update', forgetRanking)
on('ON_ENTER_GROUP_CHANNEL', forgetRanking)

// Events between guilds and servers

const battles = ['guildBattle', 'crossGuildBattle']
const decided = new Set(events.filter(({ hasWinners }) => hasWinners).map(({ activity }) => activity))

for (const id of decided.add('guildBattle')) {
  const ask = () => openerPorts.findBundle('commActPart') && void askForWinners(id)
  ActivityManager.onActivityTimer(id, ['awardStart'], ask)
  // They can be decided before their time is over.
  if (battles.includes(id)) ActivityManager.onActivityModify(id, ['status'], ask)
}
