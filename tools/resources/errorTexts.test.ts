/*
 * Compares the status numbers of the server and of fights with the numbers for which the client
 * has words of its own. The overlap must be exactly the six listed, in this order, so a new
 * refusal that reuses such a number fails here.
 */
import { expect, test } from 'vitest'
import ownWords from '../../game/resource/config/server_error_code.json'
import { EntryRefusal } from '../../game/shared/fight'
import { Status } from '../../server/refusal'

test('players read why they were refused, and not what the client has to say of the same number', () => {
  const statuses = Object.values({ ...Status, ...EntryRefusal })
  const { loginGone, badParams, unknownRoute, wrongPassword, badAccount, recordLost } = Status
  // Of these players learn no more than the client knows.
  expect(statuses.filter((status) => Object.hasOwn(ownWords, status))).toEqual([
    loginGone,
    badParams,
    unknownRoute,
    wrongPassword,
    badAccount,
    recordLost,
  ])
})
