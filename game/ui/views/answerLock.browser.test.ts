/*
 * Checks when a tap is held back because an earlier one still waits for its answer, and when it is
 * not. The tests share one stage, finger and button. Requests are reported straight to
 * loadingMask, and a mocked tap listener on the button tells whether a tap got through.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import type { Stage } from '../../../engine/display/stage'
import { newTestStage, plainTexture } from '../../../engine/display/testStage'
import { TouchEvent } from '../../../engine/display/touch'
import { Image } from '../../../engine/ui/image'
import { TestFinger } from '../../../engine/ui/testFinger'
import { loadingMask, quietly } from '../../../framework/net/loadingMask'
import { display } from '../../../framework/runtime/display'
import { put } from '../../../framework/runtime/events'
import type { SocketEntry } from '../../../framework/runtime/hooks'
import { holdTapsForAnswers } from './answerLock'

let stage: Stage
let finger: TestFinger
let button: Image
const opened = vi.fn()

beforeAll(async () => {
  stage = await newTestStage()
  display.stage = stage
  holdTapsForAnswers(stage)
  finger = new TestFinger(stage)
  button = stage.root.addChild(new Image(plainTexture('#888', 100)))
  button.addEventListener(TouchEvent.TAP, opened)
})

/**
 * Reports a request as sent. It stays unanswered until the returned entry is passed to onComplete.
 */
const ask = (route = 'ml.a', opts = {}): SocketEntry => {
  const call = { reqId: 1, route: { route, p: {} }, opts, time: 5 }
  loadingMask.onRequest(call)
  return call
}

/** Whether the next tap leads anywhere. */
function mayGoOn(): boolean {
  // Earlier taps must not count, only the one made here.
  opened.mockClear()
  finger.tap(10, 10)
  return opened.mock.calls.length > 0
}

test('who has tapped goes nowhere else until he is answered', () => {
  const calls: SocketEntry[] = []
  // As check boxes do, and buttons after it.
  button.once(TouchEvent.END, () => calls.push(ask()))
  // One tap thus sends two requests: ml.a when the finger is lifted, ml.b from the tap itself.
  opened.mockImplementationOnce(() => calls.push(ask('ml.b')))
  finger.tap(10, 10)
  expect(mayGoOn()).toBe(false)
  loadingMask.onComplete(calls[0]!)
  // However long it takes, the answer to ml.a alone frees nothing while ml.b is still open.
  finger.frames(180)
  expect(mayGoOn()).toBe(false)
  loadingMask.onComplete(calls[1]!)
  expect(mayGoOn()).toBe(true)
})

// The 31 frames outlast the 500 ms in which a request counts as asked for by the tap. The other
// cases ask within that time and must be let through for their own reason.
test.each([
  ['asked by itself', () => finger.frames(31) && ask()],
  ['asked for nobody', () => quietly(ask)],
  ['asked without a mask', () => ask('u.c', { mask: false })],
  ['a blow in a fight', () => ask('m.d')],
  ['asked by a player who has left', () => ask() && put('dispose_game')],
])('taps go on: %s', (_, begin) => {
  // A fresh tap, so that the request follows it closely unless the case waits.
  finger.tap(10, 10)
  begin()
  expect(mayGoOn()).toBe(true)
})
