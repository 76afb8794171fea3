import { DuelKind } from '../../game/shared/arena'
import { anyOf } from '../../game/shared/chance'
import { FightType, SkillKind } from '../../game/shared/fight'
import { challengePrice, freeDuelPeriod, freeDuels, ticketPrice } from '../../game/shared/growth/rows/arena'
import { HOUR } from '../../game/shared/time'
import { crossLadder } from '../features/crossLadder'
import {
  arenaLadder,
  type DuelResult,
  findRival,
  type Ladder,
  type Standing,
  settleDuel,
} from '../features/ladder'
import { badParam, Refusal, Status } from '../refusal'
import type { Call, Game } from '../routes/route'
import { Agenda } from '../world/agenda'
import { isResident, residentsOf } from '../world/areas'
import { owned, take } from '../world/holdings'
import type { Player } from '../world/player'
import type { World } from '../world/world'
import { duel } from './duel'
import { copyOf, playerFighter, reckon } from './fighters'
import { type Fighter, type LevelScene, type Place, places, type SceneScript } from './place'
import type { Scene } from './scene'
import { useUltimate } from './skills'

declare module '../world/agenda' {
  interface Due {
    arenaNews: object
    arenaVisits: object
  }
}

/** Whoever has not won by then has lost. */
const LONGEST = 120

/** Both strike twice as hard: nobody wants to watch equals for long. */
const hard = { dealt: 1 }

const sceneOf = ({ i }: Player, { name }: Ladder): string => `${name}_${i.uId}`

for (const ladder of [arenaLadder, crossLadder])
  places[ladder.name] = (call, cId) => {
    if (cId !== call.player.i.uId) throw badParam('cId')
    return duelOn(ladder, call, cId)
  }

/** The player finds the duel that he is in, or begins the one that he was promised. */
function duelOn(ladder: Ladder, call: Call, cId: number): Place {
  const { player, world, fights, params } = call
  const { match } = ladder.standing(world, player)
  const running = fights.find(sceneOf(player, ladder))
  if (running?.get(cId) && !(running.state.isOver && match)) return running.place
  const rival = world.players.get(match?.tId ?? 0)
  if (!match || !rival || match.tId !== params.int('tId') || match.type !== params.int('fType'))
    throw new Refusal(Status.failed, endOf(ladder.standing(world, player), params.int('tId')))
  // Of the one before nothing is left but its end.
  if (running) fights.leave(player)
  return ring(call, { player, rival, type: match.type, ladder })
}

/** For who comes back when it was over without him. */
function endOf({ log }: Standing, tId: number): string {
  const duel = log.findLast(({ atk, uId }) => atk && uId === tId)
  return duel ? `切磋已结束，${duel.win ? '你胜了' : '你败了'}` : '切磋已结束'
}

interface Match {
  player: Player
  rival: Player
  type: DuelKind
  ladder: Ladder
}

/** The rival does not come himself: somebody fights for him who is all that he is. */
function ring(game: Game, match: Match): Place {
  const { player, rival, type, ladder } = match
  const { i } = player
  const sceneId = sceneOf(player, ladder)
  return {
    key: sceneId,
    sceneId,
    cId: i.uId,
    sId: i.sId,
    type: FightType.lunjian,
    lv: i.lv,
    pk: () => 1,
    reborns: 0,
    dead: 'stays',
    contest: true,
    passing: true,
    inspire: 1,
    admits: () => checkPrice(ladder.standing(game.world, player), player, type),
    spawns: [copyOf(rival)],
    crowd: () => [],
    shares: () => [],
    script: rules(game, match),
  }
}

const rivalIn = (scene: LevelScene): Fighter => scene.all().find(({ player }) => !player)!

