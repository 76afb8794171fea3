/*
 * Walks a new player through the opening guides twice on one shared page game: once undisturbed,
 * once with lost answers and restarts. Both runs leave the playing to findRoad.
 */
import { beforeAll, test } from 'vitest'
import { pageGame } from '../../../server/testing/page'
import { getUserField } from '../../core/player/userField'
import { session } from '../../core/session/currentSession'
import { findRoad, welcomeNewcomers } from './testNewcomer'

const game = pageGame('road')

beforeAll(() => welcomeNewcomers(game))

test('whoever does what the screen says comes from the first picture to the first blow of the first quest', () =>
  findRoad('led', 12))

test('so does he whose answers are lost, and who begins anew after every guide', async () => {
  await session.reload(true)
  const loseAnswers = () =>
    game.control({
      clearFaults: true,
      faults: ['u.f', 'u.z', 'u.a', 'u.l', 'cdn.a'].map((on) => ({ on, kind: 'drop', times: 1 })),
    })
  await loseAnswers()
  let guide: number | undefined
  // The first reading only sets the baseline. A change from 8 to 24, say, reloads the session and
  // arms the drops again, since each is set for one time.
  await findRoad('unlucky', 40, async () => {
    const now = getUserField('guide')
    if (now !== undefined && guide !== undefined && now !== guide) {
      await session.reload(true)
      await loseAnswers()
    }
    guide = now ?? guide
  })
  await game.control({ clearFaults: true })
})
