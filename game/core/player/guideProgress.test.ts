/*
 * Checks the guide questions against whole bit masks, one row for each state of progress.
 */
import { expect, test } from 'vitest'
import { playAs } from '../testing'
import {
  isChoukaGuidePending,
  isFight1GuideNext,
  isFight1GuidePending,
  isGuideDone,
  isNewPlayerGuide,
} from './guideProgress'

// From 70 to 66 only the 4 is lost, and the story is pending again because it needs both its bits.
// 1023 lacks 1024 and so is not everything; the extra 2048 does no harm.
test.each([
  [undefined, false, true, true, false, true],
  [2 + 4 + 64, false, false, true, true, true],
  [2 + 64, false, true, true, true, true],
  [1023, false, false, false, false, false],
  [2047, true, false, false, false, false],
  [2047 + 2048, true, false, false, false, false],
])('with the chapters %s done', (guide, done, story, fight, fightNext, draw) => {
  playAs({ guide })
  expect(isGuideDone()).toBe(done)
  expect(isNewPlayerGuide()).toBe(story)
  expect(isFight1GuidePending()).toBe(fight)
  expect(isFight1GuideNext()).toBe(fightNext)
  expect(isChoukaGuidePending()).toBe(draw)
})
