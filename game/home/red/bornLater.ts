import { cache } from '../../../framework/data/cache'
import { RedPointManager } from '../../../framework/data/redPoint/redPointManager'
import { RedPointGroup } from '../../../framework/data/redPoint/redRule'
import { getConfig } from '../../../framework/data/tables'
import { on } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { checkRes } from '../../core/activity/activityConfigs'
import { ActivityManager } from '../../core/activity/activityManager'
import { getActivityRoundDetail } from '../../core/activity/activityTables'
import { runAfterGameInited } from '../../core/flow/afterGameInited'
import { funOpen } from '../../core/gates/funOpen'
import { npcRedPointMissions } from '../../core/scenes/sceneKeys'
import { callLaterTwice } from '../../core/view/delays'
import { RushTopManager } from '../../models/rushTop/rushTopManager'
import { SystemPreviewModel } from '../../models/systemPreview'
import { sevenDays } from '../../models/tasks/sevenDays'
import { followPhases } from './keepers/rankPhases'
import type { dynamicRedPointGroup } from './kinds'
import { FunOpenRedRule, type RedRow } from './redRow'
import { LeagueAssembleTask, LeagueRenameTask } from './rows/arena'
import { TokenBagRed } from './rows/bag'
import { TokenNewRed } from './rows/honours'
import { MapRed, NpcRed } from './rows/places'
import { VipGiftTabRed } from './rows/privileges'
import { RankActivityRed } from './rows/ranks'
import { SevenDayTaskBoxRed, SevenDayTaskDayRed, SevenDayTaskTypeRed } from './rows/sevenDays'
import { SystemPreviewGetAwardRed } from './rows/tasks'

/** Badges of things that are known only once somebody plays. They stay for all who play in this page. */

const groupOf = (name: string) => RedPointManager.getRule(name) as dynamicRedPointGroup

/** Once each, however often they are named; in a group they count there too. */
function ensureRule(name: string, row: () => RedRow, group?: string): void {
  if (RedPointManager.getRule(name)) return
  const rule = new FunOpenRedRule(name, row())
  RedPointManager.injection(rule)
  if (group) groupOf(group).addDynamicRule(rule)
}

interface Step {
  id: number
  value: number | string
}

/** To have taken the guild's name oneself. */
const firstStep: Record<string, Step[]> = { leagueRename: [{ id: 0, value: 0 }] }

function once(run: () => void, priority = 0): void {
  const listener = on(
    'game_inited',
    () => {
      listener.dispose()
      run()
    },
    null,
    priority,
  )
}

// Competitions, whose switches the others may ask for
once(() => {
  const { listIDS, crossListIDS } = singleton(RushTopManager)
  const kinds = [
    { ids: listIDS, group: '冲榜活动', all: 'rankActivity', entrance: 'battleRank' },
    { ids: crossListIDS, group: '跨服冲榜活动', all: 'crossRankActivity', entrance: 'crossRank' },
  ]
  for (const { ids, group, all, entrance } of kinds) {
    for (const id of ids) {
      ensureRule(id, () => RankActivityRed(id), group)
      funOpen.registerFun(id, 'activity')
      followPhases(id)
    }
    funOpen.registerFun(all, 'activitys', ids, entrance)
  }
}, 900)

once(() => {
  for (const id of Object.keys(getConfig('map_json') ?? {}))
    ensureRule(`地图|${id}`, () => MapRed(Number(id)))
}, 800)

runAfterGameInited(() => {
  for (const mission of npcRedPointMissions) {
    const people = getConfig('mission_json', mission)?.npc
    for (const id of people?.split(',') ?? []) ensureRule(`npc红点|${id}`, () => NpcRed(Number(id)))
  }
})

once(() => {
  for (const { id, hide } of Object.values(getConfig('token_json') ?? {})) {
    if (hide) continue
    ensureRule(`新令牌|${id}`, () => TokenNewRed(id))
    const group = new RedPointGroup(`令牌|${id}`, `新令牌|${id}`)
    RedPointManager.injection(group)
    groupOf('令牌').addDynamicRule(group)
  }
})

runAfterGameInited(() => ensureRule('背包令牌合成2', () => TokenBagRed, '背包令牌合成'))

once(() => {
  for (const { id, vipGift } of Object.values(getConfig('vip_json') ?? {}))
    if (vipGift.length) ensureRule(`VIP礼包|${id}`, () => VipGiftTabRed(id))
})

for (const event of sevenDays) {
  const boxes = new FunOpenRedRule(`${event.name}宝箱`, SevenDayTaskBoxRed(event))
  let isKnown = false
  // The tasks of a later round or player may have other groups.
  const join = () => {
    for (const group of event.taskGroups())
      ensureRule(`${event.name}组|${group}`, () => SevenDayTaskTypeRed(event, group))
    for (let day = 1; day <= 7; day++)
      ensureRule(`${event.name}|${day}`, () => SevenDayTaskDayRed(event, day), event.name)
    if (isKnown) return
    isKnown = true
    // No view shows it by itself: it begins anew with the others, but has no name to be found by.
    RedPointManager.rules.push(boxes)
    groupOf(event.name).addDynamicRule(boxes)
  }
  // Once the models have taken the tasks in.
  cache.onCache(event.block, join, null, null, -1)
}

// Steps of what guilds do together. The design of a round may come with it.
const steps = [
  { act: 'leagueRename', group: '帮会投名', row: ({ value }: Step) => LeagueRenameTask(Number(value)) },
  { act: 'leagueAssemble', group: '帮会集结', row: LeagueAssembleTask },
]
for (const { act, group, row } of steps)
  ActivityManager.onActivityModify(act, null, async () => {
    await checkRes('activity_json')
    for (const step of [...(firstStep[act] ?? []), ...getActivityRoundDetail(act)] as Step[])
      ensureRule(`${group}|${step.value}`, () => row(step), group)
  })

// The table may have rows for some players only.
on('game_inited', () =>
  callLaterTwice(() => {
    for (const { c } of SystemPreviewModel.getList())
      ensureRule(`功能预览_${c.id}`, () => SystemPreviewGetAwardRed(c.id), '功能预览')
  }),
)
