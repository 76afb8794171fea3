import { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { audioOutput } from '../../../engine/sound/audioOutput'
import { runFrame } from '../../../engine/time/frame'
import { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { getSocket } from '../../../framework/net/socket'
import { display } from '../../../framework/runtime/display'
import { UI } from '../../../framework/ui/ui'
import { openFight, startFights, TestPlace } from '../../../game/battle/panel/testing'
import { playAs, testClock } from '../../../game/core/testing'
import { FightHeadType, type FightLog, type FightRole } from '../../../game/shared/fight'
import type { Contest } from '../rows'
import { BareFight } from './bareFight'
import { withoutFilling } from './pictures'

const FIGHTERS = 24
/** As many of them as the scene has places for. */
const SHOWN = 15
const ME = 1000
const FRAMES = 60
/** Movies are built by promises: in a frame of the game all that can settle has done so. */
const settled = async () => {
  for (let turn = 0; turn < 10; turn++) await null
}

/** Timers of the fight go by its own clock, or it would be over in the time that the host's take. */
class Waiting {
  private readonly due = new Map<number, { at: number; act: () => void }>()
  private next = 1_000_000
  private readonly host = { setTimeout: globalThis.setTimeout, clearTimeout: globalThis.clearTimeout }

  hold(): void {
    const { due } = this
    const clearHost = this.host.clearTimeout
    const setTimeout = (act: () => void, ms = 0) => {
      due.set(++this.next, { at: testClock.ms + ms, act })
      return this.next
    }
    const clearTimeout = (id: number) => due.delete(id) || clearHost(id)
    Object.assign(globalThis, { setTimeout, clearTimeout })
  }

  run(): void {
    for (const [id, { at, act }] of this.due) if (at <= testClock.ms && this.due.delete(id)) act()
  }

  release(): void {
    Object.assign(globalThis, this.host)
  }
}

const waitsForMovies = (object: DisplayObject): boolean =>
  (object instanceof MoviePlayer && !object._mc) ||
  (object instanceof DisplayContainer && object.children.some(waitsForMovies))

/** A second of a full scene: everybody strikes twice, and the player with his ultimate. */
export async function setup(): Promise<Contest> {
  const finger = await startFights()
  withoutFilling(display.stage.canvas)
  // Without a connection the player's session would end after a while, and with it all that flies.
  Object.defineProperty(getSocket(), 'connected', { value: true })
  getSocket().request = () => new Promise(() => {})
  // A browser that is still silent lets sounds pass by the fight's clock. Heard ones last, and would pile up by the thousand.
  await audioOutput()?.suspend()
  testClock.set(5000)
  const wears = { fashion: [0, 0, 0], cardSkill: { atk: 4, def: 1 } }
  playAs({ uId: ME, lv: 40, mlv: 40, group: 1, pvpSets: { auto: 0 }, ...wears } as never)
  const fighter = (id: number): FightRole => ({
    id,
    uId: id,
    type: FightHeadType.Player,
    name: `侠${id}`,
    group: 1 + (id % 6),
    pos: 1 + (id % 8),
    hp: 1e9,
    maxHp: 1e9,
    lv: 40,
  })
  const ids = Array.from({ length: FIGHTERS }, (_, i) => i + 1)
  const panel = openFight(new TestPlace(), { ps: [...ids, ME].map(fighter), ms: [] })
  const waiting = new Waiting()
  let hp = 1e9

  const blow = (fId: number, tId: number, more: Partial<FightLog> = {}): FightLog => ({
    t: 1,
    fId,
    tId,
    hp: --hp,
    ht: 1234,
    ...more,
  })
  const second = async (seen?: () => void) => {
    waiting.hold()
    for (let frame = 0; frame < FRAMES; frame++) {
      testClock.ms += 1000 / FRAMES
      if (frame % 15 === 0) {
        const striking = ids.filter((id) => id % 2 === (frame / 15) % 2)
        const logs = striking.map((id) => blow(id, 1 + (id % SHOWN)))
        if (frame % 30 === 0) logs.push(blow(ME, 3, { cardSkLv: 4 }))
        panel.oneFight({ sceneId: 'main_201', ua: 1, logs })
      }
      waiting.run()
      await settled()
      runFrame()
      seen?.()
    }
    waiting.release()
  }
  // Movies load with their first play. Those that wait for it would all begin in the middle of what is measured.
  for (let i = 0; i < 4; i++) {
    await second()
    while (waitsForMovies(display.stage)) await new Promise((done) => setTimeout(done, 20))
  }
  await second()
  const bare = new BareFight()
  await second(() => bare.note())
  const replay = await bare.play()
  return {
    ours: () => second(),
    reference: replay.run,
    dispose() {
      UI.remove(panel)
      finger.dispose()
      replay.dispose()
    },
  }
}
