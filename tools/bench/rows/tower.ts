import { resources } from '../../../engine/resource/resourceManager'
import { setClock } from '../../../engine/time/clock'
import { runFrame } from '../../../engine/time/frame'
import { getSocket } from '../../../framework/net/socket'
import { display } from '../../../framework/runtime/display'
import { JSONParseClass } from '../../../framework/ui/skins/jsonParseClass'
import { playAs } from '../../../game/core/testing'
import { NewTowerPanel } from '../../../game/features/newTower'
import { openGameStage } from '../../../game/ui/testing'
import type { Contest } from '../rows'
import { withoutFilling } from './pictures'
import { picturesNow, replayOf } from './recordedFrames'

const FRAMES = 60
/** How far a storey can be scrolled on the usual screen. */
const WAY = 1100

const wait = (ms: number) => new Promise((done) => setTimeout(done, ms))

/** A finger that draws a storey of the tower down and up again, with all who keep its floors. */
export async function setup(): Promise<Contest> {
  await openGameStage(
    ['main', 'common', 'base', 'ui', 'item'],
    ['tower_new', 'monster', 'item', 'level', 'open_level', 'icon_adjust'],
  )
  withoutFilling(display.stage.canvas)
  Object.defineProperty(getSocket(), 'connected', { value: true })
  getSocket().request = async () => ({ i: { f: 24, mf: 24, t: 0 }, ext: 9e9 }) as never
  JSONParseClass.setData(await resources.load('theme_newTower_json'))
  playAs({ uId: 1, lv: 60, nextDayTime: 9e9 })
  let time = 0
  setClock(() => time)
  const panel = await NewTowerPanel.show()
  const sweep = (seen?: () => void) => {
    for (let frame = -FRAMES; frame < FRAMES; frame++) {
      panel.gp_content.scrollV = (Math.abs(frame) / FRAMES) * WAY
      time += 1000 / 60
      runFrame()
      seen?.()
    }
  }
  // Pictures load when they first come into sight, and keepers step forward.
  for (let i = 0; i < 3; i++) {
    sweep()
    await wait(1500)
  }
  const frames: ReturnType<typeof picturesNow>[] = []
  sweep(() => frames.push(picturesNow()))
  const replay = await replayOf(frames)
  return { ours: () => sweep(), reference: replay.run, dispose: replay.dispose }
}
