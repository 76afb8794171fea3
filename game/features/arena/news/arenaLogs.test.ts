/*
 * Checks how the best run is picked from the news and which text key a duel entry is told by.
 */
import { expect, test } from 'vitest'
import { type ArenaNews, DuelKind } from '../../../shared/arena'
import { bestRun, entryKey } from './arenaLogs'

const day = 86_400
const victory = (name: string, kill: number, time: number) => ({ win: name, kill, time }) as ArenaNews

// The day counts before the length: nine victories on day 4 lose to three on day 5. A single
// victory is no run.
test.each([
  ['no run yet', [victory('甲', 1, 5 * day)], undefined],
  [
    'the longest of the latest day',
    [victory('甲', 9, 4 * day), victory('乙', 2, 5 * day), victory('丙', 3, 5 * day)],
    '丙',
  ],
  ['the first of equals', [victory('甲', 3, 5 * day), victory('乙', 3, 5 * day)], '甲'],
])('the best run: %s', (_, news, name) => {
  expect(bestRun(news)?.win).toBe(name)
})

// Without atk, a challenge has keys of its own: 5 and 6 instead of 3 and 4.
test.each([
  [{ win: 1, atk: 1 }, 1],
  [{ win: 0, atk: 1, fType: DuelKind.challenge }, 2],
  [{ win: 1, atk: 0 }, 3],
  [{ win: 0, atk: 0, fType: DuelKind.ticket }, 4],
  [{ win: 1, atk: 0, fType: DuelKind.challenge }, 5],
  [{ win: 0, atk: 0, fType: DuelKind.challenge }, 6],
])('%j is told by story %i', (entry, story) => {
  expect(entryKey(entry as Parameters<typeof entryKey>[0])).toBe(`arena@infoKill${story}`)
})
