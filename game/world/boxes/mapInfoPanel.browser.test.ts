import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { getConfig } from '../../../framework/data/tables'
import { getSocket } from '../../../framework/net/socket'
import { UI } from '../../../framework/ui/ui'
import type { UIComponent } from '../../../framework/ui/uiComponent'
import { getGameSetValue } from '../../core/player/gameSet'
import { setSessionValue } from '../../core/session/sessionValues'
import { changePlayer, playAs } from '../../core/testing'
import { serverNow, setServerTime } from '../../core/time/serverClock'
import { FightType } from '../../shared/fight'
import { openGameStage } from '../../ui/testing'
import { jumpTo } from '../router/jumpTo'
import { MapInfoPanel } from './mapInfoPanel'
import { PkWarningBox } from './pkWarningBox'

vi.mock('../router/jumpTo', { spy: true })
vi.mocked(jumpTo).mockResolvedValue('arrived')

/**
 * The tests lean on the tables here: the first boss of region 2 is entered without a question,
 * that of region 4 brings up the warning.
 */
const peaceful = 2
const contested = 4
const region = (id: number) => getConfig('mission_region_json', id)!

let finger: TestFinger
/** How the bosses are, by the mission. */
let records: Record<number, object>
let asked: string[]
/** Holds answers back until it is called. */
let answer: (() => void) | null

beforeAll(async () => {
  const tables = [
    'map',
    'mission',
    'mission_region',
    'monster',
    'worldboss',
    'item',
    'main_task',
    'open_level',
  ]
  ;({ finger } = await openGameStage(['main', 'common', 'base', 'item', 'mission', 'moster'], tables))
})

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  // Promises stay real, which is why `settle` is needed beside the moving of timers.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  vi.spyOn(getSocket(), 'request').mockImplementation(async (call) => {
    const { route } = call as { route: string }
    asked.push(route)
    // A request that finds `answer` set puts its own resolver there and waits, so the test lets it
    // go by calling `answer()`.
    if (answer) await new Promise<void>((resolve) => (answer = resolve))
    return { l: route === 'm.e' ? records : [] }
  })
  asked = []
  records = {}
  answer = null
  changePlayer()
  setServerTime(1_800_000_000)
  playAs({ uId: 1, lv: 60, mainTask: { id: 40, do: 0 } })
  vi.mocked(jumpTo).mockReset()
})

afterEach(() => {
  UI.clearBox()
  setSessionValue('in_fight', null)
  vi.useRealTimers()
})

const settle = async () => {
  // Ten turns of the promise queue let a chain of awaits run on without moving a timer.
  for (let i = 0; i < 10; i++) await null
}

function pass(ms: number): Promise<void> {
  vi.advanceTimersByTime(ms)
  // Sixty frames to the second: 1500 ms make 90 frames.
  finger.frames(Math.ceil((ms * 60) / 1000))
  return settle()
}

/** Skins are made over a few frames. */
const ready = <T extends UIComponent>(view: new () => T) =>
  vi.waitFor(
    () => {
      // While timers are faked, `waitFor` moves them on by its interval at each try, so opening
      // costs little of the polling time.
      finger.frames(1)
      const box = UI.getUIComponent<T>(view)
      expect(box?.isEnter && box.isSetSkin).toBe(true)
      return box!
    },
    { interval: 5 },
  )

async function open(id: number): Promise<MapInfoPanel> {
  // Not awaited, because `ready` must turn the frames in which the box comes up.
  void MapInfoPanel.show(region(id))
  return ready(MapInfoPanel)
}

