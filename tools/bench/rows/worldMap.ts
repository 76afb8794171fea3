import { setClock } from '../../../engine/time/clock'
import { runFrame } from '../../../engine/time/frame'
import { getSocket } from '../../../framework/net/socket'
import { display } from '../../../framework/runtime/display'
import { put } from '../../../framework/runtime/events'
import { playAs } from '../../../game/core/testing'
import { buildHome } from '../../../game/home'
import { firstQuestOf } from '../../../game/shared/world/quests'
import { openGameStage } from '../../../game/ui/testing'
import type { Contest } from '../rows'
import { withoutFilling } from './pictures'
import { picturesNow, replayOf } from './recordedFrames'

const FRAMES = 30
const START = 500
/** Pixels that the map moves in a frame. */
const STEP = 40
const tables = [
  'open_level',
  'open_entrance',
  'level',
  'group_position',
  'param',
  'item',
  'activity',
  'system_info',
  'main_task',
  'map',
  'mission',
  'mission_region',
  'group',
  'system_preview',
  'kill_title',
]

const wait = (ms: number) => new Promise((done) => setTimeout(done, ms))

/** A finger that draws the map of the world under all its bars. */
export async function setup(): Promise<Contest> {
  const texts = ['main', 'common', 'base', 'ui', 'chat', 'item', 'maintask', 'gp']
  await openGameStage(texts, tables)
  withoutFilling(display.stage.canvas)
  Object.defineProperty(getSocket(), 'connected', { value: true })
  getSocket().request = async () => ({ l: [] }) as never
  const bag = { sc: 5000, gc: 300, phyInfo: { phy: 80, phyCd: 300, nextTime: 9e9 } }
  const mainTask = { id: firstQuestOf(30)!, do: 0 }
  playAs({
    uId: 1,
    name: '沈长风',
    lv: 60,
    mlv: 60,
    group: 0,
    guide: 2047,
    fp: 269,
    mainTask,
    ...bag,
  } as never)
  // Clouds, boats and bars move on in every frame, however long it takes.
  let time = 0
  setClock(() => time)
  await buildHome()
  await wait(3000)

  const sweep = (seen?: () => void) => {
    for (let frame = -FRAMES; frame < FRAMES; frame++) {
      put('scroll_world', START + Math.abs(frame) * STEP)
      time += 1000 / 60
      runFrame()
      seen?.()
    }
  }
  // Pictures and movies load when they first come into sight.
  sweep()
  await wait(3000)
  const frames: ReturnType<typeof picturesNow>[] = []
  sweep(() => frames.push(picturesNow()))
  const replay = await replayOf(frames)
  return { ours: () => sweep(), reference: replay.run, dispose: replay.dispose }
}
