/*
 * Checks how entries of the configuration become steps and how these run. The first test taps
 * through a small guide that it has put into the table itself; the second only compares the kinds
 * of steps that are built.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { put } from '../../../../framework/runtime/events'
import { isGuideActive, setSessionValue } from '../../../core/session/sessionValues'
import { playAs, setTable } from '../../../core/testing'
import { FunKey } from '../../../shared/funKey'
import type { FunGuideEntry } from '../../../shared/tables'
import { boxNames, openBoxes, tapOn, testFeature } from '../../../ui/featureTest'
import type { GuideTalkView } from '../../../ui/guideTalk/guideTalkView'
import { FunGuide, stepsOf } from './funGuide'

const { pass } = testFeature(null, ['guide', 'npc'], ['npc', 'icon_adjust', 'main_task', 'param'])
const say = (talk: string): FunGuideEntry => ({ type: 1, talk })
const tap: FunGuideEntry = { type: 2, btn: 'guide_a', talk: '{task}' }

setTable('open_level', {
  [FunKey.gem]: {
    id: FunKey.gem,
    guide: [say('一'), say('二'), { type: 3, event: 'world_enter' }, say('三')],
  },
  [FunKey.guild]: { id: FunKey.guild },
})

beforeEach(() => playAs({ uNa: '江无名', guide: 2047 }))
afterEach(() => put('dispose_game'))

test('lines that follow each other are one talk, and the player is led as long as the guide runs', async () => {
  // A function without a guide returns before anything is counted in, so nobody is led.
  await FunGuide.show(FunKey.guild)
  expect(isGuideActive()).toBe(false)
  await FunGuide.show(FunKey.gem)
  await pass(50)
  const line = () => (openBoxes()[0] as GuideTalkView | undefined)?.lbl_talk.text
  const heard = [line()]
  // The first tap goes on to the second line and the next one closes the talk. The guide then
  // waits for its event, so it stays active with no box open.
  for (const _ of [1, 2]) {
    tapOn(openBoxes()[0]!)
    heard.push(line())
  }
  expect([heard, isGuideActive()]).toEqual([['一', '二', undefined], true])
  put('world_enter')
  await pass(50)
  expect(line()).toBe('三')
  tapOn(openBoxes()[0]!)
  expect([boxNames(), isGuideActive()]).toEqual([[], false])
})

test('who comes to the kitchen when his dish is done is not told to wait for it', () => {
  // With the dish done, the first entry leaves out the two after it, a tap and a line. Otherwise
  // both lines form one TalkStep between two clicks.
  const entries: FunGuideEntry[] = [{ type: 5, step: 2 }, tap, say('等着'), say('好了'), tap]
  const kinds = (key: FunKey) => stepsOf(key, entries).map((step) => step.constructor.name)
  const all = ['ClickStep', 'TalkStep', 'ClickStep']
  expect(kinds(FunKey.cooking)).toEqual(all)
  setSessionValue('cookdone', true)
  // For another function the same session value changes nothing.
  expect([kinds(FunKey.gem), kinds(FunKey.cooking)]).toEqual([all, all.slice(1)])
})
