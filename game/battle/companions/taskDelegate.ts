/*
 * Brings the main and group quests into a fight panel and answers the taps meant for them. Each
 * layout works from one array of open quests: onTickStart fills it, and the lists of people and
 * things and the marks on the heads are then derived from it. A tap is looked up by id in a table
 * of actions first and otherwise judged by the person who was tapped. Quest changes are heard
 * between enter and exit, and ask the panel for another tick in the next frame.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import { callLater } from '../../../engine/time/frame'
import { cache } from '../../../framework/data/cache'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { on } from '../../../framework/runtime/events'
import { isReply } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { SpotStatEvent } from '../../core/report/statEvents'
import { spotStat } from '../../core/report/statReport'
import { setDoingTask } from '../../models/quests/doingTask'
import { getQuest, playTaskPlot } from '../../models/quests/plots'
import { reportQuest } from '../../models/quests/reportQuest'
import type { FighterId } from '../../shared/fight'
import { TaskType } from '../../shared/world/taskType'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import type { FightDelegate } from '../../world/delegates/fightDelegate'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import { openRescue } from '../overlays/rescueView'
import type { FightPanel } from '../panel/fightPanel'
import { questPeople, questThings } from './questFighters'
import { findQuestTarget } from './questGuide'
import {
  captive,
  isAbout,
  isRescue,
  openQuestsHere,
  type QuestHere,
  questHere,
  questKinds,
} from './questHere'
import { fightMarkOf, markOf, type QuestMark } from './questMarks'
import { QuestWork, type Work } from './questWork'

const { PickItem4, Treat7, ClickToTalk6, TalkToNpc1 } = TaskType

/** Puts what the running quests ask for into the scene: somebody to talk to, something to pick up. */
export class TaskDelegate {
  /**
   * Gathers the listeners made in enter, so that exit can end them all together.
   */
  private disposeArr: Disposable[] = []
  /** A layout follows with the next frame. */
  private _commit = false
  private readonly work = new QuestWork()
  /** Of the last layout: each head asks for them. */
  private quests: QuestHere[] = []

  constructor(
    readonly panel: FightPanel,
    readonly delegate: FightDelegate,
  ) {}

  enter(): void {
    const { disposeArr } = this
    on('getTaskMonster', this.getTaskMonster, this, disposeArr)
    // One handler serves both kinds, because a layout reads all open quests anew and need not know
    // which of them changed.
    for (const event of ['main_task_change', 'group_task_change'] as const)
      on(event, this.refreshTask, this, disposeArr)
    cache.onChange('StrangeTaleTask.getList', this.refreshTask, this, disposeArr)
  }

  exit(): void {
    this.work.stop()
    this.disposeArr = dispose(this.disposeArr)
  }

  /** Changes of one frame are laid out once. */
  refreshTask(): void {
    // If three changes come in one frame, the first sets the flag, the other two return here, and
    // the panel ticks once.
    if (this._commit) return
    this._commit = true
    callLater(() => {
      // Cleared before the tick, so that a change brought about by the tick itself can still ask
      // for another frame.
      this._commit = false
      // Leaving does not cancel a call that is already waiting, so the panel may have been left by
      // now.
      if (this.panel.isEnter) this.panel.onTick()
    })
  }

  // Who is there for them

  onTickStart(): void {
    // Has to run before the lists and marks below are asked for: they read this array and do not
    // look for quests themselves. Until then it is empty, or still that of the layout before.
    this.quests = openQuestsHere(this.delegate.cId)
  }

  onTickEnd(): void {}

  getNPCShowList(): Fighter[] {
    return questPeople(this.quests)
  }

  playerShowList(): Fighter[] {
    return questThings(this.quests)
  }

  onNpcListTick(head: FightHeadBase, role: Fighter): void {
    head.showRedType(this.getRedType(head, role))
  }

  onPlayListTick(head: FightHeadBase, role: Fighter): void {
    head.showRedType(fightMarkOf(head, role, this.quests))
  }

  getRedType(head: FightHeadBase, role: Fighter): QuestMark {
    return markOf(head, role, this.quests)
  }

  // Taps

  /** True when the tap was meant for a quest. */
  selectTarget(id: FighterId, sceneId: string, _role?: Fighter | null, head?: FightHeadBase | null): boolean {
    if (id === 'main_boss' && sceneId === 'main_201' && getUserField('mainTask.id') === 3)
      spotStat({ type: SpotStatEvent.gusuWYYTalk })
    // Every tap starts without a task under way; in this class only selectPerson can set the flag
    // again.
    setDoingTask(false)
    const act = this.taps[id]
    return act ? act(head) : this.selectPerson(head)
  }

