/*
 * Sets up two guides in the city: the player finds his bundle, and later beats his first enemy.
 * Each list waits, counts in, lets the lines of its plot be spoken, points at something to tap and
 * waits for the event that tells of success. It then counts out and names the next guide; the ones
 * about martial arts lie between these two.
 */
import { put } from '../../../../framework/runtime/events'
import { SpotStatEvent } from '../../../core/report/statEvents'
import { spotStat, statEvent } from '../../../core/report/statReport'
import { setSessionValue } from '../../../core/session/sessionValues'
import { GuideBit } from '../../../shared/guideBits'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'
import { ClickStep } from '../steps/clickStep'
import { FinishStep, NextGuideStep } from '../steps/flowSteps'
import type { GuideStep } from '../steps/guideStep'
import { ReportStep } from '../steps/reportStep'
import { guideArray } from '../steps/series'
import { TalkStep } from '../steps/showSteps'
import {
  CountInStep,
  CountOutStep,
  EnterGameWaitStep,
  EventWaitStep,
  longestLock,
  WaitBoxesStep,
} from '../steps/waitSteps'
import { plotOf } from './plots'
import { begin } from './story'

/** Whether the bundle lies in the street. */
function show(isThere: boolean): void {
  // The value is set before the event, so whoever redraws the city on it finds the new state: 1
  // for there, 0 for gone.
  setSessionValue('guide_collect', Number(isThere))
  put('guide_city_refresh')
}

/** The player's own bundle lies in the street. */
export function bundle(): GuideStep[] {
  const { talks, roles } = plotOf(GuideBit.collect)
  return [
    ...begin(GuideBit.collect, GuideBit.wuxueGet),
    new WaitBoxesStep(),
    new EnterGameWaitStep(),
    new CountInStep(),
    new TalkStep(talks.slice(0, 6), roles.slice(0, 6)),
    new FinishStep(() => show(true)),
    new ClickStep('guide_btn_collect'),
    new EventWaitStep('guide_collect_done', longestLock.answer),
    new FinishStep(() => {
      tellSuccess('guide@collectTip')
      show(false)
    }),
    new TalkStep(talks.slice(6), roles.slice(6)),
    new ReportStep(guideArray.indexOf(GuideBit.collect)),
    new CountOutStep(),
    new NextGuideStep(GuideBit.wuxueGet),
  ]
}

/** The first enemy: he is hit until he falls. */
export function ruffian(): GuideStep[] {
  const { talks, roles } = plotOf(GuideBit.fight1)
  return [
    ...begin(GuideBit.fight1, GuideBit.chouka),
    new WaitBoxesStep(),
    new EnterGameWaitStep(),
    new CountInStep(),
    new TalkStep(talks, roles),
    new ClickStep('guide_select_fighter'),
    new FinishStep(() => {
      // From here until the kill is heard, wait_guide_lvup stays at 1.
      spotStat({ type: SpotStatEvent.fightGuide })
      setSessionValue('wait_guide_lvup', 1)
    }),
    new EventWaitStep('guide_monster_killed', longestLock.fight),
    new FinishStep(() => {
      setSessionValue('wait_guide_lvup', 0)
      statEvent({ type: guideArray.indexOf(GuideBit.fight1) })
    }),
    new CountOutStep(),
    new NextGuideStep(GuideBit.chouka),
  ]
}
