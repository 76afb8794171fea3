/*
 * Opens the chapters' maps against a played server and checks what the player sees, where the
 * guide leads him and what the server is asked. The first test goes through the levels of each
 * chapter and compares the listeners and timers left over; the others play one rule of a single
 * map. The tests push changes with helpers such as one and several, let time go on with pass, and
 * then look at the panel, at map.asked and at the tips. Times are in server seconds, counted by a
 * variable that the tests share.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { DisplayObject } from '../../../engine/display/displayObject'
import { pendingTimers } from '../../../engine/time/timers'
import { bus, on, pull, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import type { FightPanel } from '../../battle/panel/fightPanel'
import { playFights } from '../../battle/panel/testing'
import { getUserField } from '../../core/player/userField'
import { setTable } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import { FightHeadBuffType, FightHeadType } from '../../shared/fight'
import { chapters } from '../../shared/world/chapters'
import { quests, TaskType } from '../../shared/world/quests'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import type { ChapterPanel11 } from './chapter11'
import type { ChapterPanel12 } from './chapter12'
import type { ChapterPanel17 } from './chapter17'
import type { ChapterPanel22 } from './chapter22'
import type { DisguiseChapterPanel } from './disguise'
import { openChapter, TestMap } from './testing'

const game = playFights(
  () => ({ lv: 60, mainTask: { id: 300, do: 0 }, pvpSets: { atkRange: 1 } as any }),
  ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'],
)
const { tips } = game
/**
 * The server's clock in seconds. Tests derive the end of buffs and timers from it; it begins at
 * 1000 again before each test, and pass moves it on.
 */
let seconds = 0
beforeEach(() => {
  seconds = 1000
  // The clock that frees what closed windows showed starts with the first of them, and then goes on.
  releaseFeatureRes()
  setTable('main_task', Object.fromEntries(quests.map((quest) => [quest.id, quest])))
})

/** Timers, frames and the server's clock go on together; answers arrive in between. */
async function pass(ms: number): Promise<void> {
  // Steps of at most 500 ms: pass(1200) goes 500, 500, 200. The server's clock is set before the
  // timers run, so a callback already reads the second at which its step ends.
  for (let left = ms; left > 0; left -= 500) {
    seconds += Math.min(left, 500) / 1000
    setServerTime(seconds)
    await vi.advanceTimersByTimeAsync(Math.min(left, 500))
    game.finger.frames(30)
  }
}

/**
 * Sums the listeners over the whole bus, so one left behind shows whatever event it was for.
 */
const heard = () => [...bus.lists.values()].reduce((sum, { items }) => sum + items.length, 0)

/** Quests that ask for somebody here and lead the player nowhere, or to somebody whom he cannot hit yet. */
function lostQuests(panel: FightPanel, mission: number): string[] {
  const here = quests.filter(({ missionId, type }) => missionId === mission && type === TaskType.RunTime5)
  return here.flatMap(({ id, text }) => {
    // Changes just the id in the player's own quest record; the guide then answers as if he were
    // at that quest.
    Object.assign(getUserField('mainTask'), { id })
    const target: unknown = pull('get_comp_by_name', 'guide_main_task_npc_c')
    const head = panel.monsterList.find(({ clickComp }) => clickComp === target)
    // A target that belongs to no head, such as a button, counts as open; a head must also be
    // selectable.
    const isOpen = !head || panel.canSelect(head.id)
    // Gives the text of the quest, so a failed comparison with the empty list names what is lost.
    return target instanceof DisplayObject && target.shown && isOpen ? [] : text
  })
}

/** Listeners and timers after the first chapters, which load what all others use as well. */
let usual: number[] = []

// The order of the chapters matters: those below 4 set the measure for the rest. Run alone, a
// later chapter would be compared with the empty list and fail.
test.each(chapters)(
  'chapter $g opens, leads to whom quests ask for, survives a broken connection, and leaves nothing behind',
  async (chapter) => {
    for (const { id } of chapter.levels) {
      const { panel } = openChapter(id)
      expect(panel.monsterList.length).toBeGreaterThan(0)
      await pass(100)
      expect(lostQuests(panel, id)).toEqual([])
      // Plays a renewed connection; the panel must still count as entered 400 ms later.
      put('socket_connected')
      await pass(400)
      expect(panel.isEnter).toBe(true)
      UI.remove(panel)
      // Pictures that others still show are looked for a moment after those of the panel were freed.
      await pass(500)
    }
    const left = [heard(), pendingTimers().length]
    // Each of the first chapters overwrites the last measure. From chapter 4 on both counts must
    // be equal to it, so a single listener or timer too many fails.
    if (chapter.g < 4) usual = left
    else expect(left).toEqual(usual)
  },
)

