/*
 * Checks where goToQuest sends a player, depending on his power, health, badges and progress. The
 * pointer, the badges and the fighter's state are mocked, while the tables and toSteps are real,
 * so each way is compared by the steps it resolves to.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { screens } from '../../core/session/screens'
import { playAs, setTable } from '../../core/testing'
import map from '../../resource/config/map'
import regions from '../../resource/config/mission_region'
import { gotoTable } from '../../shared/growth/rows/goto'
import { quests } from '../../shared/world/quests'
import { toSteps } from '../../ui/gotoPointer/gotoSteps'
import { goToQuest } from './questWay'

/**
 * vi.mock moves above the imports; vi.hoisted moves with it, so the factories can use this.
 */
const state = vi.hoisted(() => ({
  ways: [] as string[],
  badges: [] as string[],
  isHurt: false,
  isBeaten: false,
}))
vi.mock('../../ui/gotoPointer/gotoPointer', () => ({
  // The end of a way is always found here, so isBeaten decides whether the guarded quest is at
  // hand.
  endOfWay: () => ({}),
  startGGotoByKey: (way: string) => state.ways.push(toSteps(way).join().replaceAll('guide_', '')),
}))
vi.mock('../../core/scenes/redTips', () => ({ isRed: (name: string) => state.badges.includes(name) }))
vi.mock('./ownFighter', () => ({
  isHurt: () => state.isHurt,
  isMasterBeaten: () => state.isBeaten,
}))

beforeAll(() => {
  setTable('goto', gotoTable)
  setTable('map', map)
  setTable('mission_region', regions)
  screens.tooltip = () => {}
})
beforeEach(() => Object.assign(state, { ways: [], badges: [], isHurt: false, isBeaten: false }))

/**
 * The cases rely on its power lying above 500 and no higher than 5000.
 */
const guarded = quests.find(({ value1 }) => value1 === 'armBaJian')!
/**
 * It must have no power of its own: only then does progress count as being in the middle.
 */
const hunt = quests.find(({ missionId, value }) => missionId === 301 && value === 3)!

// With two badges the order in growth decides, not the order given here: 武学升级 comes before 神兵强化,
// so the fourth case ends at wuxue_qh_oneKey.
test.each([
  ['strong enough goes there', guarded, { fp: 5000 }, [], 'btn_baJian_c|2'],
  ['better dressed first', guarded, { fp: 5000 }, ['装备穿戴', '武学升级'], 'btn_wear'],
  ['in the middle of a hunt goes on with it', hunt, { fp: 5000, do: 1 }, ['装备穿戴'], 'main_task_npc_c'],
  ['too weak takes a step that is open', guarded, { fp: 500 }, ['神兵强化', '武学升级'], 'wuxue_qh_oneKey'],
  ['too weak, without any, finds monsters of his level', guarded, { fp: 500 }, [], 'prey_c'],
])('who is %s', (_, quest, { fp, do: done = 0 }: { fp: number; do?: number }, badges, end) => {
  playAs({ lv: 5, fp, mainTask: { id: quest.id, do: done } as never })
  state.badges = badges
  goToQuest(quest)
  expect(state.ways[0]!.split(',').at(-1)).toBe(end)
  if (end === 'prey_c') expect(state.ways[0]).toContain('enter_mission_c|201')
})

test('whoever is badly hurt is led out first', () => {
  playAs({ lv: 5, fp: 5000, mainTask: { id: guarded.id, do: 0 } as never })
  state.isHurt = true
  goToQuest(guarded)
  expect(state.ways).toEqual(['menu_world_c'])
})

// Weakness, clothes and wounds would each lead him away; being at hand is asked before all three.
test('nobody is led away from a sword whose guardian he has just beaten', () => {
  playAs({ lv: 5, fp: 500, mainTask: { id: guarded.id, do: 0 } as never })
  Object.assign(state, { badges: ['装备穿戴'], isHurt: true, isBeaten: true })
  goToQuest(guarded)
  expect(state.ways[0]!.split(',').at(-1)).toBe('btn_baJian_c|2')
})
