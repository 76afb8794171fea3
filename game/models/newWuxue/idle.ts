import { getUserField } from '../../core/player/userField'
import { getVipValue } from '../offers/vip'

/** Idle training in a room of the sect. */

export const isHanging = (): boolean => (getUserField('hangId') ?? 0) > 0
export const getHangTs = (): number => getUserField('hangTs') ?? 0
/** The most seconds that count. */
export const getMaxSettleTime = (): number => getVipValue('time')
