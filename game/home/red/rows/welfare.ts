import type { EventName } from '../../../../framework/runtime/events'
import { singleton } from '../../../../framework/runtime/singleton'
import { OpenQuestionManager } from '../../../boot/platforms/openQuestions'
import type { SwitchName } from '../../../core/const/switches'
import { getBlock } from '../../../core/net/getBlock'
import { getGameSetValue } from '../../../core/player/gameSet'
import { getUserField } from '../../../core/player/userField'
import { getSessionValue } from '../../../core/session/sessionValues'
import { isToday } from '../../../core/time/gameDay'
import { serverNow } from '../../../core/time/serverClock'
import { isSigned, signDay } from '../../../shared/signs'
import { DAY } from '../../../shared/time'
import type { RedRow } from '../redRow'

declare module '../../../../framework/runtime/events' {
  /** Put by the pages of the welfare hub, when they are shown and when their reward was taken. */
  interface BusEvents {
    bindAccount_awd_done: true
    bindAccount_tap: true
    verify_awd_done: true
    verify_tap: true
  }
}

/** Pages of the welfare hub. */

const feature = 'welfare'

export const SevenDaySignRed: RedRow = {
  feature,
  open: 'sevenDayLogin',
  act: 'sevenDayLogin',
  hears: ['Sign.getInfo'],
  test: () => getBlock('Sign.getInfo')?.in === 0,
}

export const LeiJiSignRed: RedRow = {
  feature,
  open: ['welfare', 'sign'],
  hears: ['sign_in_change', 'next_day_change', 'user_moduleOff_change'],
  test: (red) => {
    const { data, initTime } = getUserField('signIn') ?? {}
    const day = initTime ? signDay(serverNow(), initTime) : 1
    // Word of the next day may come while the clock still says the last one, after a device has slept.
    if (initTime) red.at(initTime + day * DAY + 1)
    return !isSigned(String(data ?? ''), day)
  },
}

const WAITS_FOR_CLAIM = 1

/** Once a day until it is done; as long as its reward waits. */
const accountRow = (
  open: SwitchName,
  state: 'certification' | 'account',
  seen: string,
  hears: readonly EventName[],
): RedRow => ({
  feature,
  open: ['welfare', open],
  hears: [...hears, 'User.getInfo', 'next_day_change'],
  later: true,
  test: () => getUserField(state) === WAITS_FOR_CLAIM || !isToday(getGameSetValue(seen)),
})

export const VerifyRed = accountRow('verify', 'certification', 'verifytaptime', [
  ...(['verify_awd_done', 'verify_tap', 'verify_done'] as const),
])
export const BindAccountRed = accountRow('bindAccount', 'account', 'bindAccounttaptime', [
  ...(['bindAccount_awd_done', 'bindAccount_tap', 'bindAccount_done'] as const),
])

const FILLED_IN = 2

export const QuestionRed: RedRow = {
  feature,
  open: ['welfare', 'question'],
  hears: ['question_tap', 'Common.getSurveyList', 'user_lv_change', 'main_task_id_change'],
  test: () => {
    const surveys = getBlock('Common.getSurveyList')?.l ?? []
    if (!surveys.length) return false
    const offered = singleton(OpenQuestionManager).getQuestionList()
    if (offered.length > getGameSetValue<number>('question_read')) return true
    if (getSessionValue('question_red_tap')) return false
    return surveys.some(({ id, state }) => state !== FILLED_IN && offered.some((row) => row.id === id))
  },
}

/** Shows until its page was seen for the first time. */
const onceRow = (open: SwitchName, event: EventName, setting: string): RedRow => ({
  // The service for patrons opens with their level.
  feature,
  open,
  hears: [event, 'user_vip_change'],
  test: () => !getGameSetValue(setting),
})

export const QQGroupRed = onceRow('qqGroup', 'qq_group_red_read', 'qq_group_red')
export const FBGroupRed = onceRow('fbGroup', 'fb_group_red_read', 'fb_group_red')
export const VIPServerRed = onceRow('vipServer', 'vipServer_read', 'vipServer')
