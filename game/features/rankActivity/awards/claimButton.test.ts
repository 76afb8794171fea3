/*
 * Checks, state by state, how the claim button looks and what it answers when there is nothing to
 * claim.
 */
import { expect, test } from 'vitest'
import { RushTopState as State } from '../../../models/rushTop/rushTopModel'
import { claimFace, claimRefusal } from './claimButton'

// Each row holds a state, the standing where it differs from all false, the label with its `isOn`
// and `hasDot`, and the refusal. The refusal depends on the state alone, so voting rows have one
// too; the view opens the vote before it asks for a refusal.
test.each([
  [State.noReceive, { votes: false }, ['activity@btnTip3', false, false], 'main@activityTip1'],
  [State.noReceive, { votes: true }, ['activity@btnTip2', true, true], 'main@activityTip1'],
  [State.noReceive, { votes: true, hasVoted: true }, ['activity@btnTip2', true, false], 'main@activityTip1'],
  [State.settleTime, { votes: true }, ['activity@btnTip3', false, false], 'main@activityTip1'],
  [State.awdTime, { canClaim: true }, ['main@awd', true, true], undefined],
  [State.awdReceived, {}, ['main@awded', false, false], 'activity@activityTip3'],
  [State.rankLack, {}, ['main@awd', false, false], 'activity@activityTip1'],
  [State.noJoin, {}, ['main@awd', false, false], 'activity@activityTip2'],
  [State.noActivity, {}, ['main@awd', false, false], 'main@activityTip3'],
])('in state %i with %j the button is %j and refuses with %s', (state, standing, shown, refusal) => {
  const face = claimFace(state, { canClaim: false, votes: false, hasVoted: false, ...standing })
  expect([face.label, face.isOn, face.hasDot]).toEqual(shown)
  expect(claimRefusal(state)).toBe(refusal)
})
