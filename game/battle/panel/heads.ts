import { getUserField } from '../../core/player/userField'
import { npcRedPointMissions } from '../../core/scenes/sceneKeys'
import { paramNumber } from '../../core/util/param'
import { ArmSkinModel } from '../../models/arm/armSkinModel'
import { MijiModel } from '../../models/newWuxue/mijiModel'
import { FashionModel } from '../../models/role/fashionModel'
import { FightType, FightHeadType as Kind } from '../../shared/fight'
import type { Fighter } from '../fighter'
import { FightHeadBase } from '../heads/fightHeadBase'
import { FightHeadSplit } from '../heads/split'
import { TimeCountFightHead } from '../heads/timeCount'
import type { FightPanel } from './fightPanel'
import { skillRights } from './snapshot'

// New ones, for records

export function createFightHead({ layer_label }: FightPanel): FightHeadBase {
  return layer_label ? FightHeadBase.create(FightHeadSplit) : FightHeadBase.create()
}

export function addPlayer(panel: FightPanel, role: Fighter, asPlayer: boolean): FightHeadBase | undefined {
  if (!panel._isReady) return undefined
  const { playerList, monsterList } = panel
  const head =
    role.type === Kind.PickCrossThread ? new TimeCountFightHead(takingMs()) : panel.createFightHead(role)
  const { x, y } = panel.getPos(playerList.length + monsterList.length, role)
  head.isCross = panel._delegate.isCross()
  Object.assign(head, { x, y, scaleX: panel.playerScaleX(role), scaleY: panel.playerScaleY(role) })
  Object.assign(role, skillRights(panel))
  return show(panel, head, role, asPlayer ? playerList : monsterList)
}

/** How long somebody has to sit on the seat until it is his. */
const takingMs = () => 1000 * paramNumber('crossThreadPositionTime')

const pickMs = 2000
/** As large on the screen as they are painted, while the heads' group is smaller. */
const bossScale = 0.8 / 0.65

/** Places may have heads of their own for those who stand there. */
export function addBoss(
  panel: FightPanel,
  role: Fighter,
  create = () =>
    role.type === Kind.PickMonster ? new TimeCountFightHead(pickMs) : panel.createFightHead(role),
): FightHeadBase | undefined {
  if (!panel._isReady) return undefined
  if (!panel._bossIds.includes(role.id)) panel._bossIds.push(role.id)
  panel._bossId = role.id
  const head = create()
  head.scaleX = head.scaleY = bossScale
  head.life.towers = role.type === Kind.Boss
  return show(panel, head, role, panel.monsterList)
}

function show(panel: FightPanel, head: FightHeadBase, role: Fighter, list: FightHeadBase[]): FightHeadBase {
  head.sceneId = panel._delegate.sceneId()
  head.setAnchor()
  head.setUserInfo(role)
  list.push(head)
  panel.grp_1.addChild(head)
  return head
}

/** Members of a guild's home change without any push. */
export function isAlwaysUpdateUserInfo({ _fightType, _delegate }: FightPanel): boolean {
  return _fightType === FightType.guildBoss && _delegate.isOut()
}

/** The badge of somebody who has something for the player. */
export function getNpcFunName({ _delegate }: FightPanel, { type, id, cId }: Fighter): string | null {
  const isResident = type === Kind.CommonNpc && typeof id === 'number'
  return isResident && npcRedPointMissions.includes(_delegate.cId) ? `npc红点|${cId}` : null
}

// The own one

/** The player has changed clothes, name or strength. */
export function userInfoChange(panel: FightPanel): void {
  const { my, _meInfo } = panel
  const { skin, arm, armSkin, cShow, group, pos, equipMaster, lv } = getUserField()
  const look = { skin, arm, armSkin: { id: armSkin }, cShow, group, pos, equipMaster, lv }
  const change = { ...look, name: panel.getMyName() } as Partial<Fighter>
  my?.userInfoChange(change)
  // What is left of the weapon's skin only the server's record of the fighter tells.
  if (_meInfo) Object.assign(_meInfo, change, my?.getUserInfo && { armSkin: my.getUserInfo.armSkin })
}

/** Reminds the player of something new to wear. */
export function onUpDateWearHandler({ my }: FightPanel): void {
  if (ArmSkinModel.isHasNew) my?.longTalk('main@canWArmSkin', 'wear')
  else if (MijiModel.isHasNew()) my?.longTalk('main@canWMijiSkin', 'wear')
  else if (FashionModel.isHasNew()) my?.longTalk('main@canWFashionSkin', 'wear')
  else my?.hideTalk()
}
