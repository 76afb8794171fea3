import { Refusal, Status } from '../refusal'
import { playerRow } from '../world/cards'
import { competitionScore } from '../world/competitions'
import { findGuild, matesOf } from '../world/guilds'
import { buyPack, runningRound } from '../world/packs'
import { claim } from '../world/payouts'
import { vote, votesFor } from '../world/votes'
import { perActivity } from './perActivity'
import type { Route, Routes } from './route'

const sells: Route = (call) => ({
  awards: buyPack(call, call.params.text('type'), call.params.int('gId')),
})

export const competitionRoutes: Routes = {
  'ac.l': perActivity('ac.l', (call) => {
    const { params } = call
    return { awards: claim(call, params.text('type'), params.int('isPs', 0) ? 'ps' : 'own') }
  }),
  'ac.cl': perActivity('ac.cl', (call) => {
    const { params } = call
    return { awards: claim(call, params.text('type'), params.int('isSv', 0) ? 'sv' : 'own') }
  }),

  'ac.n': sells,
  'ac.bg': sells,

  /** What the members of a guild have done in a round, and whom they want as their best. */
  'ac.pk': perActivity('ac.pk', ({ world, player, params }) => {
    const id = params.text('type')
    const round = world.activities.list.find((each) => each.id === id)
    const guild = findGuild(world, params.int('guild'))
    const isNear = guild && matesOf(world, guild).some(({ i }) => i.sId === player.i.sId)
    if (!round || !guild || !isNear) throw new Refusal(Status.failed, '帮会不存在')
    const rows = matesOf(world, guild).map((mate) => {
      const score = competitionScore(world, mate, id, round.idx)
      return { ...playerRow(world, mate), score, voteNum: votesFor(guild, round, mate.i.uId) }
    })
    rows.sort((a, b) => b.score - a.score || b.fp! - a.fp!)
    return { l: rows.map((row, at) => ({ ...row, rank: at + 1 })) }
  }),

  'ac.vt': (call) => {
    const { world, player, params } = call
    vote(world, player, runningRound(call, params.text('type')), params.int('id'))
    return {}
  },
}
