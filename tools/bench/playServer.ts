import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { grow } from '../../server/features/grow'
import { routes } from '../../server/routes'
import { startTestServer } from '../../server/testing'
import { gainExp } from '../../server/world/holdings'
import { addItem } from '../../server/world/player'

/** A game server as players start it, in a process of its own: whoever measures it must not keep it waiting. */
const folder = mkdtempSync(join(tmpdir(), 'game-'))
const game = await startTestServer({ stateFile: join(folder, 'state.json') })
const { players } = game.server.world

/** Somebody who has played for weeks: equipped, with a full bag and friends who are there too. */
routes['bench.begin'] = ({ player }) => {
  grow(player, 40)
  for (let id = 0; id < 300; id++) addItem(player, 20_000 + id, 1 + (id % 9))
  player.friends = [...players.keys()].slice(-30)
  return {}
}

/** What most requests come to: something is won, something is spent. */
routes['bench.play'] = ({ player, params }) => {
  player.i.sc += 100
  gainExp(player, 10)
  addItem(player, 20_000 + params.int('n'), 1)
  return {}
}

process.on('message', async () => {
  await game.close()
  rmSync(folder, { recursive: true })
  process.exit()
})
process.send!(game.url)
