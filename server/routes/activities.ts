import { turnArea } from '../features/competitions'
import { giftPacks } from '../features/giftPacks'
import { sevenDayBlocks } from '../features/sevenDays'
import { allInTraditional } from '../ownWords'
import { Refusal, Status } from '../refusal'
import { activitiesOf, activityBlock } from '../world/activities'
import type { Activities } from '../world/blocks'
import { scheduleOf } from '../world/schedule'
import { crossAddress } from './missions'
import type { Routes } from './route'

export const activityRoutes = {
  'ac.a': (call) => {
    const { world, player, clock, view } = call
    turnArea(world, player.i.sId, clock.seconds)
    const { v } = view.follow('Activity.getList', () => activityBlock(world, player))
    for (const [key, read] of sevenDayBlocks(world, player)) view.follow(key, read)
    const l = activitiesOf(world, player).map((round) =>
      round.id === 'crossTomb' ? { ...round, ...crossAddress(call), pt: 1, t: call.crossToken() } : round,
    )
    return { l, v, dl: withoutTables(world.activities.configs) }
  },

  /** The design table of one activity round, where it differs from the client's own. */
  'ac.u': ({ world, params }) => {
    const [name, idx, salt] = [params.text('name'), params.int('idx'), params.text('salt')]
    for (const byActivity of Object.values(world.activities.configs)) {
      const rounds = Object.hasOwn(byActivity, name) ? byActivity[name]! : []
      const round = rounds.find((config) => config.idx === idx && config.salt === salt)
      if (round) return { conf: params.isTraditional ? allInTraditional(round.conf) : round.conf }
    }
    throw new Refusal(Status.failed, '活动配置不存在')
  },

  /** What the named packs hold and cost. Their buyer has the rest in his record of the activity. */
  'ac.z': ({ params }) => {
    const ids = params.ints('ids')
    // Whoever buys one says with it what it was sold with; those of events know that themselves.
    const recharge_type = params.text('type', { fallback: '' })
    return {
      conf: giftPacks.filter(({ id }) => ids.includes(id)).map((pack) => ({ recharge_type, ...pack })),
    }
  },

  /** Whose rewards wait is reckoned after every request: all that a round's end needs is that its client asks. */
  'ac.m': ({ world, player, params }) => {
    const id = params.text('type')
    if (!activitiesOf(world, player).some((round) => round.id === id))
      throw new Refusal(Status.failed, '活动未开启')
    return {}
  },

  'gw.b': ({ world, player }) => ({ i: scheduleOf(world, player) }),
} satisfies Routes

function withoutTables(configs: Activities['configs']): unknown {
  return JSON.parse(JSON.stringify(configs, (key, value) => (key === 'conf' ? undefined : value)))
}