function rules(game: Game, { player, rival, type, ladder }: Match): SceneScript {
  /** Once, whatever comes first. What nobody has watched took its time too. */
  const end = (scene: LevelScene, hasWon: boolean, unseen = 0): DuelResult | undefined => {
    const began = scene.state.began as number
    if (scene.state.isOver) return undefined
    scene.state.isOver = true
    const seconds = Math.ceil((scene.ms - began + unseen) / 1000)
    return settleDuel(game, player, rival, { type, hasWon, seconds }, ladder)
  }
  const tell = (scene: LevelScene, result: DuelResult | undefined) => {
    if (result) scene.over(scene.get(player.i.uId)!, result)
  }
  return {
    came(scene, who, again) {
      if (again) return
      const standing = ladder.standing(game.world, player)
      pay(standing, player, type, scene.now)
      standing.match = undefined
      scene.state.began = scene.ms
      scene.state.end = end
      for (const one of scene.all()) scene.strengthen(one, 'duel', hard)
      scene.turn(rivalIn(scene), who)
      scene.after(LONGEST, 'late')
      scene.after(1, 'ultimates')
    },
    fell: (scene, dead) => tell(scene, end(scene, !dead.player)),
    // Nobody has beaten whoever gives up.
    left: (scene) => end(scene, false, Number.POSITIVE_INFINITY),
    steps: {
      late(scene) {
        tell(scene, end(scene, false))
        for (const one of scene.all()) scene.turn(one, null)
      },
      ultimates(scene) {
        if (scene.state.isOver) return
        for (const kind of [SkillKind.JueXue, SkillKind.JueXueDef])
          useUltimate(scene as Scene, rivalIn(scene), kind)
        scene.after(1, 'ultimates')
      },
    },
  }
}

/** Plays the rest of it at once. Whoever asks when it is over hears of the end as all do. */
export function skipDuel({ player, fights }: Call, ladder: Ladder) {
  const scene = fights.find(sceneOf(player, ladder))
  const who = scene?.get(player.i.uId)
  if (!scene || !who) throw new Refusal(Status.failed, '切磋已结束')
  if (scene.state.isOver) return { state: 1 }
  const { isWin, logsTime } = duel(who, rivalIn(scene), scene.random).fightResult
  const end = scene.state.end as (scene: LevelScene, hasWon: boolean, unseen?: number) => DuelResult
  const result = end(scene, !!isWin, logsTime?.at(-1))
  fights.leave(player)
  return result
}

const prices = { [DuelKind.ticket]: ticketPrice, [DuelKind.challenge]: challengePrice }

/** Refuses who could not pay for the duel. */
export function checkPrice({ num: free }: Standing, player: Player, type: DuelKind): void {
  if (type === DuelKind.free) {
    if (!free) throw new Refusal(Status.failed, '切磋次数不足')
    return
  }
  const { propId, num } = prices[type]
  if (owned(player, propId) < num) throw new Refusal(Status.itemLack, '物品数量不足')
}

function pay(standing: Standing, player: Player, type: DuelKind, now: number): void {
  if (type !== DuelKind.free) {
    take(player, prices[type].propId, prices[type].num)
    return
  }
  if (standing.num === freeDuels) standing.nextTime = now + freeDuelPeriod
  standing.num--
}

/** Somebody fights a player who does not know of it yet. */
function fightAway(game: Game, player: Player, rival: Player, ladder: Ladder): void {
  const pair = [playerFighter(game.world, player), copyOf(rival)] as const
  for (const one of pair) {
    one.own.changes.set('duel', hard)
    reckon(one)
  }
  const { isWin, logsTime } = duel(...pair, Math.random).fightResult
  const seconds = Math.ceil((logsTime?.at(-1) ?? 0) / 1000)
  settleDuel(game, player, rival, { type: DuelKind.free, hasWon: !!isWin, seconds }, ladder)
}

const openLadders = (world: World) => [arenaLadder, crossLadder].filter((ladder) => ladder.isOpen(world))

// Those who live there go on among themselves while somebody may hear of it, …
Agenda.every(600, 'arenaNews', (game) => {
  const { world } = game
  const areas = new Set([...world.online].map((uId) => world.players.get(uId)!.i.sId))
  for (const ladder of openLadders(world))
    for (const sId of areas) {
      const player = anyOf(residentsOf(world, sId), Math.random)
      const rival = player && findRival(world, player, ladder, isResident)
      if (rival) fightAway(game, player, rival, ladder)
    }
})

/** So many others come before somebody comes again. */
const VISITORS = 8

// … and visit whoever has made himself a name.
Agenda.every(3 * HOUR, 'arenaVisits', (game) => {
  const { world } = game
  for (const ladder of openLadders(world))
    for (const player of world.players.values()) {
      const { log } = ladder.standing(world, player)
      if (isResident(player) || !log.length) continue
      const known = log.slice(-VISITORS).map(({ uId }) => uId)
      const isNew = (other: Player) => isResident(other) && !known.includes(other.i.uId)
      const visitor = findRival(world, player, ladder, isNew) ?? findRival(world, player, ladder, isResident)
      if (visitor) fightAway(game, visitor, player, ladder)
    }
})
