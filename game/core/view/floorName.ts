import { tr } from '../../../framework/data/locale'
import { STAGES, stageOf } from '../../shared/tower'

/** A floor of the tower, by its storey and its stage there. */
export const floorName = (floor: number): string =>
  tr('main@floor', { state: Math.ceil(floor / STAGES), lv: stageOf(floor) })
