/*
 * Walks one player through the quests in order, raising his level only when the road calls for it,
 * with chance replaced by a seeded die.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { questAt, quests } from '../../game/shared/world/quests'
import { enterGame } from './growth'
import { seeded } from './life'
import { Wanderer } from './wanderer'

afterEach(() => vi.restoreAllMocks())

test('every quest of the main road can be done alone by somebody of its level, and pays', async () => {
  const dice = seeded(1)
  vi.spyOn(Math, 'random').mockImplementation(() => dice(1_000_000) / 1_000_000)
  const game = await enterGame()
  const wanderer = new Wanderer(game)
  let lv = 1
  for (const quest of quests) {
    const { mainTask } = game.player.i
    expect(mainTask).toMatchObject({ id: quest.id, do: 0 })
    // Levels rise until the next one would begin beyond this quest. Passing the current task along
    // keeps growth from moving him to another quest.
    while (questAt(lv + 1) <= quest.id) game.grow(++lv, { mainTask: { ...mainTask } })
    wanderer.deaths = 0
    await wanderer.do(quest)
    expect(wanderer.deaths, `falls in quest ${quest.id}`).toBeLessThan(3)
    expect((await wanderer.ask('tk.f', { cId: quest.id })).awds).toMatchObject(quest.awards)
  }
  await game.close()
})
