/*
 * Guide steps that put a view on the screen and stay current until the player is finished with it.
 * Each opens its view, leaves the removal of that view to hold, and disposes itself when the view
 * reports its end, so the view goes together with the step.
 */
import { UI } from '../../../../framework/ui/ui'
import { stopStoryVoice } from '../../../core/audio/sounds'
import type { FunKey } from '../../../shared/funKey'
import { GuideTalkView, type TalkRole } from '../../../ui/guideTalk/guideTalkView'
import { FunUnlockPanel } from '../../../ui/notice/funUnlockPanel'
import { GuideStep } from './guideStep'

/** Until all has been said. */
export class TalkStep extends GuideStep {
  constructor(
    private readonly talks: string[],
    private readonly roles: TalkRole[] = [],
  ) {
    super()
  }

  protected override onExecute(): void {
    const { talks, roles } = this
    const view = new GuideTalkView().setCallback(() => this.dispose())
    this.hold({ dispose: stopStoryVoice })
    this.hold({ dispose: () => UI.remove(view) })
    // The first role alone chooses the layer for the whole talk; without roles it is an ordinary
    // box.
    if (roles[0]?.topBox) UI.openTopBox(view, talks, roles)
    else UI.openBox(view, talks, roles)
  }
}

/** Tells of a function that has opened, until the player has seen it. */
export class UnlockBoxStep extends GuideStep {
  constructor(private readonly key: FunKey) {
    super()
  }

  protected override onExecute(): void {
    const view = UI.openBox(new FunUnlockPanel(), this.key)
    this.hold({ dispose: () => UI.remove(view) })
    view.exit(() => this.dispose())
  }
}