test('the way to an inner level leads past the boss who keeps its door shut', async () => {
  const { panel, one } = openChapter(801)
  await pass(100)
  const boss = panel.monsterList.find(({ userType }) => userType === FightHeadType.Boss)!
  // Asks anew at each call, as a pair: does the guide lead to the boss, and does it lead to the
  // button. Exactly one should be true.
  const leadsTo = () => {
    const target: unknown = pull('get_comp_by_name', 'guide_enter_mission_c|802')
    return [target === boss.clickComp, target === panel._btnView!.btn_enter]
  }
  expect(leadsTo()).toEqual([true, false])
  one(5080, { hp: 0 })
  await pass(3000)
  expect(leadsTo()).toEqual([false, true])
})

// The server's answer decides when the book comes back. Asked at second 1003, it says 1033; the
// test looks at 1003.5 and again at 1033.5, just past the end.
test('a torn book is read for three seconds, and rests for as long as the server says', async () => {
  const { panel, map, tap } = openChapter(3402)
  map.answer = () => ({ ts: Math.floor(seconds) + 30 })
  const book = panel.head(349)
  await tap(book)
  // The second tap falls into the reading and must not lead to a second question.
  await tap(book)
  await pass(2500)
  expect(map.asked).toEqual([])
  await pass(1000)
  expect([map.asked, book!.visible, !!panel.head(312)]).toEqual([[-1], false, true])
  await pass(30_000)
  expect([book!.visible, panel.head(312)]).toEqual([true, undefined])
})

// The level changes after two of the three seconds. By the end five have gone by, yet nothing was
// asked and the player's status is back at 0.
test('what was begun on one level counts for nothing on the other', async () => {
  const { panel, map, tap } = openChapter(3501)
  await tap(panel.head(357))
  await pass(2000)
  map.cId = 3502
  await pass(3000)
  expect([map.asked, panel._meInfo?.status]).toEqual([[], 0])
})

test('only one in the white clothes may enter, and the wrong disciples leave by themselves', async () => {
  const outside = openChapter<ChapterPanel17>(1701)
  outside.one(5170, { hp: 0 })
  await pass(3000)
  // With the boss down the guide leads to head 20016 first, and to the button once the player has
  // changed his look there.
  const leadsTo = (): unknown => pull('get_comp_by_name', 'guide_enter_mission_c|1702')
  expect([outside.panel.canSwitch(), leadsTo() === outside.panel.head(20016)!.clickComp]).toEqual([
    false,
    true,
  ])
  await outside.tap(outside.panel.head(20016))
  expect(leadsTo()).toBe(outside.panel._btnView!.btn_enter)
  expect([outside.panel.canSwitch(), outside.panel.my!.getUserInfo!.icon]).toEqual([true, 235])
  UI.remove(outside.panel)

  const { panel, one, sceneId } = openChapter<ChapterPanel17>(1702)
  // Due at second 1006, as 3000 ms have passed by now; the next pass ends at 1007. Then 5173 must
  // be off the record and 5174 in it.
  one(5173, { timeSpot: Math.floor(seconds) + 3, nextTime: 0 })
  await pass(4000)
  expect([panel.record(5173), panel.record(5174)?.id]).toEqual([undefined, expect.anything()])
  panel.bossAppear({ sceneId, ms: [{ id: 99, cId: 209, type: FightHeadType.Boss, hp: 9, maxHp: 9 }] })
  await pass(1000)
  expect(panel._data.ms.some(({ type }) => type === FightHeadType.PickMonster)).toBe(false)
})

