/*
 * Builds the steps that bring a player to the map of the world or into the own sect from where he
 * is. Each way is a tree of conditions whose branches hold the taps needed from that place, down
 * to none for someone already inside the sect. The conditions are handed over as functions,
 * because the place must be asked for when the step is reached and not when the list is built.
 */
import { UI } from '../../../../framework/ui/ui'
import type { UIComponent } from '../../../../framework/ui/uiComponent'
import { openScene } from '../../../core/fight/fightScene'
import { getUserField } from '../../../core/player/userField'
import { setSessionValue } from '../../../core/session/sessionValues'
import { FightType } from '../../../shared/fight'
import { ModuleBehavior } from '../../../ui/views/moduleBehavior'
import type { FightDelegate } from '../../../world/delegates/fightDelegate'
import { CleanBoxClickStep, ClickStep } from '../steps/clickStep'
import { ConditionStep, FinishStep } from '../steps/flowSteps'
import type { GuideStep } from '../steps/guideStep'
import { DelayStep, EventWaitStep } from '../steps/waitSteps'

/** To the map of the world, from wherever the player is. */
export const toWorld = (talk = ''): GuideStep =>
  new ConditionStep(
    () => ModuleBehavior.getCurModule() !== 'world',
    [new CleanBoxClickStep('guide_menu_world', talk), new EventWaitStep('world_enter')],
    new DelayStep(500),
  )

/** Before the gate of the own sect. */
export function inMyGroupOut(): boolean {
  // The cast is unchecked: groupId and isIn are read only once fightType has shown a group fight,
  // so the order of these tests matters.
  const scene = openScene() as FightDelegate | null
  return scene?.fightType() === FightType.group && scene.groupId === getUserField('group') && !scene.isIn()
}

const enter = () => new CleanBoxClickStep('guide_btn_group_in')
const hasMenu = () => UI.getUIComponent<UIComponent>('MenuView')?.visible
/**
 * Both names count: for group 7 these are 'group' and 'group_7'.
 */
const isAtSect = () => ['group', `group_${getUserField('group')}`].includes(ModuleBehavior.getCurModule())

/** Into the own sect. */
export const toSect = (): GuideStep =>
  new ConditionStep(isAtSect, new ConditionStep(inMyGroupOut, enter()), [
    // Nobody asks whether the player really wants to go there.
    new FinishStep(() => setSessionValue('guide_click_group', 1)),
    new ConditionStep(
      inMyGroupOut,
      new ConditionStep(hasMenu, [new CleanBoxClickStep('guide_menu_group'), enter()], enter()),
      new ConditionStep(hasMenu, new CleanBoxClickStep('guide_menu_group'), [
        new CleanBoxClickStep('guide_btn_back_fight'),
        new ClickStep('guide_menu_group'),
      ]),
    ),
  ])
