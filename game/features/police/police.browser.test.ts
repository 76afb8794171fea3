/*
 * Goes from the constable's talk through both lists to the chase, with the real boxes and prepared
 * answers. Chases and tips are written down instead of carried out, and `isOpen` locks or unlocks
 * the feature. `panel` and `page` look up what is on top at that moment, so they have to be called
 * again after each change.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { tooltip, tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { PropModel } from '../../core/items/propModel'
import { playAs } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import { boxNames, openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import type { TalkPanel } from '../../ui/talk/talkPanel'
import { chaseTarget } from '../../world/router/chaseTarget'
import { show } from './constableOffice'
import type { KillerContainerPanel } from './killerContainerPanel'

const chases: unknown[][] = []
// Vitest lifts this call above the imports, so the feature gets the wrapped function as well;
// `spy` keeps the real exports until one is given another implementation.
vi.mock('../../world/router/chaseTarget', { spy: true })
vi.mocked(chaseTarget).mockImplementation(async (...about) => {
  chases.push(about)
  return 'arrived'
})

const tips: string[] = []
vi.mock('../../../framework/ui/tooltip', { spy: true })
/**
 * With `tooltipTR` replaced too, nothing is translated, and such a tip is recorded by its key.
 */
const tell = (text: string) => void tips.push(text)
vi.mocked(tooltip).mockImplementation(tell)
vi.mocked(tooltipTR).mockImplementation(tell)

const NOW = 1_800_000_000
const tables = ['npc', 'mission', 'kill_title', 'item', 'open_level', 'group_position', 'icon_adjust']
const { answers, pass } = testFeature(null, ['police', 'npc', 'mission'], tables)
const isOpen = vi.spyOn(FunUnlockManager.i, 'isOpen')

beforeEach(() => {
  cache.reset()
  playAs({ uId: 7, sId: 1, lv: 60, kill: 0, gc: 100 })
  setServerTime(NOW)
  isOpen.mockReturnValue(true)
  vi.spyOn(PropModel, 'getNum').mockReturnValue(100)
  // Emptied in place, since the mocks go on pushing into these same arrays.
  chases.length = tips.length = 0
})

const person = { name: '甲', online: 1, fp: 10, lv: 50, sId: 1, acTime: NOW, isHide: 0, stage: 'main_301' }
const panel = () => openBoxes().at(-1) as KillerContainerPanel
const page = () => panel().container.getChildAt(0) as any

// One case for each mix of the two names, present or missing; the first also has a name that looks
// like markup and must come out as written.
test.each([
  [{ kill: '<b>', bounty: '乙' }, '近来<b>杀人如麻，多亏乙'],
  [{ kill: '丙' }, '丙杀人如麻，至今'],
  [{ kill: '', bounty: '乙' }, '乙擒凶最多'],
  [{}, '城中太平，既无恶徒'],
])('the constable tells of %j, and leads to his lists', async (l, words) => {
  answers['by.a'] = () => ({ l })
  // While the feature is locked, even the direct way opens no box.
  isOpen.mockReturnValue(false)
  await show()
  expect(boxNames()).toEqual([])
  isOpen.mockReturnValue(true)
  await show(false)
  // The second call finds its page still standing and changes the words there, so one talk is open
  // and not two.
  await show(false)
  await pass(100)
  const talk = panel() as unknown as TalkPanel
  expect([boxNames(), talk.lbl_talk.text.startsWith(words)]).toEqual([['TalkPanel'], true])
  tapOn(talk.btn_1)
  expect(boxNames()).toEqual(['KillerContainerPanel'])
})

test('a list that comes after another tab was chosen is not shown', async () => {
  // Holds the killers' answer back until the test calls this, which makes sure that the enemies
  // come first.
  let answer!: () => void
  answers['by.c'] = () =>
    new Promise(
      (resolve) => (answer = () => resolve({ l: [{ ...person, uId: 1, status: 1, kill: 200 }], i: 2 })),
    )
  answers['uem.c'] = () => ({ l: [{ ...person, uId: 2, bnum: 0 }] })
  await show()
  await pass(100)
  panel().tab.selectedIndex = 1
  panel().tab.dispatch('change')
  await pass(100)
  answer()
  await pass(100)
  expect([panel().container.numChildren, page().constructor.name]).toEqual([1, 'EnemyListView'])
  // This enemy may not be paid back: the tap ends in a tip and no chase is begun.
  tapOn(page().list.getChildAt(0).btn_kill)
  expect([tips, chases]).toEqual([['police@tip5'], []])
})

test('killers are arrested where they stand', async () => {
  answers['by.c'] = () => ({ l: [{ ...person, uId: 1, status: 1, kill: 200 }], i: 2 })
  await show(true, 'killer')
  await pass(100)
  tapOn(page().list.getChildAt(0).btn_catch)
  // The chase is given stage, id, kind and name; the 2 is `ChaseKind.arrest`.
  expect([page().lbl_num.text, page().grp_no_one.visible, chases]).toEqual([
    '2',
    false,
    [['main_301', 1, 2, '甲']],
  ])
  UI.remove(panel())
  answers['by.c'] = () => ({ l: [], i: 0 })
  await show()
  await pass(100)
  expect(page().grp_no_one.visible).toBe(true)
})
