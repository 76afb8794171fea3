import { getLocale } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { isGuildBossHour } from '../../shared/guild/bosses'
import type { TrialRow } from '../../shared/tables'
import { activityPorts } from '../activity/activityPorts'
import { isReply, keepBlock, socketRequest } from '../net/requests'
import { OpenModule } from '../openers/openModule'
import { checkCondition } from '../player/conditions'
import { getUserField } from '../player/userField'
import { screens } from '../session/screens'
import { dayStart } from '../time/gameDay'
import { serverNow } from '../time/serverClock'

const dailyBosses = () => Object.values(getConfig('mission_daily_json') ?? {})

/** The weakest of the bosses that are fought every day, or of one kind of them. */
export function getLowestDailyBoss(type = 0): TrialRow | undefined {
  const rows = dailyBosses().filter((row) => !type || row.type === type)
  return rows.toSorted((a, b) => a.lv - b.lv)[0]
}

export const isGuildBossFightTime = (): boolean => isGuildBossHour(serverNow() - dayStart())

export async function refreshGuildBossInfo(): Promise<void> {
  const p = { guild: getUserField('guildId') }
  const reply = await socketRequest('lg.fd', p)
  if (isReply(reply)) keepBlock('GuildBoss.getInfo', reply, 'lg.fd', p)
}

/** Bosses that the player has just grown into tell when they are back. */
export function reviveBossesAtLevel(): void {
  const level = getUserField('lv')
  if (level % 10) return
  for (const { lv, bossId } of dailyBosses()) if (lv === level && bossId) activityPorts.remindOfBoss(bossId)
}

/** Opens the daily bosses of a type. Players whose fights bring nothing more are asked first. */
export async function openDailyBossChecked(type: number, ask = true): Promise<void> {
  const lowest = getLowestDailyBoss(type)
  if (lowest && !checkCondition(lowest)) return
  if (!ask || (await wantsDailyFight(type))) await OpenModule.openDailyBoss(type)
}

/** Whoever has no fight for rewards left may buy one, or fight all the same. */
export async function wantsDailyFight(type: number): Promise<boolean> {
  if (activityPorts.bossFights(type)?.limitFreeNum !== 0) return true
  await getLocale().init('dailyBoss')
  const answer = await screens.confirm({
    title: 'common@tip',
    text: 'dailyBoss@buyNum_desc',
    yes: 'dailyBoss@buyNum_yes',
    no: 'dailyBoss@buyNum_no',
    showClose: true,
  })
  if (answer === 'no') activityPorts.buyBossFights(type)
  return answer === 'yes'
}