  private readonly taps: Record<string, (head?: FightHeadBase | null) => boolean> = {
    main_boss: () => this.talk('main'),
    group_boss: () => this.talk('group'),
    main_pick: (head) => this.begin(head, 'pickItem', 'main', PickItem4),
    group_pick: (head) => this.begin(head, 'pickItem', 'group', PickItem4),
    main_treat: (head) => this.begin(head, 'treat', 'main', Treat7),
    main_reduceHp: (head) => this.wearDown(head),
    [captive]: () => this.rescue(),
  }

  private talk(kind: 'main' | 'group'): true {
    playTaskPlot(kind)
    return true
  }

  private begin(
    head: FightHeadBase | null | undefined,
    work: Work,
    kind: 'main' | 'group',
    type: TaskType,
  ): true {
    // The quest is passed as a function, so it can be looked up when it is needed instead of being
    // fixed at the tap. Without a head no work begins, but the tap still counts as used.
    if (head) this.work.begin(head, work, () => questHere(kind, this.delegate.cId), type)
    return true
  }

  getEndPickAniFun(head: FightHeadBase, work: Work = 'pickItem'): () => void {
    return this.work.getEnd(head, work)
  }

  private wearDown(head?: FightHeadBase | null): boolean {
    const quest = questHere('main', this.delegate.cId)
    if (!quest) return false
    const { model } = quest
    // The id is copied because the model may hold another quest by the time the reply comes.
    const { questId } = model
    void reportQuest('main', questId).then((reply) => {
      // Both the head and the quest are compared again, as either may have changed during the
      // wait. Progress is read only now: with maxNum 10 and progress 4 the head is left with 6.
      if (isReply(reply) && head?.id === 'main_reduceHp' && model.questId === questId)
        head.hp = model.maxNum - model.progress
    })
    return true
  }

  /** He is free once the server knows of it. */
  private rescue(): true {
    openRescue(async () => {
      const quest = questHere('main', this.delegate.cId)
      // Checked from left to right: nothing is reported unless the main quest here is still a
      // rescue, and success is told only after a valid reply.
      if (quest && isRescue(quest.row) && isReply(await reportQuest('main', quest.model.questId)))
        tellSuccess('main@xuezhuTip')
    })
    return true
  }

  /** People of the place may have something to say for a quest; its monsters are fought as all others. */
  private selectPerson(head?: FightHeadBase | null): boolean {
    if (!head) return false
    const { cId } = this.delegate
    const here = questKinds.flatMap((kind) => {
      const row = getQuest(kind)?.c
      // Quests of other places drop out here. The mission id is made a number first, since the
      // comparison is strict: '12' matches a cId of 12.
      return row && Number(row.missionId) === cId ? [{ kind, row }] : []
    })
    for (const { kind, row } of here) {
      const quest = questHere(kind, cId)
      // The first kind in questKinds that wants this person gets the talk, even if a later one
      // wants the same person.
      if (quest?.isOpen && row.npc === head.cId && [ClickToTalk6, TalkToNpc1].includes(row.type))
        return this.talk(kind)
    }
    // Nobody had a talk to start, so the tap is left to the caller; the flag records whether this
    // person concerns a quest of the place.
    setDoingTask(here.some(({ row }) => isAbout(row, head.cId)))
    return false
  }

  // Whoever asks for them

  /** Of several scenes, the one that knows it answers. */
  getTaskMonster(kind: unknown): FightHeadBase | null {
    // Anything but a string is taken to be the head itself and handed back as it came.
    if (typeof kind !== 'string') return kind as FightHeadBase | null
    const row = getQuest(kind === 'main' ? 'main' : 'group')?.c
    // Without a running quest of that kind no head matches, and the result is null.
    const isMine = ({ belongId, cId }: FightHeadBase) => belongId > 0 && !!row && isAbout(row, cId)
    const { monsterList, playerList } = this.panel
    // Monsters are searched first, so a fitting one wins over a fitting head in the player list.
    return monsterList.find(isMine) ?? playerList.find(isMine) ?? null
  }

  getComp(name: string | DisplayObject): string | DisplayObject {
    return typeof name === 'string' ? findQuestTarget(this.panel, name) : name
  }
}
