/*
 * Shows or hides the entry to the guild battle and keeps its label in step with the battle's
 * phase. show() works everything out anew from the activity, and it runs at the start, on a change
 * of the activity and when a countdown completes. The owner must dispose it to end both the watch
 * and the countdown.
 */
import type { Group } from '../../../../engine/ui/group'
import { tr } from '../../../../framework/data/locale'
import type { Disposable } from '../../../../framework/runtime/disposable'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { ActivityManager } from '../../../core/activity/activityManager'
import { Countdown } from '../../../core/time/countdown'
import { isOver } from '../../../core/time/gameDay'
import { GREEN, RED } from '../../../core/view/colours'
import { disposeNull } from '../../../core/view/delays'

const BATTLE = 'guildBattle'
const [OVER, RUNNING] = [RED, GREEN]
const done = 2

/** The way to the battle of guilds, while there is one, and how long until it begins or ends. */
export class BattleEntry implements Disposable {
  private countdown: Disposable | null = null
  private readonly watch: Disposable

  constructor(
    private readonly group: Group,
    private readonly label: Label,
  ) {
    this.watch = ActivityManager.onActivityModify(BATTLE, null, () => this.show())
    this.show()
  }

  dispose(): void {
    this.watch.dispose()
    this.countdown = disposeNull(this.countdown)
  }

  private show(): void {
    // The old countdown goes first, or two would write to the same label.
    this.countdown = disposeNull(this.countdown)
    const battle = ActivityManager.getActivity(BATTLE)
    // Between end and awardEnd the entry stays, marked as over.
    this.group.visible = !!battle && !isOver(battle.awardEnd ?? battle.end)
    if (!battle || !this.group.visible) return
    const isDone = isOver(battle.end) || battle.status === done
    this.label.textColor = isDone ? OVER : RUNNING
    if (isDone) this.label.text = tr('main@actIsEnd')
    else if (isOver(battle.start)) this.count(battle.end, 'main@simeventing2')
    else this.count(battle.start, 'main@simeventing3')
  }

  private count(end: number, trKey: string): void {
    // One second past the moment, so that show() runs after it: a battle from 1100 to 1200 counts
    // to 1101, then to 1201.
    const [component, endTime] = [this.label, end + 1]
    this.countdown = new Countdown({ component, endTime, trKey, complete: () => this.show() })
  }
}
