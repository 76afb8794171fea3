import type { TextParams } from '../../../framework/data/locale'
import { tooltipTR } from '../../../framework/ui/tooltip'

const look = { skinName: 'SuccessTipSkin', textColor: 0x221a16 }

/** In ink on paper, above whatever was won. Plain tooltips are red: they say why something cannot be done. */
export const tellSuccess = (key: string, params?: TextParams): void => tooltipTR(key, params, look)
