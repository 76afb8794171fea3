import { tr } from '../../../framework/data/locale'
import { getUserField } from '../../core/player/userField'
import { isRed } from '../../core/scenes/redTips'
import { screens } from '../../core/session/screens'
import type { QuestRow } from '../../shared/world/rows'
import { TaskType } from '../../shared/world/taskType'
import { endOfWay, startGGotoByKey } from '../../ui/gotoPointer/gotoPointer'
import { toKeys } from '../../ui/gotoPointer/gotoSteps'
import { isHurt, isMasterBeaten } from './ownFighter'

/** What makes a player stronger at once: the badge that says so, and the controls that lead there. */
const growth = {
  装备穿戴: 'guide_menu_role,guide_btn_wear',
  武学升级: 'guide_menu_wuxue,guide_wuxue_qh_oneKey',
  装备强化: 'guide_menu_role,guide_tab_strength,guide_btn_equiplvup1',
  神兵强化: 'guide_menu_arm,guide_btn_arm_up',
}
const world = 'guide_menu_world_c'
/** Those that he can beat. */
const monsters = 'guide_monsters_c'

/** The power that a quest waits for; nothing once the player can beat whoever stands before its end. */
export function missingPower({ power = 0 }: QuestRow): number | undefined {
  return getUserField('fp') < power ? power : undefined
}

/**
 * Better clothes go first, but nobody leaves his quest in the middle for them. Whoever is still too weak takes every step
 * that is open to him.
 */
function growthDue(row: QuestRow): string | undefined {
  const isBegun = !row.power && getUserField('mainTask').do > 0
  const badges = missingPower(row) ? Object.keys(growth) : isBegun ? [] : ['装备穿戴']
  const due = badges.find((badge) => isRed(badge)) as keyof typeof growth | undefined
  return due && growth[due]
}

const isTooYoung = ({ fromLevel = 0 }: QuestRow): boolean => getUserField('lv') < fromLevel

/** It lies before him, and he has beaten who guards it: whoever goes for clothes now has to beat him again. */
const isAtHand = ({ type, goto }: QuestRow): boolean =>
  type === TaskType.special12 && !!goto && isMasterBeaten() && !!endOfWay(goto)

/** The quest itself is what the player should turn to next. */
export const isReadyFor = (row: QuestRow): boolean =>
  isAtHand(row) || (!missingPower(row) && !growthDue(row) && !isHurt())

/** Leads to where a quest is done, and nobody into a fight that he cannot win. */
export function goToQuest(row: QuestRow): void {
  if (!row.goto) return
  if (isAtHand(row)) {
    startGGotoByKey(toKeys(row.goto))
    return
  }
  if (isHurt()) {
    startGGotoByKey(world)
    return
  }
  const due = growthDue(row)
  const power = missingPower(row)
  if (!due && power) screens.tooltip(tr('main@questTraining', { num: power }))
  const way = due ?? (power || isTooYoung(row) ? monsters : undefined)
  startGGotoByKey(way ? `${world},${way}` : toKeys(row.goto))
}