// While the guard stands the healer waits at -300 and cannot be selected. A guard with status 1
// remains among the heads, so he has to be unseen, scaled to 0 and closed to taps, or he would
// still catch them.
test('a healer steps back behind his guard, and cannot be chosen there', async () => {
  const { panel, several, role } = openChapter(2302)
  const healer = panel.head(230)!
  await pass(300)
  expect([healer.x, healer.scaleX, panel.canSelect(healer.id)]).toEqual([-300, 1, false])
  several(233, { status: 1 })
  await pass(500)
  expect([healer.x, panel.head(233)!.visible, panel.canSelect(healer.id)]).toEqual([-240, false, true])
  expect(panel.getBossPos(role(233)).scale).toBe(0)
  expect(panel.head(233)!.img_click!.touchEnabled).toBe(false)
})

test('a window takes its time, and the shadow stays for as long as the light', async () => {
  const { panel, map, several, sceneId, tap } = openChapter(2302)
  await tap(panel.head(270))
  // The window is busy until second 1010. A tap at 1000.3 brings a tip and no question; one at
  // 1010.8 asks the second time.
  panel.onFightDataChange({ sceneId, timer: Math.floor(seconds) + 10 })
  await pass(300)
  tips.length = 0
  await tap(panel.head(270))
  expect([map.asked, tips]).toEqual([[-1], ['正在推开南窗……']])
  await pass(10_500)
  await tap(panel.head(270))
  expect(map.asked).toEqual([-1, -1])
  // The buff ends at 1030. At 1011.1 shadow and lit background are there, at 1032.1 both are gone.
  several(234, { buffs: [{ id: 44, duration: Math.floor(seconds) + 20 }] })
  await pass(300)
  expect([panel.head(237)!.visible, panel.bg_fight1!.source]).toEqual([true, 'bg_mission_2302_1_jpg'])
  await pass(21_000)
  expect([panel.head(237)!.visible, panel.bg_fight1!.source]).toEqual([false, 'bg_mission_2302_jpg'])
})

// Four chains: one goes with a tip of its own, then the other three go with the prisoner. The
// number of tips stays at 1, so the rest must fall without a word.
test('chains go one by one, and with the prisoner all at once', async () => {
  const { panel, sceneId, role, one } = openChapter<ChapterPanel22>(2202)
  const count = () => (panel as any).chains.chainCount
  expect(count()).toBe(4)
  tips.length = 0
  panel.userChange({ sceneId, action: 2, role: { id: role(5223).id } })
  await pass(400)
  expect([count(), tips.length]).toEqual([3, 1])
  one(225, { hp: 0, nextTime: 0 })
  await pass(400)
  expect([count(), tips.length]).toEqual([0, 1])
})

test('the cabinet that held the thief lets him out, and then all are gone', async () => {
  const map = new TestMap()
  // 157 is the thief's cId as doorHead knows it, here put into cabinet 5114 as the text that
  // connect holds.
  map.changes = { 5114: { connect: '157' } }
  const { panel, one, role, sceneId } = openChapter<ChapterPanel11>(1102, map)
  const cabinets = (panel as any).cabinets as Map<number, any>
  expect([cabinets.size, panel._btnView!.tzf_tip!.visible]).toEqual([5, true])
  const right = cabinets.get(Number(role(5114).id))
  // Two taps without a pause: the first marks the cabinet as touched, so the second must not ask
  // again.
  right.onTapHandler()
  right.onTapHandler()
  await pass(100)
  expect(map.asked).toEqual([role(5114).id])
  // With connect set, isBuff 1 takes the way on which somebody is let out, not the one of an empty
  // cabinet.
  one(5114, { isBuff: 1, nextTime: 0 })
  expect(right.img_box.source).toBe('img_mission_3_png')
  for (const cId of [5113, 5114, 5115, 5116, 5117])
    panel.userChange({ sceneId, action: 2, role: { id: role(cId).id } })
  panel.bossAppear({ sceneId, ms: [{ id: 99, cId: 157, type: FightHeadType.Boss, hp: 9, maxHp: 9 }] })
  await pass(1000)
  expect([cabinets.size, right.parent]).toEqual([0, null])
})

