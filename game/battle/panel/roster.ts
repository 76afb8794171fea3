import type {
  FightAppearPush,
  FighterId,
  FightHeadType,
  FightRolePush,
  FightTimerPush,
} from '../../shared/fight'
import type { Fighter, HeadPlace } from '../fighter'
import { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from './fightPanel'

// The layout

export function onTick(_panel: FightPanel, _force: boolean): boolean {
  return false
}

export function onTick_recycleMPHeads(_heads: FightHeadBase[]): void {}
export function afterTick(_panel: FightPanel): void {}
export function onEscapeTick(_panel: FightPanel): void {}

export function playerShowList(_panel: FightPanel): Fighter[] {
  return []
}

export function getNPCShowList(_panel: FightPanel, _withTask: boolean): Fighter[] {
  return []
}

export function sortNpc(roles: Fighter[]): Fighter[] {
  return roles
}

export function getPos(_slot: number): HeadPlace {
  return { x: 0, y: 0 }
}

export function getNPCPos(_panel: FightPanel, _slot: number): HeadPlace {
  return { x: 0, y: 0, normal: true }
}

export function refreshGrpPos(_panel: FightPanel): void {}

// Heads

export function createFightHead(_panel: FightPanel, _role: Fighter): FightHeadBase {
  return FightHeadBase.create(FightHeadBase)
}

export function addPlayer(_panel: FightPanel, _role: Fighter, _asPlayer: boolean): FightHeadBase | undefined {
  return undefined
}

export function addBoss(_panel: FightPanel, _role: Fighter): FightHeadBase | undefined {
  return undefined
}

export function isAlwaysUpdateUserInfo(_panel: FightPanel, _head: FightHeadBase): boolean {
  return false
}

export function getNpcFunName(_panel: FightPanel, _role: Fighter): string | null {
  return null
}

export function userInfoChange(_panel: FightPanel): void {}
export function onUpDateWearHandler(_panel: FightPanel): void {}

// Looking somebody up

export function getFighter(
  _panel: FightPanel,
  _id: FighterId,
  _sceneId: string | null,
): FightHeadBase | null {
  return null
}

export function getFighterByCId(
  _panel: FightPanel,
  _cId: number,
  _kind: 'npc' | 'monster' | 'player',
): FightHeadBase | null | undefined {
  return null
}

export function getFighterInfo(_panel: FightPanel, _id: FighterId): Fighter | undefined {
  return undefined
}

export function getPlayer(_panel: FightPanel, _id: FighterId): FightHeadBase | undefined {
  return undefined
}

export function getPlayerByUID(_panel: FightPanel, _uId: number): FightHeadBase | null {
  return null
}

export function getMonster(_panel: FightPanel, _id: FighterId): FightHeadBase | undefined {
  return undefined
}

export function isUser(_panel: FightPanel, _id: FighterId): boolean {
  return false
}

export function isNPC(_type: FightHeadType): boolean {
  return false
}

// Friend and foe

export function isMyCamp(_panel: FightPanel, _id: FighterId): boolean {
  return false
}

export function isMyServer(_role?: Partial<Fighter> | null): boolean {
  return false
}

export function isSameGuild(_panel: FightPanel, _head: FightHeadBase | null, _id: FighterId): boolean {
  return false
}

export function campTip(): void {}
export function serverTip(): void {}

export function myGuildId(_panel: FightPanel): number {
  return 0
}

export function guildMember(_panel: FightPanel): number {
  return 0
}

export function guildMvChange(_panel: FightPanel): void {}

// Coming and going

export function userListChange(_panel: FightPanel): void {}
export function userChange(_panel: FightPanel, _push: FightRolePush): void {}
export function roleLeave(_panel: FightPanel, _push: FightRolePush): void {}
export function bossAppear(_panel: FightPanel, _push: FightAppearPush): void {}
export function onFightDataChange(_panel: FightPanel, _push: FightTimerPush): void {}

/** True for a fallen one who does not come back. */
export function needRemove(_panel: FightPanel, _role: Fighter): boolean {
  return false
}

export function filterList(_panel: FightPanel): void {}
