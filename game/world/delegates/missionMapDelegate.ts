import { resources } from '../../../engine/resource/resourceManager'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { directRequest, patientRequest, socketRequest } from '../../core/net/requests'
import { screens } from '../../core/session/screens'
import { isOver } from '../../core/time/gameDay'
import { serverNow } from '../../core/time/serverClock'
import { type FightRole, type FightSnapshot, FightType } from '../../shared/fight'
import type { MapRow, MissionRow, PlotGroup } from '../../shared/world/rows'
import { getMapCd } from '../bosses/missionBossList'
import { tellUnlessMoved } from '../bosses/movedMaps'
import { isStoryTime } from '../bosses/storyTime'
import type { Left, Taken } from './fightDelegate'
import { FightDelegate, type FighterPlace, lasting } from './fightDelegate'
import { plotsOf } from './plotsOf'

/**
 * The last two digits of a mission number: 201 is an outer level, 1102 an inner one.
 */
const outerLevel = 1
const innerLevel = 2

/** A map that lies on the player's own server. The city and the sects are such maps, too. */
export class MissionMapDelegate extends FightDelegate {
  /**
   * Looked up by the current `cId` at each reading, so it follows a change of level. Without a row
   * it is null, and the answers below fall back to 0, an empty name or the middle.
   */
  get mission(): MissionRow | null {
    return getConfig('mission_json', this.cId)
  }

  /**
   * The argument is ignored here: the entry is a patient one, and its failure goes to
   * `tellUnlessMoved`.
   */
  override reconnect(_isFirst = true): Promise<FightSnapshot | null> {
    return this.enter(false)
  }

  override leave(): Promise<Left> {
    return socketRequest('m.b', { cId: this.cId })
  }

  override selectTarget(id: number, direct = true): Promise<Taken> {
    return (direct ? directRequest : socketRequest)('m.d', { id, cId: this.cId })
  }

  override playerFightScene(): boolean {
    return true
  }

  /**
   * Reads the copy, since `enter` has already cleared `target` by the time the fight asks.
   */
  override targetId(): number | null {
    return this.target_clone ?? null
  }

  override targetLose(): void {
    this.target_clone = undefined
  }

  override sceneId(): string {
    return `main_${this.cId}`
  }

  override costId(): number {
    return 101
  }

  override showPlace(): boolean {
    return true
  }

  override name(_full = false): string {
    return this.mission?.name ?? ''
  }

  override fightType(): FightType {
    return FightType.worldboss
  }

  override canFightUser(): 0 | 1 | 2 {
    return this.mission?.pk ?? 0
  }

  override get isMoveScene(): boolean {
    const region = getConfig('mission_region_json', this.mission?.groupId ?? 0)
    // Without a region the comparison is with undefined and gives false.
    return region?.missionId.length === 2
  }

  override isOut(): boolean {
    return this.cId % 100 === outerLevel
  }

  override isIn(): boolean {
    return this.cId % 100 === innerLevel
  }

  override isTopBoss({ cId }: Partial<FightRole>): boolean {
    // A role without `cId`, or with 0, is no top boss; the others need a place in the mission's
    // row.
    return !!cId && !!this.mission?.bossPosition?.[cId]
  }

  override cding(mission: number): boolean {
    const end = getMapCd(mission)
    if (isOver(end)) return false
    // With the end at 1007 and the server's time at 1000 the tip says 7. The player has been told
    // here, so the caller can simply stop on true.
    screens.tooltip(tr('main@cding', { time: end - serverNow() }))
    return true
  }

  override getBossPos(cId: number): FighterPlace {
    const place = this.mission?.bossPosition?.[cId]
    if (!place) return { x: 0, y: 0 }
    // A row gives two or three numbers; without a third the result has no `scale` key at all.
    const [x, y, scale] = place
    return scale === undefined ? { x, y } : { x, y, scale }
  }

  override res(): string {
    const own = `bg_mission_${this.cId}_jpg`
    return resources.knows(own) ? own : super.res()
  }

  fpChange(): Promise<unknown> {
    return socketRequest('m.c', { cId: this.cId })
  }

  /** Whoever is chased is told in this request only; afterwards he is just the first target. */
  protected async enter(direct: boolean): Promise<FightSnapshot | null> {
    // Both are read before they are cleared, and cleared before the request goes out, so a second
    // entry during the wait does not name him again.
    const { cId, target, btype } = this
    // An entry without a target, or with 0, also forgets the one from the entry before.
    this.target_clone = target || undefined
    this.target = this.btype = undefined
    const chase = target ? { fUid: target, btype } : {}
    const p = { cId, ...chase }
    // A direct entry leaves a refusal to the caller; a patient one passes it to `tellUnlessMoved`.
    return direct ? directRequest('m.a', p) : patientRequest('m.a', p).catch(tellUnlessMoved)
  }
}

/** A chapter's map, with field bosses, stories and rebirth for diamonds. */
export class WorldBossMapDelegate extends MissionMapDelegate {
  /**
   * Follows from the mission and has no setter: assigning it throws in module code, so move to
   * another chapter through `cId`.
   */
  override get groupId(): number {
    return this.mission?.groupId ?? 0
  }

  get mapConf(): MapRow | null {
    return getConfig('map_json', this.groupId)
  }

  /**
   * The default is the reverse of the base class: called without an argument, this is a patient
   * entry.
   */
  override reconnect(isFirst = false): Promise<FightSnapshot | null> {
    return this.enter(isFirst)
  }

  override cost(): number {
    // `bossId` may list several, separated by commas, and the first sets the price. No mission, no
    // boss row or no price gives 0.
    const [boss] = this.mission?.bossId.split(',') ?? []
    return (boss && getConfig('worldboss_json', boss)?.costNum) || 0
  }

  override costId(): number {
    return 108
  }

  override name(full = false): string {
    const { mission } = this
    const isStory = !full && !!mission && isStoryTime(mission)
    return super.name() + (isStory ? tr('main@juqinging') : '')
  }

  /** A boss that stands for another takes his place. */
  override getBossPos(cId: number): FighterPlace {
    const { bossPosition, bossId } = this.mission ?? {}
    // Whoever has a place of his own keeps it. Without a mission row `Number(undefined)` is NaN,
    // which finds no place either, and the middle is used.
    return super.getBossPos(bossPosition?.[cId] ? cId : Number(bossId))
  }

  override plots(kind: string | null = 'random', id: unknown = null): PlotGroup[] {
    return plotsOf(this.mission?.plot, kind, id)
  }

  override sceneName(): string {
    return 'main'
  }

  override maxRebornTime(): number {
    return this.mission?.alive ?? 0
  }
}

/** Serves all chapters of the own server: the player can be in one at a time. */
export const sharedMissionDelegate = lasting(new WorldBossMapDelegate())
