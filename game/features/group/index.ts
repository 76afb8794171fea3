import { put } from '../../../framework/runtime/events'
import { tellMissing } from '../../core/openers/bundles'

export { GroupBrotherChallengePanel } from './bouts/groupBrotherChallengePanel'
export { GroupNpcFightBox } from './bouts/groupNpcFightBox'
export { GroupRankPanel } from './ranks/groupRankPanel'

// What is still to come says so.
export const GroupQuitConfirm = { show: tellMissing }
export const GroupAttendConfirm = { show: tellMissing }
export const SelectGroupFightPanel = { enter: tellMissing }

/** Whoever trains stands in the courtyard as long as there are no rooms. */
export const TrainRoomPanel = { enter: (_room?: number): void => put('goto_module', 'group', true) }
