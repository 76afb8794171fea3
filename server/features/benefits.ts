import { awards } from '../../game/shared/offers/rows/gifts'
import { surveysOf } from '../../game/shared/offers/rows/surveys'
import { SurveyState } from '../../game/shared/offers/surveys'
import type { AwardRow } from '../../game/shared/tables'
import { checkClaim, Refusal, Status } from '../refusal'
import { give } from '../world/holdings'
import { type Player, playerHas, SERVED_FROM } from '../world/player'

/** What players have for things that they do outside the game. */

declare module '../world/player' {
  interface Player {
    /** How far he is with each survey that he has filled in. */
    surveys: Record<number, SurveyState>
  }
}

playerHas(() => ({ surveys: {} }), {
  passing({ i: { vipExclusive } }) {
    // Players of older games were never to see it.
    if (vipExclusive.show === 99) vipExclusive.show = SERVED_FROM
  },
})

const edition = ({ account }: Player) => account.split(':')[0]!

export const surveyStates = (player: Player): { id: number; state: SurveyState }[] =>
  surveysOf(edition(player)).map(({ id }) => ({ id, state: player.surveys[id] ?? SurveyState.no }))

/** The publisher reports what somebody has filled in; it may do so again. */
export function surveyDone(player: Player, id: number): void {
  if (!surveysOf(edition(player)).some((survey) => survey.id === id))
    throw new Refusal(Status.failed, '问卷不存在')
  player.surveys[id] ||= SurveyState.wenjuanDone
}

export function claimSurvey(player: Player, id: number): AwardRow[] {
  const survey = surveysOf(edition(player)).find((each) => each.id === id)
  if (!survey || !player.surveys[id]) throw new Refusal(Status.failed, '尚未完成问卷')
  checkClaim(player.surveys[id] === SurveyState.awded)
  player.surveys[id] = SurveyState.awded
  return give(player, survey.awards ?? [])
}

/** Of a proven name or a bound account: 1 the reward waits, 2 it was taken. */
export function claimAccountReward(player: Player, field: 'certification' | 'account'): AwardRow[] {
  const { i } = player
  if (i[field] !== 1) throw new Refusal(Status.failed, i[field] ? '奖励已领取' : '尚未完成')
  i[field] = 2
  return give(player, awards[field === 'account' ? 'bindAccount' : 'trueName']!.awards)
}

/** Names somebody who is there for the player; he chooses once. */
export function chooseService({ i }: Player, channel: 'wechat' | 'line'): void {
  const { vipExclusive: held } = i
  if (i.vip < held.active) throw new Refusal(Status.failed, '贵客等级不足')
  if (held.status) throw new Refusal(Status.failed, '已选择过专属客服')
  i.vipExclusive = { ...held, status: 1, [channel]: `jianghu_vip_${1 + (i.uId % 9)}` }
}
