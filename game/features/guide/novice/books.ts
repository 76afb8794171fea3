/*
 * Sets up three guides in a row: the first martial arts are received, one is strengthened, then
 * all of them. Each function returns a fresh list in the order of play, with talks and clicks
 * between CountInStep and CountOutStep, and NextGuideStep at the end to name the guide that
 * follows. Reports and changes sit inside FinishStep until their turn comes. A session value ties
 * the last two together: the second guide marks the books as open, and the third opens them only
 * where that mark is missing.
 */
import { pull } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { SpotStatEvent } from '../../../core/report/statEvents'
import { spotStat, statEvent } from '../../../core/report/statReport'
import { getSessionValue, setSessionValue } from '../../../core/session/sessionValues'
import { GuideBit } from '../../../shared/guideBits'
import { collectTextures } from '../../../ui/memory/textureCollector'
import { CleanBoxClickStep, ClickStep } from '../steps/clickStep'
import { ConditionStep, FinishStep, NextGuideStep } from '../steps/flowSteps'
import type { GuideStep } from '../steps/guideStep'
import { ReportStep } from '../steps/reportStep'
import { guideArray } from '../steps/series'
import { TalkStep } from '../steps/showSteps'
import {
  CountInStep,
  CountOutStep,
  DelayStep,
  EnterGameWaitStep,
  EventWaitStep,
  longestLock,
  WaitBoxesStep,
} from '../steps/waitSteps'
import { companion, plotOf } from './plots'
import { begin } from './story'

/**
 * The report is wrapped in a function, so it goes out when the chain gets there and not when the
 * list is built.
 */
const spot = (type: number) => new FinishStep(() => spotStat({ type }))
/**
 * What is reported is the guide's position in guideArray, not its bit, so a new order there would
 * change the numbers in the statistics.
 */
const reached = (bit: GuideBit) => new FinishStep(() => statEvent({ type: guideArray.indexOf(bit) }))

/** The first martial arts. */
export function books(): GuideStep[] {
  const { talks, roles } = plotOf(GuideBit.wuxueGet)
  return [
    ...begin(GuideBit.wuxueGet, GuideBit.wuxueQianghua),
    new WaitBoxesStep(),
    new EnterGameWaitStep(),
    new CountInStep(),
    new TalkStep(talks, roles),
    new ReportStep(guideArray.indexOf(GuideBit.wuxueGet), true),
    // Until the player has seen what he got.
    new WaitBoxesStep(),
    spot(SpotStatEvent.firstWuxue),
    new FinishStep(() => UI.clearBox()),
    new CountOutStep(),
    new NextGuideStep(GuideBit.wuxueQianghua),
  ]
}

/**
 * Names both a session value and an event. The value becomes 1 after the click on the
 * strengthening button, the chain waits for the event, and then the value goes back to 0, or it
 * would stay set after this guide.
 */
const landed = 'wuxue_qianghua_guide_1'
/** The books lie open: the next guide goes on in them. */
const isOpen = 'in_upwuxue'
/**
 * Two guides use this click, and each call makes a new step, since a step belongs to one chain. In
 * the second guide it is always part of the chain, in the third only under a condition.
 */
const openBooks = () => new CleanBoxClickStep('guide_menu_wuxue', 'guide@wuxueQianghua1')

/** One of them is strengthened. */
export const strengthen = (): GuideStep[] => [
  ...begin(GuideBit.wuxueQianghua, GuideBit.wuxueQianghua1),
  new WaitBoxesStep(),
  new EnterGameWaitStep(),
  new CountInStep(),
  new FinishStep(collectTextures),
  openBooks(),
  spot(SpotStatEvent.wuxueGuide1),
  new ClickStep('guide_wuxue_item1', 'guide@wuxueQianghua2'),
  spot(SpotStatEvent.wuxueGuide2),
  new ClickStep('guide_wuxue_qianghua', 'guide@wuxueQianghua3').setProxy(),
  spot(SpotStatEvent.wuxueGuide3),
  new FinishStep(() => setSessionValue(landed, 1)),
  new EventWaitStep(landed, longestLock.answer),
  new FinishStep(() => setSessionValue(landed, 0)),
  new ClickStep('guide_wuxue_close'),
  reached(GuideBit.wuxueQianghua),
  new FinishStep(() => setSessionValue(isOpen, 1)),
  new CountOutStep(),
  new NextGuideStep(GuideBit.wuxueQianghua1),
]

/** Then all of them at once, and back to where somebody waits for a fight. */
export const strengthenAll = (): GuideStep[] => [
  ...begin(GuideBit.wuxueQianghua1, GuideBit.fight1),
  new CountInStep(),
  new ConditionStep(
    () => getSessionValue(isOpen) !== 1,
    [new WaitBoxesStep(), new EnterGameWaitStep(), openBooks()],
  ),
  new ClickStep('guide_wuxue_qh_oneKey', 'guide@wuxueQianghua4').setProxy(),
  new DelayStep(500),
  reached(GuideBit.wuxueQianghua1),
  spot(SpotStatEvent.wuxueGuide4),
  new TalkStep(['guide@wuxueQianghua5'], [{ t: companion }]),
  new ConditionStep(
    () => pull('guide_can_back_fight', false),
    new ClickStep('guide_btn_back_fight'),
    new ClickStep('guide_menu_world'),
  ),
  new CountOutStep(),
  new NextGuideStep(GuideBit.fight1),
]
