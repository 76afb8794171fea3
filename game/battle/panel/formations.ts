/*
 * Counts the fighters of each guild in a scene, finds the formation each guild stands in, marks
 * the heads with it and reports what the player's own one is worth. A recount fills _guildMembers
 * on the panel and the tacticsObj shared through UserInfoService; the marking pass reads both, so
 * the count has to come first. A newcomer held in _newPs turns a changed bonus into flying texts
 * and is dropped after one pass.
 */
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { itemPorts } from '../../core/items/itemPorts'
import { getUserField } from '../../core/player/userField'
import { UserInfoService } from '../../core/player/userInfoService'
import { escapeMarkup } from '../../core/view/richText'
import { ATTACKING, type FormationLevelRow, MOST_TOGETHER } from '../../shared/guild/formations'
import type { Fighter } from '../fighter'
import type { FightPanel } from './fightPanel'

const fewest = 2

/** The formation that the guild's members here stand in; one alone is none. */
function formationOf({ _guildMembers }: FightPanel, guild: number): FormationLevelRow | undefined {
  const { act, lv } = singleton(UserInfoService).tacticsObj[guild] ?? {}
  if (!guild || !act || !lv || (_guildMembers?.get(guild) ?? 0) < fewest) return undefined
  // Levels start at 1 and rows at 0, so level 3 reads row 2.
  return getConfig('faction_zf_lv_json', act)?.[lv - 1]
}

/** Counts who stands here of each guild, and learns from them which formations they know. */
export function guildMvChange(panel: FightPanel): void {
  const { _newPs: newcomer, _meInfo, my } = panel
  const { ps } = panel._data
  // Built anew at each call, so nobody adds up across calls; with null, formationOf finds no
  // formation for any guild.
  panel._guildMembers = panel.playerFightScene() ? new Map() : null
  if (panel._guildMembers) {
    const count = (guild: number, { tacticType = 0, tacticLv = 0 }: Partial<Fighter>) => {
      panel._guildMembers!.set(guild, (panel._guildMembers!.get(guild) ?? 0) + 1)
      const formation = (singleton(UserInfoService).tacticsObj[guild] ??= { act: 0, lv: 0 })
      // Fills gaps only: with level 3 known, a fighter who brings 4 changes nothing here. The
      // newcomer's record further down replaces both values.
      formation.act ||= tacticType
      formation.lv ||= tacticLv
    }
    const own = panel.myGuildId()
    if (own) count(own, _meInfo ?? {})
    // A role without hp on record counts as alive, one with 0 does not.
    for (const role of ps) if (role.guild && (role.hp ?? 1) > 0) count(role.guild, role)
    const isNewcomer = (one?: Partial<Fighter> | null) =>
      one?.id === newcomer?.id && one?.uId === newcomer?.uId
    if (!ps.some(isNewcomer) && !isNewcomer(my?.getUserInfo)) panel._newPs = null
    const { guild, tacticType: act, tacticLv: lv = 0 } = panel._newPs ?? {}
    if (guild && act) singleton(UserInfoService).tacticsObj[guild] = { act, lv }
  }
  panel.onSceneTacticsChange()
  // Cleared after the pass, because tellOwn still needs it for the announcement.
  panel._newPs = null
}

/** Marks the heads of one guild, or of all, and tells the player what the own formation is worth now. */
export function onSceneTacticsChange(panel: FightPanel, guild?: number): void {
  const { playerList, my, _guildMembers } = panel
  if (!guild || (_guildMembers?.get(guild) ?? 0) >= fewest)
    for (const head of playerList)
      if (head.getUserInfo) showFormation(head, formationOf(panel, head.getUserInfo.guild ?? 0))
  const own = panel.myGuildId()
  if (!my || (guild && guild !== own)) return
  const row = formationOf(panel, own)
  showFormation(my, row)
  tellOwn(panel, row, _guildMembers?.get(own) ?? 0)
}

function showFormation(head: NonNullable<FightPanel['my']>, row?: FormationLevelRow): void {
  if (row) head.addGuildMv(String(row.icon))
  else head.removeGuildMv()
}

/** Only when it has become another one. */
function tellOwn(panel: FightPanel, row: FormationLevelRow | undefined, members: number): void {
  // Formation 3 at level 2 with 5 members gives 3_2_5. One member more is a change too, even past
  // MOST_TOGETHER, where the percent stays the same.
  const state = row ? `${row.id}_${row.lv}_${members}` : ''
  if (state === panel._tacticsInfo) return
  panel._tacticsInfo = state
  // The table holds the whole value in ten-thousandths: 10500 gives 5 percent, 10000 gives none.
  const percent = row ? (row[`${row.id}_${Math.min(members, MOST_TOGETHER)}`]! - 10_000) / 100 : 0
  const attribute = row?.id === ATTACKING ? 'atk' : 'hp'
  const bonus =
    percent > 0 ? `${tr('main@attrAddup1', { key: tr(`main@${attribute}`) })}${percent}%` : undefined
  if (row && bonus && panel._newPs) {
    // Both steps cut off the fraction: 2345.8 at 5 percent becomes 2345, then 117.25, then 117.
    const gain = Math.trunc((Math.trunc(getUserField('attr')[attribute]) * percent) / 100)
    announce(panel._newPs, row, members, bonus, gain)
  }
  // Also set and sent without a bonus, so that an old text does not outlive its formation.
  singleton(UserInfoService).curTacticsAddInfo = bonus
  put('onUpDateTacticsAddInfo')
}

function announce(newcomer: Fighter, row: FormationLevelRow, num: number, v1: string, v2: number): void {
  const name = tr(getConfig('faction_zf_json', row.id)?.name ?? '')
  itemPorts.showFlyingText(tr('main@guildSceneTip1', { name: escapeMarkup(newcomer.name ?? '') }))
  itemPorts.showFlyingText(tr('main@guildSceneTip2', { lv: row.lv, name, num }))
  itemPorts.showFlyingText(tr('main@guildSceneTip3', { v1, v2 }))
}

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    onUpDateTacticsAddInfo: true
  }
}
