/*
 * Sets up a file's tests by registering hooks: the stage opens once, while clock, player, tips and
 * scene are renewed before each test. The hooks fill the one returned object, so its `scene` and
 * `finger` are null until they have run and must be read inside a test.
 */
import { afterEach, beforeAll, beforeEach, vi } from 'vitest'
import { runFrame } from '../../../engine/time/frame'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { Movie } from '../../../framework/movie/movie'
import { display } from '../../../framework/runtime/display'
import { screens } from '../../core/session/screens'
import { playAs, testClock } from '../../core/testing'
import { openGameStage } from '../../ui/testing'
import { BareScene } from './testing'

/** Server seconds at which every test begins. */
export const NOW = 5000

const tables = ['monster', 'npc', 'item', 'mission_buff', 'kill_title', 'fashion', 'open_level', 'main_task']

/** A new scene for each test of the file, in whose time nothing passes by itself. Movies are over after a second. */
export function testScene(...more: string[]) {
  const kit = {
    scene: null! as BareScene,
    finger: null! as TestFinger,
    tips: [] as string[],
    pass(ms: number): void {
      // Goes in steps of at most 50 ms, so 120 runs as 50, 50 and 20, each with its own frame; the
      // clock moves first, so timers and frame already find the new time.
      for (; ms > 0; ms -= 50) {
        testClock.ms += Math.min(ms, 50)
        vi.advanceTimersByTime(Math.min(ms, 50))
        runFrame(false)
      }
    },
  }

  beforeAll(async () => {
    const { finger } = await openGameStage(['main', 'common', 'npc'], [...tables, ...more])
    kit.finger = finger
    vi.spyOn(Movie, 'fakeDB').mockReturnValue(true)
  })

  beforeEach(() => {
    // Only these four are faked; `Date` and promises stay real.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
    testClock.set(NOW)
    playAs({
      uId: 5,
      sId: 26,
      guildId: 7,
      lv: 30,
      mlv: 30,
      pvpSets: { atkRange: 0, crossAtkRange: 0 } as any,
    })
    // Emptied in place, so a reference taken earlier stays valid.
    kit.tips.length = 0
    screens.tooltip = (text) => void kit.tips.push(text)
    kit.scene = display.stage.addChild(new BareScene())
  })

  afterEach(() => {
    kit.scene.parent?.removeChild(kit.scene)
    vi.useRealTimers()
  })
  return kit
}
