import { LEADER } from '../../game/shared/guild/roles'
import { GUILD_FLAGS } from '../../game/shared/guild/settings'
import { HOUR } from '../../game/shared/time'
import { sectsFor } from '../../game/shared/world/sects'
import { Agenda } from '../world/agenda'
import { areaHas, areaOf, isResident } from '../world/areas'
import type { Player } from '../world/player'
import { settle } from '../world/settle'
import type { World } from '../world/world'
import { playerFace } from './faces'
import { grow } from './grow'
import { appoint, type Guild, guildOf, joinGuild, matesOf } from './guilds'
import { guildNames } from './names'
import { enrol } from './sects'

/** Players of the game's own, whom others meet, fight and join: whatever needs others works for one who plays alone. */

declare module '../world/areas' {
  interface AreaState {
    /** Those who live in the area, as they came: some for the first places, then four for each stage of the players. */
    companies: number[][]
  }
}
declare module '../world/agenda' {
  interface Due {
    residentsCome: object
    residentsGrow: object
  }
}

/** Two for each of the first places. They stay what they are. */
const firstLevel = (n: number): number => 3 + 5 * (n >> 1) + 2 * (n % 2)
/** Two of them have a name for killing, so that there is somebody to hunt. */
const kills: Record<number, number> = { 6: 150, 7: 700 }
/** Four of them stand in guilds, the strongest one in the first. */
const firstGuilds: Record<number, number> = { 7: 0, 6: 1, 5: 1, 4: 0 }

/** Four more come when the strongest player has reached this level, and every ten levels after. */
const STAGES_FROM = 20
const STAGE = 10
/** The weakest of them is so many levels below the strongest player. */
const BEHIND = 2

/** From here on the looks of the first ones differ well from each other, and so far apart those of two areas. */
const FACES = 49_576
const FACES_APART = 17

const settings = [{ open: 1 }, { open: 3 }, { open: 1 }] as const

areaHas(() => ({ companies: [] }), {
  people(world, sId) {
    if (!world.residents) return
    const former = [...world.players.values()].filter((player) => isResident(player) && player.i.sId === sId)
    const first = Array.from({ length: world.residents }, (_, n) => {
      const resident = former[n] ?? invite(world, sId, n)
      if (!former[n]) raise(resident, firstLevel(n))
      resident.i.kill = Math.max(resident.i.kill, kills[n] ?? 0)
      resident.i.skin = faceOf(resident, n)
      return resident
    })
    areaOf(world, sId).companies.push(first.map(({ i }) => i.uId))
    for (const [n, guild] of Object.entries(firstGuilds)) enter(world, first[Number(n)], guild)
    callMore(world, sId)
    chooseLeaders(world, sId)
  },
})

Agenda.every(60, 'residentsCome', ({ world }) => forAreas(world, callMore))
Agenda.every(HOUR, 'residentsGrow', ({ world }) => forAreas(world, keepUp))

function forAreas(world: World, act: (world: World, sId: number) => void): void {
  for (const [sId, { companies }] of world.areaStates) if (companies.length) act(world, sId)
}

/** Whom the area's residents follow; where nobody plays, the strongest of the world. */
function strongest(world: World, sId: number): Player | undefined {
  const humans = [...world.players.values()].filter((player) => !isResident(player))
  const here = humans.filter(({ i }) => i.sId === sId)
  return (here.length ? here : humans).reduce<Player | undefined>(
    (best, player) => (best && best.i.lv >= player.i.lv ? best : player),
    undefined,
  )
}

function callMore(world: World, sId: number): void {
  const { companies } = areaOf(world, sId)
  const lv = strongest(world, sId)?.i.lv ?? 0
  const due = 1 + Math.max(0, Math.floor((lv - STAGES_FROM) / STAGE) + 1)
  if (companies.length >= due) return
  while (companies.length < due) {
    const stage = companies.length
    const four = [0, 1, 2, 3].map((n) => invite(world, sId, companies.flat().length + n))
    companies.push(four.map(({ i }) => i.uId))
    // Those of the second stage found a guild of their own: a member of any has two rivals.
    const guilds = stage === 1 ? [0, 1] : stage === 2 ? [2, 2] : [stage % 3, (stage + 1) % 3]
    for (const [n, guild] of guilds.entries()) enter(world, four[3 - n], guild)
  }
  keepUp(world, sId)
}

/** The latest four grow with the strongest player, those before them have stopped where the next ones came. */
function keepUp(world: World, sId: number): void {
  const { companies } = areaOf(world, sId)
  const leader = strongest(world, sId)
  if (!leader) return
  for (const [stage, company] of companies.entries()) {
    if (!stage) continue
    const lv = Math.min(leader.i.lv, STAGES_FROM + STAGE * stage) - BEHIND
    const residents = company.map((uId) => world.players.get(uId)!)
    if (company === companies.at(-1)) joinSectOf(leader, residents)
    for (const [n, resident] of residents.entries()) if (resident.i.lv < lv + n) raise(resident, lv + n)
  }
  chooseLeaders(world, sId)
}

/** Whoever has a sect meets two of it among those who are as strong. */
function joinSectOf({ i: { group } }: Player, residents: Player[]): void {
  const others = residents.filter(({ i }) => i.group !== group)
  const fitting = others.filter(({ i }) => sectsFor(i.sex).some(({ id }) => id === group))
  const missing = 2 - (residents.length - others.length)
  for (const resident of fitting.slice(0, Math.max(0, missing))) enrol(resident, group)
}

/**
 * Those of other areas who came as the same look different: they are as strong, and stand next to each other in rankings.
 * In the areas where most play, the first ones keep the faces that their friends know.
 */
const faceOf = ({ i: { sId, sex } }: Player, n: number) =>
  playerFace(FACES + FACES_APART * sId + (n >> 1), sex)

function invite(world: World, sId: number, n: number): Player {
  const resident = world.addPlayer('', sId)
  const { i } = resident
  const sects = sectsFor(i.sex)
  enrol(resident, sects[(sId + (n >> 1)) % sects.length]!.id)
  i.cShow = 2 + (n % 5)
  i.skin = faceOf(resident, n)
  return resident
}

function raise(resident: Player, lv: number): void {
  const { group } = resident.i
  grow(resident, lv)
  enrol(resident, group)
  // They show their own faces: the wardrobe has one for all of them.
  resident.i.fashion = [0, 0, resident.i.fashion[2]!]
  settle(resident)
}

function enter(world: World, resident: Player | undefined, guild: number): void {
  if (!resident || resident.i.guildId) return
  const { sId } = resident.i
  const at = (3 * sId + guild) % guildNames.length
  joinGuild(world, resident, guildNames[at]!)
  const entered = guildOf(world, resident)!
  Object.assign(entered, settings[guild])
  // Later ones find the flag that its leader has chosen by then.
  if (Object.keys(entered.members).length === 1) entered.icon = 1 + (at % GUILD_FLAGS)
}

/** The strongest leads, unless a player does. */
function chooseLeaders(world: World, sId: number): void {
  for (const guild of Object.values(areaOf(world, sId).guilds)) chooseLeader(world, guild)
}

function chooseLeader(world: World, guild: Guild): void {
  const mates = matesOf(world, guild)
  if (mates.some((mate) => !isResident(mate) && guild.members[mate.i.uId] === LEADER)) return
  const [best] = mates.filter(isResident).sort((a, b) => b.i.fp - a.i.fp)
  if (best && guild.members[best.i.uId] !== LEADER) appoint(guild, best.i.uId, LEADER)
}
