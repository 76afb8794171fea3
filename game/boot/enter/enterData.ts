import { cache } from '../../../framework/data/cache'
import { isNative } from '../../../framework/runtime/is'
import { getOption } from '../../../framework/runtime/options'
import { getLocalStorage } from '../../../framework/runtime/storage'
import type { AnswerTo } from '../../core/net/replies'
import { keepBlock, retryRequest } from '../../core/net/requests'
import { setServerTime } from '../../core/time/serverClock'
import { serverZone } from '../../core/time/zone'
import { playerBlocks } from '../../shared/blocks'
import { getPlatComp } from '../platforms/registry'
import { SessionManager } from '../session/sessionManager'

/** The player's whole starting state: asked for once per session, however often the rest of the way in is tried again. */
let held: AnswerTo<'u.b'> | null = null
let isApplied = false

export function forgetEnterData(): void {
  held = null
  isApplied = false
}

export async function requestEnterData(isCurrent: () => boolean): Promise<void> {
  if (held) return
  const reply = await retryRequest('u.b')
  if (!isCurrent()) return
  held = reply
  setServerTime(reply.i.nowTime)
}

/** Spreads the reply over the cache, and makes the player the owner of what the device keeps from here on. */
export function applyEnterData(): void {
  if (!held || isApplied) return
  isApplied = true
  const { i, guildInfo } = held
  if (isNative() && getOption('gv') !== 'beta') console.log = () => {}
  // The server tells a change under each key: what two of them shared would be added twice.
  for (const [field, form, ...keys] of playerBlocks)
    for (const key of keys) cache.set(key, form(keys.length > 1 ? structuredClone(held[field]) : held[field]))
  SessionManager.inst.serverInfo?.cleanLocalStorage(i.uId)
  if (i.guildId > 0) keepBlock('guild_member.home', guildInfo, 'lg.e')
  if (i.uId) getLocalStorage().setPrefix(`sr-1_${i.uId}`)
  getPlatComp('phase')?.phase('start')
  if (i.zone !== undefined) serverZone.hours = i.zone
}
