import { getConfig } from '../../../framework/data/tables'
import type { Disposable } from '../../../framework/runtime/disposable'
import { on, pull, put } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import { openScene } from '../../core/fight/fightScene'
import { laterAfterReward } from '../../core/flow/laterAfterReward'
import { talks } from '../../core/flow/talks'
import { getUserField } from '../../core/player/userField'
import { getMissionGroup, isOwnSectMission, isSameMission } from '../../core/scenes/missions'
import { getGroupMapId, getGroupNpc } from '../../core/scenes/sects'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { disposeNull } from '../../core/view/delays'
import type { AwardRow } from '../../shared/tables'
import type { QuestRow } from '../../shared/world/rows'
import { TaskType } from '../../shared/world/taskType'
import { claimQuest, type QuestKind } from './claimQuest'
import { progressOf, targetOf } from './conditions'
import { playQuestDialogue, reportQuestAnswer, type Speaker } from './dialogue'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** Asks the scene for the monster that a quest is about. */
    getTaskMonster: true
    /** Ends the walk on which a finger leads the player. */
    ggoto_end: true
    refresh_fight_panel: true
  }
}

/** Ahead of all who show the quest. */
const beforeViews = 999
const patience = 1000
const talkKinds = [TaskType.TalkToNpc1, TaskType.ClickToTalk6, TaskType.OpenBook9]

/** The quest that the player is at, on the main road or for his sect. It moves on by itself where nothing is to be won. */
export abstract class QuestModel<Row extends QuestRow = QuestRow> {
  /** The quest of the last news, and whether the next one tells its story right after it. */
  private former: { id: number; leadsOn: boolean } | null = null
  private recheck: Disposable | null = null

  constructor(readonly kind: QuestKind) {
    on(`${kind}_task_change`, this.changed, this, beforeViews)
    // The next player in this page begins as the first did.
    on('game_inited', this.begin, this)
    onSessionEnd(() => {
      this.former = null
      this.removeElistener()
    })
    this.begin()
  }

  /** 0 without one. */
  abstract get questId(): number
  /** As the game server counts it. */
  protected abstract get count(): number
  abstract get c(): Row | undefined
  /** The line at which its dialogue goes on. */
  abstract get pg(): number
  abstract get awards(): readonly AwardRow[]
  /** There is something to do. */
  abstract get isRunning(): boolean

  get progress(): number {
    return progressOf(this.c, this.count)
  }

  get maxNum(): number {
    return targetOf(this.c)
  }

  get isDone(): boolean {
    return this.progress >= this.maxNum
  }

  /** Its monster comes for this player only, and may have been missed. */
  get hasToCheck(): boolean {
    return this.isRunning && this.c?.type === TaskType.ClickToFight8 && !this.isDone
  }

  get mapId(): number | undefined {
    const mission = this.c?.missionId
    if (!mission) return 0
    if (isOwnSectMission(mission)) return getGroupMapId(getUserField('group'))
    const region = getConfig('mission_json', mission)?.groupId
    const maps = Object.values(getConfig('map_json') ?? {})
    return maps.findLast(({ groupId }) => groupId === region)?.id
  }

  // The story

  /** What there is to hear, if the quest is about talking. */
  playPlot(): void {
    const { c } = this
    if (c && this.isRunning && talkKinds.includes(c.type)) this.talkTo(this.findSpeaker(c))
  }

  talkTo(speaker: Speaker | null): void {
    const id = this.questId
    void playQuestDialogue(this.c?.plot, speaker, this.pg, (answer) => {
      if (this.questId === id) void reportQuestAnswer(this.kind, id, answer)
    })
  }

  protected findSpeaker(row: Row): Speaker | null {
    return namedSpeaker(row) ?? sectSpeaker(row)
  }

  // News

  private begin(): void {
    this.claimIfDue()
    this.former = this.c ? this.snapshot() : null
  }

  private changed(): void {
    this.claimIfDue()
    this.refreshListener()
    if (!this.isRunning) return
    const { former } = this
    this.former = this.snapshot()
    if (former?.leadsOn && former.id !== this.questId) this.leadOn()
  }

  private snapshot() {
    return { id: this.questId, leadsOn: this.c?.auto === 1 && !this.awards.length }
  }

  /** What pays nothing shows no mark that the player could tap. */
  private claimIfDue(): void {
    if (this.questId && this.isDone && !this.awards.length) void claimQuest(this.kind, this.questId)
  }

  /** The next quest is told of as soon as nothing else is on the screen. */
  protected leadOn(): void {
    laterAfterReward(`${this.kind}Task`, () => {
      put('ggoto_end')
      // Nobody asked for it: without a panel to speak in it stays untold.
      if (talks.plot) this.playPlot()
    })
  }

  // The monster that comes for this player only

  refreshListener(): void {
    if (!this.hasToCheck) this.removeElistener()
    else if (this.isInItsScene) this.addEListener()
  }

  /** Once for each quest. */
  addEListener(): void {
    this.recheck ??= setTimeout(this.checkMonster, this, patience)
  }

  removeElistener(): void {
    this.recheck = disposeNull(this.recheck)
  }

  private get isInItsScene(): boolean {
    return isSameMission(openScene()?.cId, this.c?.missionId)
  }

  private checkMonster(): void {
    if (!this.isInItsScene || pull('getTaskMonster', this.kind)) return
    console.log(`${this.kind === 'main' ? '主线' : '门派'}任务怪没收到，客户端重进场景`)
    put('refresh_fight_panel', this.kind === 'group' ? this.c?.missionId : undefined)
  }
}

/** The one whom the row names. */
export function namedSpeaker({ npc, bossId }: QuestRow): Speaker | null {
  if (npc) return getConfig('npc_json', npc)
  return bossId ? getConfig('monster_json', Number.parseInt(String(bossId), 10)) : null
}

/** Whoever has the position in the sect that lives there. */
export function sectSpeaker({ position, missionId }: QuestRow): Speaker | null {
  if (!position || !missionId) return null
  const sect = isOwnSectMission(missionId) ? getUserField('group') : getMissionGroup(missionId)
  return sect ? getGroupNpc(sect, position) : null
}
