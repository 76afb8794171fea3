import { put } from '../../../../framework/runtime/events'
import { GuideStep } from '../steps/guideStep'
import { loadAhead } from '../story/storyScene'
import { fightRecord, newcomers } from './fightRecord'
import { GuideFightView } from './guideFightView'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** More fighters come: the masters first, then one whom nobody expects. */
    guide_fighter_appear: true
  }
}

/** Shows the staged fight; the steps that follow play it. */
export class GuideFightBuilder extends GuideStep {
  protected override onExecute(): void {
    const record = fightRecord()
    // The next step waits for the curtain.
    this.dispose()
    const view = GuideFightView.show(record)
    view.on('guide_fighter_appear', (wave: number) => put('guide_user_change', newcomers(wave)))
    loadAhead('juqing3')
  }
}