test('a boss flies into somebody else and out again, and his picture is released', async () => {
  const { panel, several, role } = openChapter<DisguiseChapterPanel>(1901)
  const boss = panel.head(206)!
  const decoy = panel.head(5193)!
  // The boss's isBuff holds the id of whoever hides him. At this moment he has just set off: his
  // head is already unseen, but the decoy keeps its own look until the flight is over.
  several(206, { isBuff: Number(role(5193).id) })
  expect([boss.visible, decoy.getUserInfo!.disguiseId ?? 0]).toEqual([false, 0])
  await pass(600)
  game.finger.frames(60)
  expect([boss.visible, decoy.getUserInfo!.icon, panel.eludeID]).toEqual([false, 242, decoy.id])
  several(206, { isBuff: 0 })
  game.finger.frames(200)
  await pass(500)
  expect([boss.visible, boss.x, decoy.getUserInfo!.icon]).toEqual([true, 0, 5193])
  // The texture may go only after the last fading copy, so null here shows that the whole trail
  // has come to its end.
  expect((panel as any).picture).toBeNull()
})

// One tap does three things: the panel counts him as disguised, the server is asked once with -1,
// and his head shows icon 20018.
test('a man goes disguised into the palace, and the server hears of it', async () => {
  const { panel, map, tap } = openChapter<ChapterPanel12>(1201)
  await tap(panel.head(20002))
  expect([panel.getIsDisguise(), map.asked, panel.my!.getUserInfo!.icon]).toEqual([true, [-1], 20018])
})

test('one holds out for a while; the next one can be asked again', async () => {
  const { panel, one, role, sceneId, map, tap } = openChapter(2002)
  await tap(panel.head(20008))
  // The timer starts at second 1000 and the tap comes at 1000.3. Taking the 0.3 off again gives
  // 1000, and 15 seconds more make the expected fadeTime 1015.
  panel.onFightDataChange({ sceneId, timer: Math.floor(seconds) })
  await pass(300)
  await tap(panel.head(20008))
  expect([map.asked, panel.head(20008)!.getUserInfo!.fadeTime]).toEqual([
    [role(20008).id],
    Math.floor(seconds - 0.3) + 15,
  ])
  // His fall must also set the timer back to 0, or the next one could not be asked.
  one(20008, { hp: 0, nextTime: 0 })
  await pass(300)
  expect([panel.record(20008), panel._data.timer]).toEqual([undefined, 0])
})

// Head 403 is absent until the boss bears buff 46. The first tap asks the server; with buff 45 on
// the player's own head the second brings a tip with the 30 seconds and no question.
test('a raging boss has something beside him that helps once', async () => {
  const { panel, several, map, tap } = openChapter(3902)
  expect(panel.head(403)).toBeUndefined()
  several(398, { buffs: [{ id: 46, duration: Math.floor(seconds) + 30 }] })
  await pass(100)
  await tap(panel.head(403))
  await pass(3000)
  expect(map.asked).toEqual([-1])
  panel.my!.customBuff(45, FightHeadBuffType.property_down, Math.floor(seconds) + 30)
  await tap(panel.head(403))
  await pass(3000)
  expect([map.asked, tips.at(-1)]).toEqual([[-1], expect.stringContaining('30')])
})

test('a formation grows weaker with each who falls', async () => {
  const { panel, one } = openChapter(1302)
  // The movies are keyed by how many still stand, so this lists the formations now in sight: 3,
  // then 2, and none for a single one.
  const shown = () => [...(panel as any).movies].filter(([, movie]) => movie.visible).map(([count]) => count)
  expect(shown()).toEqual([3])
  one(5133, { hp: 0, nextTime: 0 })
  await pass(500)
  expect(tips.at(-1)).toContain('两仪')
  // The tip is there after 500 ms; the picture of the smaller formation is given another second.
  await pass(1000)
  expect(shown()).toEqual([2])
  one(5134, { hp: 0, nextTime: 0 })
  await pass(500)
  expect(shown()).toEqual([])
})

test('luck opens a door, or the house is on its guard', async () => {
  const { panel, map, sceneId } = openChapter(2801)
  let switches = 0
  const heard = on('fight_switch_scene', () => switches++)
  // Does nothing here, so this panel cannot carry out a switch itself; the listener above counts
  // the event.
  panel.switchScene = async () => {}
  // Both tries ask the server, but only the answer with success 1 may put the event: two
  // questions, one switch.
  for (const success of [0, 1]) {
    map.answer = () => ({ success })
    await panel.selectTarget(-1, sceneId)
  }
  heard.dispose()
  expect([map.asked, switches]).toEqual([[-1, -1], 1])
})
