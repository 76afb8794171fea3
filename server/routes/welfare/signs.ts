/*
 * Rewards signing in, in two ways. The first days are counted by visits, so a break costs nothing,
 * and end for good after the last one. The daily sign follows the calendar from the player's own
 * first day; a missed day can be bought later, and the round starts over when its days have
 * passed.
 */
import { param } from '../../../game/shared/growth/rows/param'
import { activity } from '../../../game/shared/offers/rows/activity'
import { PropId } from '../../../game/shared/propIds'
import { isSigned, signDay, signed } from '../../../game/shared/signs'
import { dayStart, nextDay } from '../../clock'
import { Refusal, Status } from '../../refusal'
import { runningRound } from '../../world/activities'
import { happens } from '../../world/calendar'
import { give, take } from '../../world/holdings'
import { opens } from '../../world/modules'
import { eachHas, endOwnRound, ownRound } from '../../world/ownRounds'
import { playerHas } from '../../world/player'
import type { Call, Routes } from '../route'

// The first seven days on which a player comes

const FIRST_DAYS = 'sevenDayLogin'
const firstDays = activity.sevenDayLogin.list[0]!.detail

declare module '../../world/player' {
  interface Player {
    /** Signed in today, and on how many of the first days. */
    sevenDaySign: { in: 0 | 1; days: number }
  }
}
playerHas(() => ({ sevenDaySign: { in: 0, days: 0 } }), {
  // A new day clears only today's mark; the number of days signed stays.
  day: ({ sevenDaySign }) => ({ sevenDaySign: { ...sevenDaySign, in: 0 } }),
})
opens('sevenDayLoginOnoff')
eachHas({ id: FIRST_DAYS, isDue: ({ sevenDaySign }) => sevenDaySign.days < firstDays.length })

// Every day, in rounds that each player begins on his own day

const DAILY = 'sign'
const days = activity.sign.list[0]!.detail

opens('signOnoff')
happens({ id: DAILY })
playerHas(() => ({}), {
  passing({ i }, now) {
    // Days count from 1. In a round of 30, day 30 can still be signed, and day 31 empties the
    // marks and becomes day 1.
    if (signDay(now, i.signIn.initTime) > days.length)
      i.signIn = { data: '', initTime: dayStart(now, i.zone) }
  },
})

function sign({ world, player, clock }: Call, pick: (today: number) => number) {
  // The result is not needed; the call is there to refuse when no round is running.
  runningRound(world, player, DAILY)
  const { data, initTime } = player.i.signIn
  const today = signDay(clock.seconds, initTime)
  const day = pick(today)
  // This comes before the price is taken, so a day already signed costs nothing.
  if (isSigned(data, day)) throw new Refusal(Status.failed, '该日已签到')
  // Only a day before today costs ingots.
  if (day < today) take(player, PropId.gc, Math.trunc(Number(param.complementSign!.value)))
  player.i.signIn = { data: signed(data, day), initTime }
  return { awds: give(player, days[day - 1]!.awards) }
}

export const signRoutes = {
  's.c': ({ player, clock }) => {
    const { sevenDaySign: signs } = player
    // Read before the count goes up: with 0 days signed this is the first row, and after the last
    // day there is none.
    const row = firstDays[signs.days]
    if (!ownRound(player, FIRST_DAYS) || !row) throw new Refusal(Status.failed, '已全部签到')
    if (signs.in) throw new Refusal(Status.failed, '今日已签到')
    signs.in = 1
    signs.days++
    // The last sign ends the round at the next change of day, so it stays visible until then.
    if (signs.days === firstDays.length)
      endOwnRound(player, FIRST_DAYS, nextDay(clock.seconds, player.i.zone))
    return { awds: give(player, row.awards) }
  },
  's.a': (call) => sign(call, (today) => today),
  's.b': (call) => sign(call, (today) => call.params.within('day', 1, today - 1)),
} satisfies Routes
