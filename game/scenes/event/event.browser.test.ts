/*
 * Checks the base of event fights through a small panel of its own: where heads stand as the
 * layout changes, and how the fight ends or is left. Time is moved by hand, so layout, countdown
 * and answers take effect only when a test lets it pass.
 */
import { expect, test, vi } from 'vitest'
import { ConfirmDialog } from '../../../framework/ui/confirm'
import { UI } from '../../../framework/ui/ui'
import type { Fighter, HeadPlace } from '../../battle/fighter'
import { pass, playFights, snapshot, TestPlace, testPlayer } from '../../battle/panel/testing'
import { testClock } from '../../core/testing'
import { type FightRole, FightType, FightHeadType as Kind } from '../../shared/fight'
import { EventFightPanel } from './eventFightPanel'

const { tips } = playFights(
  () => ({ lv: 60, mainTask: { id: 60, do: 0 }, pvpSets: {} as any }),
  ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'],
)

const ended = vi.fn()

/** Guards above, players below, and a seat that one of them may hold. */
class Courtyard extends EventFightPanel {
  protected readonly question = 'main@actIsEnd'
  /**
   * With the clock at 1000 this leaves five seconds.
   */
  protected endsAt = () => 1005
  protected timeIsUp = ended

  /**
   * Whoever holds a seat counts as a boss here, and so takes no slot among the players below.
   */
  override isTopBoss = (role: Fighter) => role.type === Kind.Monster || !!role.status
  override getBossPos = (role: Fighter): HeadPlace => this.from(this.grp_up, role.status ? 300 : 0, 0)
  override getPos = (slot: number): HeadPlace => this.from(this.grp_down, slot * 150, 0)
}

function open(...players: FightRole[]): Courtyard {
  const scene = snapshot()
  scene.ps.push(...players)
  const place = new TestPlace(FightType.visitCapital)
  const panel = new Courtyard(place.type, scene, place, 'EventFightSkin')
  UI.showPanel(panel)
  pass(100)
  return panel
}

/**
 * Heads have coordinates inside `grp_1`, which may be moved and scaled, while the groups are
 * compared in those of the screen. Rounding takes away what the conversion leaves over.
 */
const onScreen = ({ x, y }: { x: number; y: number }, { grp_1 }: EventFightPanel) => {
  const { x: left, y: top } = grp_1.toGlobal(x, y)
  return [Math.round(left), Math.round(top)]
}

test('heads stand where the skin says, on screens of every height, and go along when its groups move', () => {
  const panel = open(testPlayer(6, { status: 1 }), testPlayer(7), testPlayer(8))
  for (const height of [1000, 1334, 1624]) {
    panel.height = height
    pass(300)
    const { grp_up, grp_down } = panel
    const at = (id: number) => onScreen(panel.getFighter(id)!, panel)
    // 6 has a seat and stands 300 to the right of the monster. The slots below go to the others
    // alone: 8 has slot 0 and 7 has slot 1, 150 further on.
    expect([1, 6, 8, 7].map(at)).toEqual([
      [grp_up!.x, grp_up!.y],
      [grp_up!.x + 300, grp_up!.y],
      [grp_down!.x, grp_down!.y],
      [grp_down!.x + 150, grp_down!.y],
    ])
  }
  // The screen keeps its size here: the changed position of the group alone must make the panel
  // place its heads again.
  for (const top of [400, 300]) {
    panel.grp_up!.top = top
    pass(20)
    expect(onScreen(panel.getFighter(1)!, panel)[1]).toBe(top)
  }
})

test('it is left by the button only after a question, and by itself when its time is over', async () => {
  testClock.set(1000)
  const panel = open()
  expect(panel.cop_top!.lbl_time!.text).toBe('00:00:05')
  // Beyond the five seconds, to show that the end is reported once and not again with later ticks.
  pass(6000)
  expect([ended.mock.calls.length, tips]).toEqual([1, []])
  const leave = vi.spyOn(panel, 'leaveBattle')
  // "yes" has to come last, as it leaves the fight. The other two must each let the question be
  // asked again in the next round.
  const answers = {
    no: (question: any) => question.callback('no'),
    // As the phone's back key does, or a boss's end.
    none: (question: any) => UI.remove(question),
    yes: (question: any) => question.callback('yes'),
  }
  for (const [name, answer] of Object.entries(answers)) {
    // The second press comes while the question is open and must not add another; both return
    // false, since nothing is left yet.
    expect([panel.onBack(true), panel.onBack(true)]).toEqual([false, false])
    const questions = UI.getUIComponentAll(ConfirmDialog)
    expect(questions.length).toBe(1)
    answer(questions[0])
    // The panel awaits the answer, so its effect shows only after pending promises have run.
    await vi.advanceTimersByTimeAsync(50)
    expect(leave.mock.calls.length).toBe(name === 'yes' ? 1 : 0)
  }
})
