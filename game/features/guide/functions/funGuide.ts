/*
 * Turns the guide entries that the configuration holds for a function into a chain of steps and
 * sets it going. stepsOf translates the entries, formatSteps links the steps, and executing the
 * first one starts the run. The book of treasures has a chain of its own, with waits in front and
 * a click for each entry.
 */
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { isInWorldbossScene } from '../../../core/fight/fightScene'
import { setGameSetValue } from '../../../core/player/gameSet'
import { isRed } from '../../../core/scenes/redTips'
import { getSessionValue } from '../../../core/session/sessionValues'
import { FunKey } from '../../../shared/funKey'
import { type FunGuideEntry, FunGuideKind as Kind } from '../../../shared/tables'
import { ModuleBehavior } from '../../../ui/views/moduleBehavior'
import { inMyGroupOut } from '../novice/ways'
import { CleanBoxClickStep, ClickStep } from '../steps/clickStep'
import { ConditionStep, FinishStep } from '../steps/flowSteps'
import { cookingGuide, formatSteps } from '../steps/formatSteps'
import type { GuideStep } from '../steps/guideStep'
import { TalkStep } from '../steps/showSteps'
import {
  CountInStep,
  DelayStep,
  EnterGameWaitStep,
  EventWaitStep,
  UnlockWaitStep,
  WaitBoxesStep,
} from '../steps/waitSteps'

const boxPauseMs = 100
const voiceOf = (music?: string) => (music ? `guide_${music}` : '')

/** What is said about a control may name the quest that has brought the player here. */
function wordsFor(key: FunKey, talk = ''): string {
  // A function without a table row or a taskId names no quest, and {task} becomes empty. Otherwise
  // the quest before it is named: taskId 12 looks up 11, and order 3 there gives '3.' and the
  // quest's name.
  const { taskId } = getConfig('open_level_json', key) ?? {}
  const quest = taskId
    ? getConfig<{ order: number; name: string } | null>('main_task_json', taskId - 1)
    : null
  return tr(talk, { task: quest ? `${quest.order}.${tr(quest.name)}` : '' })
}

function clickStep(key: FunKey, entry: FunGuideEntry): ClickStep {
  const { btn = '', talk, ruo, cleanBox, role, music, square } = entry
  const Step = cleanBox ? CleanBoxClickStep : ClickStep
  const step = new Step(btn, wordsFor(key, talk), !ruo).setSound(voiceOf(music))
  if (role) step.setRole(role)
  return square ? step.setRect() : step
}

/** Lines that follow each other are one talk. */
function talkStep(lines: readonly FunGuideEntry[]): TalkStep {
  // Each role stands at the index of its line, so both lists must come from the same entries in
  // the same order.
  const roles = lines.map(({ role, music, topBox }) => ({ t: role, music: voiceOf(music), topBox }))
  return new TalkStep(
    lines.map(({ talk = '' }) => talk),
    roles,
  )
}

export function stepsOf(key: FunKey, entries: readonly FunGuideEntry[]): GuideStep[] {
  const steps: GuideStep[] = []
  let lines: FunGuideEntry[] = []
  /** Where it goes on when entries are left out. */
  let next = 0
  // Closes the talk collected so far. It must run before a step of another kind is added, and once
  // more at the end, or lines would come too late or be lost.
  const endTalk = () => {
    if (lines.length) steps.push(talkStep(lines))
    lines = []
  }
  for (const [at, entry] of entries.entries()) {
    if (at < next) continue
    if (entry.type === Kind.line) {
      lines.push(entry)
      continue
    }
    endTalk()
    if (entry.type === Kind.control) {
      const { badge, ckStat = 0 } = entry
      const step = clickStep(key, entry).setStat(ckStat)
      if (key === FunKey.role) step.setBox()
      // The badge is looked up when the condition is asked, whereas cookdone below is read while
      // the list is being built.
      steps.push(badge ? new ConditionStep(() => isRed(badge), step) : step)
    } else if (entry.type === Kind.event) steps.push(new EventWaitStep(entry.event ?? ''))
    else if (entry.type === Kind.boxes) steps.push(new DelayStep(boxPauseMs), new WaitBoxesStep(entry.num))
    else if (key === FunKey.cooking && getSessionValue('cookdone')) {
      console.log('跳过', entry.step)
      // Counts from the entry after this one: at 0, a step of 2 gives next = 3, so entries 1 and 2
      // are left out. Without a step nothing is.
      next = at + 1 + (entry.step ?? 0)
    } else console.log('正常引导')
  }
  endTalk()
  return steps
}

/** The first guides of single functions. */
export const FunGuide = {
  async show(key: FunKey): Promise<void> {
    const steps = stepsOf(key, getConfig('open_level_json', key)?.guide ?? [])
    if (!steps.length) return
    const { first } = await formatSteps(steps, key === FunKey.cooking ? cookingGuide : -1)
    // This step goes in front after the others have been linked, so it is given its run and its
    // successor by hand.
    const begin = new CountInStep()
    begin.run = first!.run
    begin.next = first
    begin.execute()
  },

  /** That of the book of treasures: asked for at every start, it begins once the book can be opened. */
  async qizhen(): Promise<void> {
    const { tujian } = FunKey
    const entries = getConfig('open_level_json', tujian)?.guide ?? []
    // Counting in comes after the waits, so the player does not count as led while the book is
    // still locked. The mark is set before the clicks, so a guide broken off halfway is marked as
    // well.
    const { first } = await formatSteps([
      new WaitBoxesStep(),
      new EnterGameWaitStep(),
      new UnlockWaitStep(tujian),
      new WaitBoxesStep(),
      new CountInStep(),
      new FinishStep(() => setGameSetValue(`guide_${tujian}`, 1)),
      new ConditionStep(
        () => ModuleBehavior.getCurModule() !== 'world' && (isInWorldbossScene() || inMyGroupOut()),
        new CleanBoxClickStep('guide_menu_world_c'),
      ),
      ...entries.map((entry) => clickStep(tujian, entry)),
    ])
    first?.execute()
  },
}
