/*
 * Shows players to others in two sizes: a short row for lists, and half of a full page with
 * equipment, partners and power. Each call builds its answer anew from the player's record. The
 * page asks for his growth once and reshapes that one result three ways, so its totals and its
 * lines of power agree.
 */
import { wornPieces } from '../../game/shared/growth/equipment'
import {
  type Growth,
  type GrowthModule,
  type ModuleKey,
  moduleGroups,
  weaponMasterOf,
} from '../../game/shared/growth/growth'
import { writtenRows } from '../../game/shared/growth/rows/tables'
import { type PlayerCard, type PowerLines, pageFields, rowFields } from '../../game/shared/playerCard'
import { propertyKeys } from '../../game/shared/power'
import type { UserRecord } from '../../game/shared/userRecord'
import { isHere } from '../world/areas'
import type { Player } from '../world/player'
import type { World } from '../world/world'
import { growthOfPlayer } from './growth'

/** A player as lists of friends, foes and ranks show one. */
export function playerRow(world: World, { i, lastPlay }: Player) {
  const online = isHere(world, i.uId) ? 1 : 0
  const shown = { name: i.uNa, position: i.pos, online, acTime: lastPlay }
  // Maps let in whoever has come so far.
  return { ...pick(i, rowFields), mainTaskId: i.mainTask.id, ...shown }
}

/** Those of the players who are still there. */
export function playerRows(world: World, ids: number[]) {
  // An id that nobody has any more gives an empty list, which flatMap swallows. Order and repeats
  // stay: of 7, 9, 7 without a player 9 come two rows of 7.
  return ids.flatMap((id) => {
    const other = world.players.get(id)
    return other ? [playerRow(world, other)] : []
  })
}

/** One half of a player's page. */
export function playerCard(player: Player, guildName = ''): PlayerCard {
  const { i, tokenList, takePill, bootyList: bootys, partner } = player
  const { total, modules } = growthOfPlayer(player)
  return {
    i: {
      ...pick(i, pageFields),
      card: i.cards,
      equip: wornEquip(player),
      gNa: guildName,
      periods: {},
      tokens: tokenList.map(({ cId, du, use }) => ({ cId, du, use })),
      takePill,
      bootys,
      // Whoever has joined him, and so adds to his power.
      npcFate: partner.filter(({ af }) => af > 0).map(({ cId, af }) => ({ cId, af })),
      fashions: player.fashions.map(({ cId }) => cId),
    },
    attrs: Object.fromEntries(propertyKeys.map((key) => [key, total[key] ?? 0])),
    moduleAttrs: Object.fromEntries(
      (['level', 'groupTeach', 'title'] as const).map((name) => [name, attributesIn(modules[name])]),
    ),
    formatAttrs: powerLines(player, modules),
  }
}

/**
 * The slot is spread last, so its fields win over those of the piece. A position without a piece
 * shows its slot alone. Positions come out of Object.entries as strings, and the pieces are looked
 * up by these.
 */
function wornEquip(player: Player) {
  const pieces = wornPieces(player)
  return Object.fromEntries(
    Object.entries(player.i.equip).map(([position, slot]) => [
      position,
      { ...pieces.get(position), ...slot },
    ]),
  )
}

function attributesIn({ fp: _, ...attributes }: GrowthModule) {
  return attributes
}

/**
 * Here modules keep their `fp`, unlike in `moduleAttrs`. Each group of `moduleGroups` needs its
 * entry in `levels`: the cast below hides a missing one, and its `id` would be undefined.
 */
function powerLines({ i }: Player, modules: Growth['modules']): PowerLines {
  const levels = {
    equip: i.equipMaster,
    card: i.cardAc,
    position: i.pos,
    arm: weaponMasterOf(i.arm, writtenRows),
  }
  return Object.fromEntries(
    Object.entries(moduleGroups).map(([group, keys]) => [
      group,
      {
        id: levels[group as keyof typeof levels],
        ...Object.fromEntries((keys as readonly ModuleKey[]).map((key) => [key, modules[key]])),
      },
    ]),
  )
}

/**
 * Copies the fields but not what they hold: lists and objects are still those of the record, so
 * whoever gets the result must not change them.
 */
function pick<Field extends keyof UserRecord>(record: UserRecord, fields: readonly Field[]) {
  return Object.fromEntries(fields.map((field) => [field, record[field]])) as Pick<UserRecord, Field>
}