test('shows the bosses as they are, and looks again only after an answer', async () => {
  const [first, second] = region(peaceful).missionId.map(({ missionId }) => missionId)
  const back = serverNow() + 30
  records = {
    [first!]: { id: first, onNum: 3, ms: [{ cId: 137, hp: 250, maxHp: 1000 }] },
    [second!]: { id: second, onNum: 4, ms: [{ cId: 138, hp: 0, maxHp: 1000, nextTime: back }] },
  }
  const box = await open(peaceful)
  const slots = [box.boss_1, box.boss_2]
  expect(slots.map((slot) => slot.grp_dead.visible)).toEqual(box.bosses.map(({ isAlive }) => !isAlive))
  expect(box.boss_1.pro_hp.value).toBe(250)
  expect(box.lbl_num.text).toContain('7')

  // Forgets what was asked while opening, so that just the polls are counted.
  asked = []
  // Serves as a mark that answers are to be held back; the next request swaps it for its resolver.
  // In the 6000 ms that follow the poll comes round several times, yet one request goes out.
  answer = () => {}
  await pass(2000)
  await pass(4000)
  expect(asked).toEqual(['m.e'])
  answer()
  // Without this the next request would be held back as well.
  answer = null
  await settle()
  await pass(2000)
  expect(asked).toEqual(['m.e', 'm.e'])
  UI.remove(box)
  // The poll belongs to the box and must end with it.
  await pass(5000)
  expect(asked).toEqual(['m.e', 'm.e'])
})

test('opens once for whoever taps twice, with the region wanted last', async () => {
  // Three wishes start before any answer is in, two here and one in `open`; the last one alone may
  // open a box.
  for (const id of [peaceful, contested]) void MapInfoPanel.show(region(id))
  const box = await open(contested)
  expect(UI.getUIComponentAll(MapInfoPanel)).toEqual([box])
  expect(box.region).toBe(region(contested))
})

test('lets nobody in who must wait, except where he stands already', async () => {
  const [first] = region(peaceful).missionId
  const id = first!.missionId
  records = { [id]: { id, cd: serverNow() + 20, ms: [{ cId: 137, hp: 9, maxHp: 1000 }] } }
  const box = await open(peaceful)
  expect(box.btn_go.enabled).toBe(false)
  // The player now stands in this region's own scene, so the 20 seconds still to wait no longer
  // count.
  setSessionValue('in_fight', { fightType: () => FightType.worldboss, groupId: peaceful })
  box.refreshView()
  expect(box.btn_go.enabled).toBe(true)
})

test('starts one way in at a time', async () => {
  const box = await open(peaceful)
  box.onFight()
  // Three seconds outlast the throttle of 1000 ms but not the lock of 5 seconds, so the next tap
  // does nothing. With 2500 ms more, 5.5 seconds have gone by and the tap counts.
  await pass(3000)
  box.onFight()
  expect(jumpTo).toHaveBeenCalledOnce()
  await pass(2500)
  box.onFight()
  expect(jumpTo).toHaveBeenCalledTimes(2)
  // Calls by hand what the panel wants done on arrival, which closes the box.
  vi.mocked(jumpTo).mock.lastCall![1]!()
  await pass(1000)
  expect(UI.hasUIComponent(MapInfoPanel)).toBe(false)
})

test('warns of other players until told to stop', async () => {
  const box = await open(contested)
  const warning = async () => {
    // Longer than the throttle of 1000 ms, which would otherwise swallow the tap.
    await pass(1500)
    box.onFight()
  }
  await warning()
  ;(await ready(PkWarningBox)).onNo()
  expect(jumpTo).not.toHaveBeenCalled()
  // A refusal gives the lock back, so this tap works though 5 seconds have not passed.
  await warning()
  const again = await ready(PkWarningBox)
  again.check_invite.selected = true
  again.checkChange()
  await pass(1000)
  expect(jumpTo).toHaveBeenCalledOnce()
  expect(getGameSetValue('warn_ignore')).toBe(1)
  // The second way in reported no arrival, so its lock has to run out before the last tap. That
  // tap finds the saved setting and goes in without a question.
  await pass(5000)
  await warning()
  expect(jumpTo).toHaveBeenCalledTimes(2)
})
