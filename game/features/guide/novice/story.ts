/*
 * Builds the step lists of the guides shown before the player has a home: the opening film, the
 * naming scenes and the acted fight. The fight is moved on by bus events with pauses between them,
 * so its pace is set in this list. Film and naming end by passing on to the next guide, while the
 * fight closes the whole series. The opening steps are shared with the later guides as well.
 */
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { playStoryVoice } from '../../../core/audio/sounds'
import { GuideBit } from '../../../shared/guideBits'
import { GuideFightBuilder } from '../fight/guideFightBuilder'
import { OpeningVideoStep } from '../small/openingVideoStep'
import { FinishStep, GuideSwitchStep, NextGuideStep, SkipIfDoneStep } from '../steps/flowSteps'
import { GuideStep } from '../steps/guideStep'
import { ReportStep } from '../steps/reportStep'
import { endSeries, guideArray } from '../steps/series'
import { CountInStep, DelayStep, EventWaitStep, WaitBoxesStep } from '../steps/waitSteps'
import { FirstStoryScene } from '../story/firstStoryScene'
import { FourthStoryScene } from '../story/fourthStoryScene'
import { SecondStoryScene } from '../story/secondStoryScene'
import type { StoryScene } from '../story/storyScene'
import { ThirdStoryScene } from '../story/thirdStoryScene'
import type { TopStoryScene } from '../story/topStoryScene'
import { plotOf } from './plots'

/** All guides begin so: the server may stop them, and what is done is not shown again. */
export const begin = (bit: GuideBit, next?: GuideBit): GuideStep[] => [
  new GuideSwitchStep(),
  new SkipIfDoneStep(bit, next),
]

/**
 * The next guide is named twice, for a film that was done before and for one that ends now; both
 * must agree, or the two ways lead to different guides.
 */
export const film = (): GuideStep[] => [
  ...begin(GuideBit.video, GuideBit.name),
  new WaitBoxesStep(),
  new OpeningVideoStep(),
  new ReportStep(0, true),
  new NextGuideStep(GuideBit.name),
]

/** A scene whose end brings the next step. Skipped, it has told the guide to go elsewhere. */
class SceneStep extends GuideStep {
  /**
   * Takes a function instead of a scene, so that the scene is made when its turn comes and not
   * while the list is put together.
   */
  constructor(private readonly make: () => StoryScene) {
    super()
  }

  protected override onExecute(): void {
    // Disposing the step is what lets the next one begin. After a skip it must not happen, or the
    // following step would be set off besides the place the skip has led to.
    UI.runScene(this.make()).exit(({ _isSkip }: StoryScene) => _isSkip || this.dispose())
  }
}

/** One that says by itself when the guide may go on, and stays for its last moments. */
class TopSceneStep extends GuideStep {
  /**
   * The scene is handed the way to end this step, so the next one can begin while its box is still
   * open.
   */
  constructor(private readonly make: (done: () => void) => TopStoryScene) {
    super()
  }

  protected override onExecute(): void {
    // The fight's list has no CountInStep, so the run is counted in here.
    this.run.countIn()
    UI.openTopBox(this.make(() => this.dispose()))
  }
}

export function naming(): GuideStep[] {
  // Both scenes share this one plot, read when the list is built; only the first is also given the
  // guide's index.
  const { talks, roles } = plotOf(GuideBit.name)
  return [
    ...begin(GuideBit.name, GuideBit.fight2),
    new WaitBoxesStep(),
    new CountInStep(),
    new SceneStep(() => new FirstStoryScene(talks, roles, guideArray.indexOf(GuideBit.name))),
    new SceneStep(() => new SecondStoryScene(talks, roles)),
    new NextGuideStep(GuideBit.fight2),
  ]
}

const roundMs = 1200
/**
 * Twice the pause of a round: the four lines from 2 to 5 spoken in a row take 9.6 seconds.
 */
const talkMs = 2400

const wait = (ms: number) => new DelayStep(ms, false)
/**
 * The event's name is typed by `put` itself, so one unknown to the bus does not compile; the value
 * is not checked here.
 */
const tell = (event: Parameters<typeof put>[0], value?: unknown) => new FinishStep(() => put(event, value))
const round = () => tell('replay_one_step')
/**
 * Does not wait, so the next step follows at once and a round can run under the words. say(2, 4,
 * 'right') sends the key guide@fight2_2 for id 4.
 */
const say = (line: number, id: number, dir: 'left' | 'right') =>
  tell('guide_fight_talk', { talk: `guide@fight2_${line}`, id, dir })
/** A line that is heard to its end. */
const speak = (...line: Parameters<typeof say>) => [say(...line), wait(talkMs)]

/**
 * Words, voice and round start in one call. The text is translated here, whereas the other lines
 * send their key; the list then waits for guide_effect_done and not for a fixed time.
 */
function shout(): void {
  put('guide_skill_shout', { talk: tr('guide@skill1'), id: 1 })
  playStoryVoice('skill1_mp3')
  put('replay_one_step')
}

/** Each has its place: skipping leads to the report, and then past the last scenes. */
export function fight(): GuideStep[] {
  const { talks, roles } = plotOf(GuideBit.fight2)
  // The numbers of the lines belong to their text keys and not to their order: 9 is heard before
  // 8, and 8 runs along with a round.
  return [
    ...begin(GuideBit.fight2, GuideBit.collect),
    new GuideFightBuilder(),
    new EventWaitStep('scene_switch_done'),
    wait(roundMs),
    round(),
    wait(roundMs),
    round(),
    wait(roundMs),
    say(1, 1, 'left'),
    round(),
    wait(roundMs),
    tell('guide_fighter_appear', 1),
    round(),
    wait(roundMs),
    round(),
    ...speak(2, 4, 'right'),
    ...speak(3, 1, 'left'),
    ...speak(4, 3, 'left'),
    ...speak(5, 3, 'left'),
    ...speak(6, 2, 'right'),
    new FinishStep(() => {
      // All six are sent in one go and share the single pause behind them.
      for (let master = 0; master < 6; master++) put('replay_one_step')
    }),
    wait(roundMs),
    ...speak(7, 1, 'left'),
    tell('guide_boss_skill_pre'),
    wait(500),
    new FinishStep(shout),
    new EventWaitStep('guide_effect_done'),
    wait(roundMs),
    tell('guide_fighter_appear', 2),
    wait(roundMs),
    ...speak(9, 10, 'right'),
    say(8, 8, 'right'),
    round(),
    wait(roundMs),
    ...speak(10, 2, 'right'),
    ...speak(11, 3, 'left'),
    ...speak(12, 8, 'right'),
    ...speak(13, 8, 'right'),
    ...speak(14, 1, 'left'),
    tell('guide_boss_skill_pre'),
    wait(500),
    tell('replay_start'),
    new EventWaitStep('guide_fight2_done'),
    wait(roundMs),
    new ReportStep(guideArray.indexOf(GuideBit.fight2), true),
    new TopSceneStep((done) => new ThirdStoryScene(talks, roles, done)),
    new TopSceneStep((done) => new FourthStoryScene(talks, roles, done)),
    new HomeStep(),
  ]
}

/** The home is built; the other guides begin there. */
class HomeStep extends GuideStep {
  protected override onExecute(): void {
    // The run ends before the series does; the other way round, the home would come while this
    // guide still runs. Nothing follows in the list, so the step need not dispose itself.
    this.run.end()
    endSeries(true)
  }
}
