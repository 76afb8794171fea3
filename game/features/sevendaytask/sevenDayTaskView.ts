/*
 * Sets up the shared seven days panel for the newcomers' event, with its own requests for claiming
 * a task and opening a chest. show loads the event before it looks for the activity, and tells the
 * player when that is over instead of opening.
 */
import { tooltipTR } from '../../../framework/ui/tooltip'
import { findActivity } from '../../core/activity/activityList'
import { newcomers } from '../../models/tasks/sevenDays'
import { claimFlying } from '../../ui/tasks/claims'
import { SevenDayPointBoxItem } from '../../ui/tasks/sevenDays/dayChests'
import { SevenDayRow } from '../../ui/tasks/sevenDays/sevenDayRow'
import { SevenDaysPanel } from '../../ui/tasks/sevenDays/sevenDaysPanel'
import { closeOnSwitchOff } from '../../ui/views/closeOnSwitchOff'
import { UIOpen } from '../../ui/views/uiOpen'

/**
 * Given both to the panel and to each row's claim, so the two must stay the same string.
 */
const FLAG = 'sdt_ani'

class ListTargetMubItemRenderer extends SevenDayRow {
  protected claim(cId: number): void {
    void claimFlying('ac.j', cId, FLAG)
  }
}

/** A newcomer's first seven days. */
export class SevenDayTaskView extends SevenDaysPanel {
  static async show(): Promise<void> {
    await newcomers.load()
    if (findActivity(newcomers.act)) UIOpen.openBox(new SevenDayTaskView())
    else tooltipTR('main@actIsEnd')
  }

  constructor() {
    super({
      event: newcomers,
      openBox: 'ac.v',
      flag: FLAG,
      row: ListTargetMubItemRenderer,
      chest: SevenDayPointBoxItem,
      tip: 'tip_sevenday_1_png',
    })
  }

  override onReady(): void {
    super.onReady()
    // Kept in disposeArr, so the watch on the switch ends together with the view.
    this.disposeArr.push(closeOnSwitchOff('sevenDayTaskOnoff', this))
  }
}
