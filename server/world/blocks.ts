import { type PlayerField, playerBlocks } from '../../game/shared/blocks'
import type { ActivityRecord } from '../../game/shared/userRecord'
import { isRecord } from '../params'
import { activityBlock } from './activities'
import type { Fields } from './delta'
import type { Player } from './player'
import type { World } from './world'

/** The whole starting state, as one reply. */
export function enterReply(player: Player): Record<PlayerField, unknown> & Pick<Player, 'i'> {
  const blocks = Object.fromEntries(playerBlocks.map(([field]) => [field, fieldOf(player, field)]))
  return { ...(blocks as Record<PlayerField, unknown>), i: player.i }
}

/** The blocks that the client has from the start and must be told changes of, by cache key, and how to read them. */
export function startBlocks(player: Player, world: World): [key: string, read: () => Fields][] {
  return [
    ...playerBlocks.flatMap(([field, form, ...keys]) => {
      const read = () => form(fieldOf(player, field)) as Fields
      // Deltas change records: what is none stays as it was sent.
      return isRecord(read()) ? keys.map((key): [string, () => Fields] => [key, read]) : []
    }),
    ['Activity.getList', () => activityBlock(world, player)],
  ]
}

/** Nothing where the feature that keeps it is not built yet. */
const fieldOf = (player: Player, field: string): unknown => (player as object as Fields)[field]

export interface Activities {
  list: ActivityRecord[]
  /** The second of its last change; clients fetch the list when they see a new one. */
  version: number
  /** Design tables of single rounds: table, then activity. The client is told `salt` and fetches the rest. */
  configs: Record<string, Record<string, { idx: number; salt: string; conf: unknown }[]>>
}

type Row<Field> = Extract<(typeof playerBlocks)[number], readonly [Field, ...unknown[]]>
type KeysOf<Field> =
  Row<Field> extends readonly [unknown, unknown, ...infer Keys extends string[]] ? Keys[number] : never
type Formed<Form, Value> = [Form] extends [never] ? Value : Form extends 'l' ? { l: Value } : { i: Value }

/** What the client has of the player from the start, by the keys of its cache. */
export type StartBlocks = {
  [Field in PlayerField as KeysOf<Field>]: Formed<
    keyof ReturnType<Row<Field>[1]>,
    Field extends keyof Player ? Player[Field] : unknown
  >
}
