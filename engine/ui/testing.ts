import { afterAll, afterEach, beforeAll, beforeEach } from 'vitest'
import type { Stage } from '../display/stage'
import { newTestStage } from '../display/testStage'
import { TestFinger } from './testFinger'

/** Empty before each test of the file that imports it. */
export let stage: Stage
/** A new one for each test, with its own time. */
export let finger: TestFinger

beforeAll(async () => {
  stage = await newTestStage()
})
beforeEach(() => {
  finger = new TestFinger(stage)
})
afterEach(() => {
  finger.dispose()
  stage.root.removeChildren()
})
afterAll(() => stage.dispose())
