/*
 * Plays two quests in a real page against a test server, from login to the fight scene. Both tests
 * share the client, the player and the panel set up in `beforeAll`, so each starts by giving the
 * player the quest it needs.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { TouchEvent } from '../../../engine/display/touch'
import { display } from '../../../framework/runtime/display'
import { on, pull } from '../../../framework/runtime/events'
import { pageGame } from '../../../server/testing/page'
import { find, limit, logInAs, startClient } from '../../boot/login/testing'
import { getUserField } from '../../core/player/userField'
import { FirstViewMissionEntrance } from '../../world/firstView/firstViewMissionEntrance'
import { jumpTo } from '../../world/router/jumpTo'
import type { FightPanel } from '../panel/fightPanel'

const game = pageGame('questFights')
let panel: FightPanel

beforeAll(async () => {
  await startClient(game)
  await logInAs('xiaoyao')
  FirstViewMissionEntrance.setShown(2)
  jumpTo('main_201')
  panel = await find<FightPanel>('FightPanel')
  await vi.waitFor(() => expect(panel._hasInitView).toBe(true), limit)
})

/**
 * Sets the main quest on the server with its counters at 0, so that later progress can only come
 * from the test.
 */
const takeQuest = (id: number) =>
  game.control({ player: { uId: getUserField('uId'), set: { mainTask: { id, do: 0, pg: 0 } as never } } })

const reports = async () => {
  // Counts from the start of the log, so the number covers everything that ran before. The exact 0
  // and 1 expected below rely on no earlier reports.
  const { log } = await game.control({ log: { after: 0 } })
  return log!.filter(({ name }) => name === 'tk.e').length
}

test('what a quest asks to pick up lies in the scene; a touch ends the work, and only the whole work counts', async () => {
  await takeQuest(2)
  await vi.waitFor(() => expect(panel.getFighter('main_pick')).toBeTruthy(), limit)
  const pack = panel.getFighter('main_pick')!
  // The name that a guide asks for must lead to the clickable part of this same head.
  expect(pull('get_comp_by_name', 'guide_main_task_npc_c')).toBe(pack.clickComp)
  pack.onSelect()
  // 500 ms lie well within the 2000 that the work takes, so the touch interrupts it.
  await new Promise((done) => setTimeout(done, 500))
  display.stage.dispatchEvent(new TouchEvent(TouchEvent.BEGIN, true))
  // By now 2700 ms have passed since the start; a timer that had survived the touch would have
  // reported.
  await new Promise((done) => setTimeout(done, 2200))
  expect(await reports()).toBe(0)
  panel.getFighter('main_pick')!.onSelect()
  await vi.waitFor(async () => expect(await reports()).toBe(1), limit)
  await vi.waitFor(() => expect(panel.getFighter('main_pick')).toBeFalsy(), limit)
})

test('a monster falls under the blows of the player, and the quest counts it', async () => {
  await takeQuest(1)
  const uId = getUserField('uId')
  const fallen: unknown[] = []
  // Notes only those felled by this player, in case others die in the scene too.
  const ear = on('fighter_die', (_head, { tId }, by) => by === uId && fallen.push(tId))
  // Blows that reach a busy page too late take effect without a word: then the next monster tells.
  await vi.waitFor(
    async () => {
      // Selects a new monster only when there is no target, as repeated tries would otherwise keep
      // choosing anew. With its health set to 1, the next blow that lands is enough.
      if (!panel._myTarget) panel.getFighterByCId(5021, 'monster')!.onSelect()
      if (panel._myTarget)
        await game.control({ fight: { uId, who: Number(panel._myTarget), set: { hp: 1 } } })
      expect(fallen).not.toEqual([])
    },
    { ...limit, interval: 500 },
  )
  // The fall and the progress of the quest arrive separately, so the second is waited for by
  // itself.
  await vi.waitFor(() => expect(getUserField('mainTask').do).toBeGreaterThan(0), limit)
  ear.dispose()
})
