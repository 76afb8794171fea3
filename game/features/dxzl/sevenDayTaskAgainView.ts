/*
 * Offers the repeated seven-day tasks as a variant of SevenDaysPanel, which gets its data source,
 * routes, row and chest classes through the constructor. Rows claim by themselves and report the
 * end on the event bus; the open panel listens there and refreshes.
 */
import { put } from '../../../framework/runtime/events'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { findActivity } from '../../core/activity/activityList'
import { repeated } from '../../models/tasks/sevenDays'
import { claimFlying } from '../../ui/tasks/claims'
import { SevenDayAgainPointBoxItem } from '../../ui/tasks/sevenDays/dayChests'
import { SevenDayRow } from '../../ui/tasks/sevenDays/sevenDayRow'
import { SevenDaysPanel } from '../../ui/tasks/sevenDays/sevenDaysPanel'
import { UIOpen } from '../../ui/views/uiOpen'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** A claim has ended, whatever came of it. */
    SevenDayTaskForceRefresh: true
  }
}

const FLAG = 'sdta_ani'

class SevenDayTaskAgainItemRenderer extends SevenDayRow {
  protected claim(cId: number): void {
    // finally also runs after a failed claim, so the panel shows the true state again in that case
    // too.
    void claimFlying('ac.sda', cId, FLAG).finally(() => put('SevenDayTaskForceRefresh'))
  }
}

/** The seven days once more, for everybody. */
export class SevenDayTaskAgainView extends SevenDaysPanel {
  static async show(): Promise<void> {
    // The activity is looked up only after loading; if it isn't found, a tooltip appears in place
    // of the panel.
    await repeated.load()
    if (findActivity(repeated.act)) UIOpen.openBox(new SevenDayTaskAgainView())
    else tooltipTR('main@actIsEnd')
  }

  constructor() {
    super({
      event: repeated,
      openBox: 'ac.sdb',
      flag: FLAG,
      row: SevenDayTaskAgainItemRenderer,
      chest: SevenDayAgainPointBoxItem,
      tip: 'tip_sevenday_2_png',
      isPatient: true,
    })
  }

  override onReady(): void {
    super.onReady()
    this.on('SevenDayTaskForceRefresh', this.refresh, this)
  }
}
