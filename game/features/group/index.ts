import { put } from '../../../framework/runtime/events'

export { GroupBrotherChallengePanel } from './bouts/groupBrotherChallengePanel'
export { GroupNpcFightBox } from './bouts/groupNpcFightBox'
export { GroupAttendConfirm } from './membership/groupAttendConfirm'
export { GroupQuitConfirm } from './membership/groupQuitConfirm'
export { sgd } from './preview/selectGroupDelegate'
export { SelectGroupFightPanel } from './preview/selectGroupFightPanel'
export { GroupRankPanel } from './ranks/groupRankPanel'

/** Whoever trains stands in the courtyard as long as there are no rooms. */
export const TrainRoomPanel = { enter: (_room?: number): void => put('goto_module', 'group', true) }
