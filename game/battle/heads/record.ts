/*
 * Keeps the record that a head shows and answers questions drawn from it. An update is merged with
 * its table row and with what was known, and the redraw follows once the skin is there. Partial
 * changes and table fighters go through the head's setUserInfo too, while setTarget writes into
 * the record directly. Guild and server are judged against the player's own fields.
 */
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { getOption } from '../../../framework/runtime/options'
import { getFighterName } from '../../core/fight/fighterName'
import { getUserField } from '../../core/player/userField'
import { type FighterId, FightHeadType } from '../../shared/fight'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from './fightHeadBase'
import { mergeRecord, rowFor } from './rules/mergeRecord'

export function setUserInfo(head: FightHeadBase, update: Partial<Fighter>): void {
  // The record is replaced at once, and only the drawing waits for the skin.
  head.life.record = mergeRecord(head.getUserInfo, update, rowFor(update))
  head.runOnSkinLoad(() => head.refresh())
}

export function userInfoChange(head: FightHeadBase, changes: Partial<Fighter>): void {
  const record = head.getUserInfo
  if (!record) return
  // The whole record goes in as the update, so its known fields win over the table row that is
  // read again.
  head.setUserInfo({
    ...record,
    ...changes,
    armSkin: skinAfter(record.armSkin, changes.armSkin) as Fighter['armSkin'],
  })
}

/** Some records name the skin of the weapon alone, others with what is left of it. */
type ArmSkin = number | Fighter['armSkin']

/** A change of the weapon's skin may leave out how much of it is left. */
function skinAfter(worn: ArmSkin, change: ArmSkin): ArmSkin {
  if (change === undefined || typeof worn !== 'object') return change ?? worn
  // If {id: 7, du: 30} is worn, a change to 9 gives {id: 9, du: 30}; an explicit du of 0 is kept,
  // because only negative values count as left out.
  const { id, du = -1 } = typeof change === 'object' ? change : { id: change }
  return { id, du: du >= 0 ? du : worn.du }
}

const kinds = {
  boss: { type: FightHeadType.Boss, table: 'monster_json' },
  monster: { type: FightHeadType.Monster, table: 'monster_json' },
  robot: { type: FightHeadType.Player, table: 'robot_arena_json' },
}

/** Somebody out of a table, for panels that show who waits there. */
export function setType(head: FightHeadBase, kind: keyof typeof kinds, cId: number, extra?: object): void {
  // A merge keeps stored fields that the new data does not name, so the former fighter has to go
  // first.
  head.clearUserInfo()
  const known = kinds[kind]
  // The type follows the row and replaces any type in it; extra comes last and wins over both.
  head.setUserInfo({
    ...(known && { ...getConfig<object | null>(known.table, cId), type: known.type }),
    ...extra,
  })
}

export function userName(head: FightHeadBase): string {
  const record = head.getUserInfo
  if (getOption('pf') === 'sorvik') return String(head.maxHp)
  if (head.isHideFace) return tr('main@mmxk')
  return record ? getFighterName(record) : ''
}

/**
 * 7 gives "7" and {id: 7, du: 30} gives "7_30", so a change of du alone changes the key too.
 */
export function armSkinKey(armSkin: ArmSkin): string {
  if (!armSkin) return ''
  return typeof armSkin === 'number' ? String(armSkin) : `${armSkin.id}_${armSkin.du}`
}

const isOwn = (head: FightHeadBase) => head.uId === getUserField('uId')

/**
 * A head without a server counts as being from the player's own, and the player is no guild mate
 * of himself.
 */
export function isMyGuild(head: FightHeadBase): boolean {
  if (head.sId && head.sId !== getUserField('sId')) return false
  const own = getUserField('guildId')
  return !!own && head.guild === own && !isOwn(head)
}

/**
 * Unlike in isMyGuild, a missing server means no here.
 */
export function isMyServer({ sId }: FightHeadBase): boolean {
  return !!sId && sId === getUserField('sId')
}

export function setTarget(head: FightHeadBase, id: FighterId): void {
  const record = head.getUserInfo
  if (!record || head.target === id) return
  // Changed in place without a merge, as no table row depends on the target.
  record.target = id
  head.refresh()
}
