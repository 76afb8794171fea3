/*
 * Decides which fighters of the crowd are shown and stores on the panel what follows from that
 * choice. The state of panel, player and scene is gathered into one input for chooseFighters,
 * whose answer replaces the player list and the ownership data before the shown fighters are
 * returned. Some of what is stored, such as the cart, is input again for the next choice. Monsters
 * that have just begun to fight may get a line to speak.
 */
import { callLater } from '../../../engine/time/frame'
import { getOption } from '../../../framework/runtime/options'
import { singleton } from '../../../framework/runtime/singleton'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { getUserField } from '../../core/player/userField'
import { UserInfoService } from '../../core/player/userInfoService'
import { uploadLog } from '../../core/report/uploadLog'
import { serverNow } from '../../core/time/serverClock'
import { type FighterId, FightHeadType } from '../../shared/fight'
import { FunKey } from '../../shared/funKey'
import type { Fighter } from '../fighter'
import { chooseFighters, type RosterInput } from '../roster/chooseFighters'
import type { FightPanel } from './fightPanel'

export function playerShowList(panel: FightPanel): Fighter[] {
  // The old owner map has to be fetched here: it is replaced below, and speakOfFights compares it
  // with the new targets.
  const { _delegate: delegate, _fightType: type, _ownerMap: before } = panel
  fillForTests(panel)
  const roster = chooseFighters(look(panel))
  panel._data.ps = roster.ps
  panel._ownership = roster
  panel._ownerMap = roster.targets
  panel._ownerInfo = roster.owner as Fighter | null
  panel._playerMaxCount = roster.playerMax
  panel._curShowPsNum = roster.playerCount
  panel._curShowBiaoCheID = roster.cart
  if (roster.isCrowded) void uploadLog(`小怪+必须显示的玩家超过了总数${type}.${delegate.cId}`)
  if (delegate.playerFightScene()) speakOfFights(panel, before)
  return roster.shown
}

/** All that the choice goes by. */
function look(panel: FightPanel): RosterInput {
  // Perched, free and the guild id are those of the running layout, so onTick must have set them
  // before.
  const { _data, _delegate: delegate, _fightType: type, _meInfo, _curGuildId: guild } = panel
  const { uId, sId, group, uNa: name } = getUserField()
  return {
    type,
    ps: _data.ps,
    ms: _data.ms,
    own: { id: panel._myId, uId, sId, group, name, guild, target: panel._myTarget, role: _meInfo },
    isCross: delegate.isCross(),
    fightsPlayers: delegate.playerFightScene(),
    slots: panel.maxCount,
    perched: panel._npcPerchCount,
    free: panel._npcFreeCount,
    splitsGuild: guild > 0 && delegate.isGuildSplit(),
    hunted: panel._myHunt,
    picked: panel._selectFighterMap,
    showsCarts: FunUnlockManager.i.isOpen(FunKey.escort),
    lastCart: panel._curShowBiaoCheID,
    redKill: singleton(UserInfoService).redKill,
    now: serverNow(),
    questFighters: panel._taskDelegate?.playerShowList() ?? [],
    isTopBoss: (role) => panel.isTopBoss(role),
  }
}

/** Whoever stood idle and fights now may have something to say. */
function speakOfFights(panel: FightPanel, before: ReadonlyMap<FighterId, FighterId>): void {
  // Only a stored 0 counts as idle. From 0 to 7 speaks, from 5 to 7 doesn't, and neither does a
  // newcomer, for whom the map has undefined. The call is put off, so the plot may be gone by
  // then.
  for (const { id, target } of panel._data.ms)
    if (target && before.get(id) === 0) callLater(() => panel._plotDelegate?.msTargetChangePlot(id))
}

/** So many players stand here, says a launch option that measures crowds. */
function fillForTests({ _data: { ps }, _meInfo }: FightPanel): void {
  // A missing or unreadable option gives 0, and the loop doesn't run. With 10 wanted and 3
  // present, the ids 1003 to 1009 are added.
  const wanted = Number(getOption('testDC')) || 0
  while (ps.length < wanted) {
    // Nine in ten get a guild from 0 to 9; the rest keep the one copied from the player's own
    // data.
    const guild = Math.random() < 0.9 ? Math.floor(Math.random() * 10) : undefined
    ps.push({
      ...(_meInfo as Fighter),
      id: ps.length + 1000,
      type: FightHeadType.Player,
      uId: Math.floor(Math.random() * 100_000_000),
      ...(guild !== undefined && { guild, guildName: `帮会——${guild}` }),
    })
  }
}
