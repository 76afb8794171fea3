import { weighted } from '../../../game/shared/chance'
import type { FightRole } from '../../../game/shared/fight'
import { groupTaskAwards } from '../../../game/shared/growth/rows/groupTask'
import { SERIES_DONE, SERIES_DRAW } from '../../../game/shared/growth/sectSeries'
import { PropId } from '../../../game/shared/propIds'
import { HOUR } from '../../../game/shared/time'
import { patrols } from '../../../game/shared/world/patrols'
import { allSects } from '../../../game/shared/world/sects'
import { attributesOf } from '../../features/growth'
import { ownSect } from '../../features/sects'
import { roleAt } from '../../fight/fighters'
import { Refusal, Status } from '../../refusal'
import { playersOf } from '../../world/areas'
import { give } from '../../world/holdings'
import { opens } from '../../world/modules'
import { playerHas } from '../../world/player'
import type { Routes } from '../route'

const GUIDANCE = [{ propId: PropId.tili, num: 30 }]

opens('patrolBrother')
playerHas(() => ({}), {
  day: () => ({ i: { patrolTimes: 0 } }),
  passing({ i }, now) {
    const hour = Math.floor((now + i.zone * HOUR) / HOUR) % 24
    i.patrolMap = i.group && patrols.some(([from, to]) => from <= hour && hour < to) ? 1 : 0
  },
})

/** Of the lottery's prizes: ordinary, good and the one that everybody hopes for. */
const chances = [10, 4, 1]
const TRAINERS = 9

export const dutyRoutes = {
  /** Past the defenders of a gate, with luck. */
  'gp.s': ({ params }) => {
    params.within('groupId', 1, allSects.length)
    return { passRlt: Math.random() < 1 / 2 ? 1 : 0 }
  },

  /** Accepts the day's series, once more if the answer was lost. */
  'gp.ta': ({ player }) => {
    ownSect(player)
    const { groupTask } = player.i
    if (groupTask.index === SERIES_DONE) throw new Refusal(Status.failed, '今日门派任务已全部完成')
    groupTask.index ||= 1
    return {}
  },

  /** One of three cards at the series' end. Which one the player turns makes no difference. */
  'gp.td': ({ player }) => {
    ownSect(player)
    const { i } = player
    if (i.groupTask.cId !== SERIES_DRAW) throw new Refusal(Status.failed, '门派任务尚未完成')
    const { awards } = groupTaskAwards[i.pos]!
    const award =
      awards[
        weighted(
          awards.map(({ isGood }) => chances[isGood]!),
          Math.random,
        )
      ]!
    Object.assign(i.groupTask, { index: SERIES_DONE, cId: 0, num: 0, pg: 0 })
    const [won] = give(player, [award])
    return { awds: Object.assign({}, award, won) }
  },

  /** The first disciple on his patrol has a word for everybody, once a day. */
  'gp.ab': ({ player }) => {
    ownSect(player)
    const { i } = player
    if (!i.patrolMap) throw new Refusal(Status.failed, '活动已结束')
    if (i.patrolTimes) throw new Refusal(Status.failed, '今日已受过指点')
    i.patrolTimes = 1
    give(player, GUIDANCE)
    return {}
  },

  /** Who trains in a room of the own sect: the player first, where it is his. */
  'h.ah': ({ world, player, params }) => {
    const sect = ownSect(player)
    const room = params.int('hId')
    if (params.int('gId') !== sect) throw new Refusal(Status.failed, '并非此门派弟子')
    const mates = playersOf(world, player.i.sId).filter(
      ({ i }) => i.group === sect && (i.hangId || 1) === room,
    )
    mates.sort((a, b) => Number(b === player) - Number(a === player) || b.i.fp - a.i.fp)
    const ps = mates.slice(0, TRAINERS).map((mate): FightRole => {
      const { atk = 0 } = attributesOf(mate)
      return Object.assign(roleAt(world, mate), { attr: { atk } })
    })
    return { ps }
  },
} satisfies Routes
