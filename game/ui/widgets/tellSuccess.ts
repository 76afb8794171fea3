import type { TextParams } from '../../../framework/data/locale'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { CREAM } from '../../core/view/colours'

const look = { skinName: 'SuccessTipSkin', textColor: CREAM }

/** On lacquer, above whatever was won. Plain tooltips lie on paper: they say why something cannot be done. */
export const tellSuccess = (key: string, params?: TextParams): void => tooltipTR(key, params, look)
