import { put } from '../../../../framework/runtime/events'
import { openScene } from '../../../core/fight/fightScene'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { getUserField } from '../../../core/player/userField'
import { statEvent } from '../../../core/report/statReport'
import { FightType } from '../../../shared/fight'
import { FunKey } from '../../../shared/funKey'
import { GuideBit } from '../../../shared/guideBits'
import { ClickStep } from '../steps/clickStep'
import { ConditionStep, FinishStep, NextGuideStep, SkipIfDoneStep } from '../steps/flowSteps'
import type { GuideStep } from '../steps/guideStep'
import { guideArray } from '../steps/series'
import { TalkStep, UnlockBoxStep } from '../steps/showSteps'
import {
  CountInStep,
  CountOutStep,
  DelayStep,
  EnterGameWaitStep,
  EventWaitStep,
  longestLock,
  PreDoneWaitStep,
  UnlockWaitStep,
  WaitBoxesStep,
} from '../steps/waitSteps'
import { companion } from './plots'
import { begin } from './story'
import { toSect, toWorld } from './ways'

const { i: unlocks } = FunUnlockManager

const say = (text: string) => new TalkStep([text], [{ t: companion }])
const over = (bit: GuideBit) =>
  new FinishStep(() => {
    statEvent({ type: guideArray.indexOf(bit) })
    put('one_guide_over')
  })

/** The first draw in the library of the own sect. Its function opens long after those of the guides behind it. */
export const draw = (): GuideStep[] => [
  ...begin(GuideBit.chouka, GuideBit.armSkin1),
  new UnlockWaitStep(FunKey.chouka1, GuideBit.armSkin1),
  new EnterGameWaitStep(),
  // Members begin in their training room, a box: as long as they stay there, nobody leads them.
  new WaitBoxesStep(),
  // Who has found the library by himself would be led to a draw that costs something.
  new SkipIfDoneStep(GuideBit.chouka, GuideBit.armSkin1),
  new CountInStep(),
  new UnlockBoxStep(FunKey.chouka1),
  toSect(),
  new ClickStep('guide_btn_groupCard_c'),
  new ClickStep('guide_btn_chouka', 'guide@choukaTip3').setProxy(),
  new EventWaitStep('chouka_awd_remove'),
  over(GuideBit.chouka),
  say('guide@choukaTip4'),
  new CountOutStep(),
  new NextGuideStep(GuideBit.armSkin1),
]

/** To the stones in the vault of swords, unless the player fights there. */
const toVault = (restMs: number): GuideStep =>
  new ConditionStep(
    () => [undefined, FightType.group].includes(openScene()?.fightType()),
    [
      new WaitBoxesStep(),
      new DelayStep(500),
      toWorld(),
      new ClickStep('guide_btn_map_c|3'),
      new ClickStep('guide_btn_wbfight'),
      new ClickStep('guide_btn_enter_jianzhong'),
      new DelayStep(restMs),
    ],
    new WaitBoxesStep(),
  )

/** A sword's skin is drawn from its stone and worn. */
export const blade = (): GuideStep[] => [
  ...begin(GuideBit.armSkin1, GuideBit.armSkin2),
  new PreDoneWaitStep(FunKey.armSkinBaJian),
  new EnterGameWaitStep(),
  new CountInStep(),
  toVault(1000),
  new ConditionStep(
    () => !unlocks.isOpen2(FunKey.armSkinBaJian),
    [new ClickStep('guide_btn_bajian_skin'), new EventWaitStep('bajian_skin_done')],
  ),
  new FinishStep(() => put('un_select_target')),
  say('guide@armSkinTip1'),
  new ConditionStep(
    () => !unlocks.isOpen(FunKey.armSkinBaJian),
    [
      new ClickStep('guide_main_task'),
      new EventWaitStep('common_reward_closed'),
      new DelayStep(100),
      new WaitBoxesStep(),
    ],
  ),
  new ClickStep('guide_myPlayerHead_c', 'guide@armSkinTip2'),
  new DelayStep(200),
  new ClickStep('guide_sb_rect', 'guide@armSkinTip3').setRect(),
  new ClickStep('guide_sb_wear', 'guide@armSkinTip4'),
  over(GuideBit.armSkin1),
  new CountOutStep(),
  new DelayStep(100),
  new NextGuideStep(GuideBit.armSkin2),
]

const stones = 3

/** One of the stones after the other, as many as the quest still asks for. */
const strike = (left = stones): GuideStep =>
  new ConditionStep(
    () => left > 0 && (getUserField('mainTask')?.do ?? 0) < stones,
    left > 0
      ? [
          new ClickStep('guide_select_fighter'),
          new EventWaitStep('guide_monster_killed', longestLock.fight),
          new DelayStep(200),
          strike(left - 1),
        ]
      : [],
  )

/** And used up on them. */
export const testStones = (): GuideStep[] => [
  ...begin(GuideBit.armSkin2),
  new EnterGameWaitStep(),
  new CountInStep(),
  toVault(1200),
  strike(),
  new FinishStep(() => statEvent({ type: guideArray.indexOf(GuideBit.armSkin2) })),
  say('guide@armSkinTip5'),
]
