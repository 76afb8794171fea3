/*
 * Runs small guides made of real steps against the event bus, with fake timers, and checks in
 * which order they speak. The step made by say writes a word into the shared array seen, and wait
 * holds a guide up until tell sends the event. Each test links its steps with formatSteps,
 * executes the first one and compares seen, often emptying it with splice(0) so that the next
 * check starts from nothing.
 */
import '../../../../framework/ombrel'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { newTestStage } from '../../../../engine/display/testStage'
import { on, put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { isGuideActive, resetSessionValues } from '../../../core/session/sessionValues'
import { playAs } from '../../../core/testing'
import { GuideBit } from '../../../shared/guideBits'
import {
  ConditionStep,
  FinishStep,
  GuideSwitchStep,
  NextGuideStep,
  OneStep,
  SkipIfDoneStep,
} from './flowSteps'
import { formatSteps } from './formatSteps'
import type { GuideStep } from './guideStep'
import { endSeries, series, startGuide } from './series'
import { CountInStep, DelayStep, EventWaitStep, UnlockWaitStep } from './waitSteps'

const seen: string[] = []
const say = (word: string) => new FinishStep(() => seen.push(word))
const wait = (event: string) => new EventWaitStep(event)
/**
 * Events such as x are made up for the tests; the cast is there for the type of the bus alone.
 */
const tell = (event: string) => put(event as 'btn_click')
/**
 * Advancing by 0 ms still lets pending promises go on, without letting time pass.
 */
const settled = () => vi.advanceTimersByTimeAsync(0)

/**
 * The list must not be empty: first and last are taken as given. The last step is returned, while
 * the chain may still be waiting.
 */
async function start(steps: GuideStep[], guide?: number): Promise<GuideStep> {
  const { first, last } = await formatSteps(steps, guide)
  first!.execute()
  return last!
}

beforeAll(async () => UI.setRoot((await newTestStage()).root))

beforeEach(() => {
  // Ends what the test before left waiting. It comes ahead of the other resets, so that whatever
  // it still sets or says is wiped by them.
  put('dispose_game')
  resetSessionValues()
  playAs({ guide: 0 })
  seen.length = 0
  series.lists = {}
  vi.useFakeTimers()
  vi.spyOn(console, 'log').mockImplementation(() => {})
})

test('steps follow each other within one call, and the last one tells its caller', async () => {
  const { first, last } = await formatSteps([say('a'), say('b'), say('c')])
  last!.setCallback(() => seen.push('end'))
  first!.execute()
  expect(seen).toEqual(['a', 'b', 'c', 'end'])
})

test('who skips a step is rid of it: what comes late does nothing', async () => {
  let late = () => {}
  const slow = new OneStep((done) => {
    late = done
  })
  slow.setCallback(() => seen.push('skipped'))
  const steps = [say('a'), slow, say('b'), say('report')]
  const { first } = await formatSteps(steps)
  // The skip leads from slow straight to the report, past b.
  slow.skipTo = steps[3]
  first!.execute()
  put('guide_skip_fight')
  // Both this late answer and the second skip reach a step that is already over: neither may start
  // b or repeat the report.
  late()
  put('guide_skip_fight')
  expect(seen).toEqual(['a', 'report', 'skipped'])
})

test('a step that nothing may skip goes on', async () => {
  await start([wait('x'), say('a')])
  put('guide_skip_fight')
  expect(seen).toEqual([])
  tell('x')
  expect(seen).toEqual(['a'])
})

test('a list within a step ends with it, also when that is skipped', async () => {
  const steps = [new ConditionStep(() => true, [wait('x'), say('inner')]), say('next'), say('end')]
  await start(steps)
  // Pending promises run first, so that the inner wait is already listening when x is sent.
  await settled()
  tell('x')
  expect(seen.splice(0)).toEqual(['inner', 'next', 'end'])
  const others = [new ConditionStep(() => true, [wait('x'), say('inner')]), say('next'), say('end')]
  const { first } = await formatSteps(others)
  first!.skipTo = others[2]
  first!.execute()
  await settled()
  // The inner wait is still open here. The skip must end it too, or x would go on to say inner.
  put('guide_skip_fight')
  tell('x')
  expect(seen.splice(0)).toEqual(['end'])
  await start([new ConditionStep(() => false, say('never')), say('after')])
  await settled()
  expect(seen).toEqual(['after'])
})

test('nothing goes on for a player who has left, and nobody is led any more', async () => {
  const done = vi.fn()
  series.done = done
  await start([new CountInStep(), new DelayStep(1000, false), say('late')])
  await start([new CountInStep(), say('second')])
  // Formatted but not yet executed: this guide starts later, just before the player leaves.
  const { first } = await formatSteps([new ConditionStep(() => true, say('unlinked'))])
  expect(isGuideActive()).toBe(true)
  first!.execute()
  put('dispose_game')
  expect(isGuideActive()).toBe(false)
  playAs({})
  // Twice the delay of 1000 ms, so a timer left over from the first guide would have fired by now.
  await vi.advanceTimersByTimeAsync(2000)
  endSeries()
  expect(seen).toEqual([])
  expect(done).not.toHaveBeenCalled()
})

test('one guide leads at a time, and lets the next one go on whatever ends it', async () => {
  const led = on('is_guiding', (isGuiding) => seen.push(String(isGuiding)))
  await start([new CountInStep(), wait('x')])
  await start([new CountInStep(), say('second'), wait('y')])
  await start([say('uncounted')])
  // The second guide is held at its CountInStep, while the third has none and speaks at once.
  expect(seen.splice(0)).toEqual(['true', 'uncounted'])
  tell('x')
  // The end of the first guide sends false; that lets the second count in, which sends true before
  // it speaks.
  expect(seen.splice(0)).toEqual(['false', 'true', 'second'])
  tell('y')
  expect(isGuideActive()).toBe(false)
  led.dispose()
})

test('a lock ends in time, and its step with it', async () => {
  await start([new EventWaitStep('never', 10), say('a')])
  // The lock is given in seconds: 10 become 10,000 ms, so the step still waits at 9,900 and is
  // over by 10,100.
  await vi.advanceTimersByTimeAsync(9900)
  expect(seen).toEqual([])
  await vi.advanceTimersByTimeAsync(200)
  expect(seen).toEqual(['a'])
})

test('where what a guide waits for was refused, quests may lead meanwhile', async () => {
  await start([new CountInStep(), wait('x'), say('after'), wait('y')])
  expect(isGuideActive()).toBe(true)
  // Just past the 60 seconds of longestLock.fight. A wait without a lock does not end then: the
  // run rests, and the step goes on listening.
  await vi.advanceTimersByTimeAsync(60_100)
  expect(isGuideActive()).toBe(false)
  tell('x')
  // The event resumes the run before its step ends, and the wait for y then keeps the guide
  // active.
  expect([seen, isGuideActive()]).toEqual([['after'], true])
})

test('guides follow each other, those done are passed over, and each begins once a login', async () => {
  playAs({ guide: GuideBit.wuxueGet, moduleOff: '' })
  const over = on('one_guide_over', () => seen.push('over'))
  series.lists = {
    [GuideBit.collect]: () => [say('collect'), new NextGuideStep(GuideBit.wuxueGet)],
    // This guide counts as done for the player set above, so the way leads from collect over it to
    // chouka.
    [GuideBit.wuxueGet]: () => [
      new SkipIfDoneStep(GuideBit.wuxueGet, GuideBit.chouka),
      new NextGuideStep(GuideBit.fight1),
    ],
    // It comes half an hour later: those behind it need not wait.
    [GuideBit.chouka]: () => [
      new UnlockWaitStep(11, GuideBit.armSkin1),
      say('chouka'),
      new NextGuideStep(GuideBit.armSkin1),
    ],
    [GuideBit.armSkin1]: () => [say('armSkin')],
  }
  // Keeps the function closed, so that UnlockWaitStep has to wait and nothing but an event with
  // its own key can end it.
  vi.spyOn(FunUnlockManager.i, 'isOpen1').mockReturnValue(false)
  await startGuide(GuideBit.collect)
  await settled()
  // While chouka waits for its function, its second argument starts armSkin1 in the meantime.
  expect(seen.splice(0)).toEqual(['collect', 'over', 'armSkin'])
  // 12 is not the awaited key and changes nothing; 11 is, and lets chouka speak.
  put('module_unlock', 12)
  put('module_unlock', 11)
  await startGuide(GuideBit.collect)
  await settled()
  // Neither the second start of collect nor the step after chouka repeats a guide that has already
  // begun.
  expect(seen).toEqual(['chouka'])
  over.dispose()
})

test('where guides are switched off the game goes on without them', async () => {
  const done = vi.fn()
  series.done = done
  playAs({ moduleOff: '100' })
  await start([new GuideSwitchStep(), say('never')])
  // Being switched off still counts as an end: whoever waits for the series is called once, and
  // then taken out of it.
  expect(done).toHaveBeenCalledOnce()
  expect([seen, series.done]).toEqual([[], undefined])
})
