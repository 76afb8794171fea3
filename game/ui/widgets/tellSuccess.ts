import type { TextParams } from '../../../framework/data/locale'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { ComponentType } from '../../../framework/ui/uiComponent'
import { isInCityScene } from '../../core/fight/fightScene'
import { CREAM } from '../../core/view/colours'

const look = { skinName: 'SuccessTipSkin', textColor: CREAM }
const lookInFight = { ...look, skinName: 'FightTipSkin' }

/** In the city people stand where the words would lie, and nobody above. */
const isFightInFront = () =>
  !!UI.getUIComponent('FightPanel')?.visible && !isInCityScene() && !UI.hasUIComponent(ComponentType.Box)

/**
 * On lacquer, above whatever was won, or below the heads of a fight. Plain tooltips lie on paper: they say why something cannot
 * be done.
 */
export const tellSuccess = (key: string, params?: TextParams): void =>
  tooltipTR(key, params, isFightInFront() ? lookInFight : look)
