/*
 * Saves a world's agenda, restores it into a second world and runs it there by hand. `said`
 * collects what the entries did, in order, and outlives both worlds.
 */
import { expect, test, vi } from 'vitest'
import { ServerClock } from '../clock'
import type { Game } from '../routes/route'
import { Agenda } from './agenda'
import { World } from './world'

declare module './agenda' {
  interface Due {
    say: { text: string }
  }
}

test('what is due happens once and in order, over a restart and beside failures', () => {
  const said: string[] = []
  Agenda.on('say', ({ text }, { world }) => {
    if (text === 'fail') throw new Error(text)
    said.push(text)
    // Second 0 is long past, yet `run` has already picked its due entries, so this one waits for
    // the next run.
    if (text === 'again') world.agenda.at(0, 'say', { text: 'later' })
  })
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const clock = new ServerClock()
  clock.set({ now: 1_000_000 })
  const first = new World(clock)
  // The clock stands near second 1000, so nothing is due until 20 seconds pass. Entries go in
  // unsorted; `run` sorts them by time.
  first.agenda.at(1010, 'say', { text: 'again' })
  first.agenda.at(1005, 'say', { text: 'fail' })
  first.agenda.at(1003, 'say', { text: 'one' })
  first.agenda.at(1004, 'say', { text: 'taken back' })
  first.agenda.cancel('say', ({ text }) => text === 'taken back')

  const world = new World(clock)
  world.restore(JSON.parse(JSON.stringify(first.state())))
  const game = { world, clock } as Game
  world.agenda.run(game)
  expect(said).toEqual([])
  clock.advance(20_000)
  world.agenda.run(game)
  expect(said).toEqual(['one', 'again'])
  world.agenda.run(game)
  world.agenda.run(game)
  expect(said).toEqual(['one', 'again', 'later'])
})
