/*
 * Checks the timing of CookTalk with a fake clock and plain objects for bubble and label: the
 * first wait, the turns of the lines, cheering, and separate progress for two cooks.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { getLocale } from '../../../../framework/data/locale'
import { testClock } from '../../../core/testing'
import { CookTalk } from './cookTalk'

const [HER, OTHER] = [1001, 1002]
let bubble: { visible: boolean }
let label: { text: string }
let talk: CookTalk

beforeEach(() => {
  vi.useFakeTimers()
  getLocale().add({ module: 'cook', npcTalk1: '1', npcTalk2: '2', npcTalk3: '3' })
  testClock.ms = 0
  testClock.set(1000)
  bubble = { visible: true }
  label = { text: '' }
  talk = new CookTalk(bubble as any, label as any)
})

/**
 * Clock and timers move together second by second, so that each callback finds the time at which
 * it was due.
 */
function pass(seconds: number): string {
  for (let i = 0; i < seconds; i++) {
    testClock.ms += 1000
    vi.advanceTimersByTime(1000)
  }
  return bubble.visible ? label.text : ''
}

test('she says her two lines by turns, and cheers at once when the fire is fed', () => {
  talk.watch(HER)
  expect(pass(14)).toBe('')
  expect(pass(2)).toBe('1')
  expect(pass(5)).toBe('')
  expect(pass(28)).toBe('')
  expect(pass(2)).toBe('2')
  expect(pass(35)).toBe('1')
  talk.cheer(HER)
  talk.watch(HER)
  expect(pass(0)).toBe('3')
  expect(pass(35)).toBe('2')
})

test('each of them goes on where she was', () => {
  talk.watch(HER)
  pass(16)
  talk.watch(OTHER)
  expect(pass(0)).toBe('1')
  expect(pass(36)).toBe('2')
  // Her first line began at 15 s. Now it is 52 s, more than 35 s later, so her second line is due
  // at once.
  talk.watch(HER)
  expect(pass(0)).toBe('2')
  talk.dispose()
  expect(pass(60)).toBe('')
})
