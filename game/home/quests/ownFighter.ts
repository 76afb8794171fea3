import { UI } from '../../../framework/ui/ui'
import type { FightPanel } from '../../battle/panel/fightPanel'
import { LASTING_HEALTH } from '../../shared/world/lasting'

const isSeen = (is: (panel: FightPanel) => boolean): boolean =>
  UI.getUIComponentAll<FightPanel>('FightPanel').some((panel) => panel.visible && !!panel.my && is(panel))

/** Or lies there, beaten. */
export const isFighting = (): boolean => isSeen(({ my, _myTarget }) => !!_myTarget || my!.hp <= 0)

/** Whoever comes in anew has all his health. */
export const isHurt = (): boolean => isSeen(({ my }) => my!.hp < LASTING_HEALTH * my!.maxHp)

/** For a minute nobody guards what is behind him. */
export const isMasterBeaten = (): boolean => isSeen((panel) => panel.isBossDead())
