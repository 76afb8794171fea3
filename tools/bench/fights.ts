import { FightHeadType } from '../../game/shared/fight'
import { chapters } from '../../game/shared/world/chapters'
import { mapOf } from '../../server/fight/maps'
import { TestFights } from '../../server/fight/testing'
import { encodeFrame } from '../../server/socket/frames'

const PLACES = 20
const PLAYERS = 5
const SLICES = 5
const SECONDS = 4

/** Milliseconds that one second of fights takes, with every push as it goes out on the line. */
export function secondOfFights(): number {
  // The first time the engine is still finding its way.
  busyGame().pass(SLICES * SECONDS)
  const game = busyGame()
  const slices = Array.from({ length: SLICES }, () => {
    const begin = process.cpuUsage()
    game.pass(SECONDS)
    const { user, system } = process.cpuUsage(begin)
    return (user + system) / 1000 / SECONDS
  })
  // What else the machine does only ever adds.
  return Math.min(...slices)
}

function busyGame(): TestFights {
  const game = new TestFights()
  game.push = (_, type, data) => void encodeFrame({ type: 4, r: 'mp', d: { t: type, d: data } })
  const maps = chapters.flatMap(({ levels, lv }) => levels.map(({ id }) => ({ id, lv }))).slice(0, PLACES)
  for (const { id, lv } of maps)
    for (let n = 0; n < PLAYERS; n++) {
      const player = game.player(lv + 3 * n, { group: 1 + n, cardSkill: { atk: 3, def: 3 } })
      const { ms } = game.fights.enter(player, mapOf(id, 1))
      player.i.pvpSets.auto = 1
      const boss = n ? undefined : ms.find(({ type }) => type === FightHeadType.Boss)
      const target = boss ?? ms.find(({ type }) => type === FightHeadType.Monster)!
      game.fights.select(player, target.id as number)
    }
  return game
}
