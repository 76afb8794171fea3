/*
 * Steps that steer a guide instead of showing something. Each decides in onExecute how things go
 * on: dispose ends the step and executes the next one, while run.end stops every running step, so
 * that nothing more of this guide follows. Another guide may then be started, which gets a run of
 * its own.
 */
import { put } from '../../../../framework/runtime/events'
import { funOpen } from '../../../core/gates/funOpen'
import { getUserField } from '../../../core/player/userField'
import type { GuideBit } from '../../../shared/guideBits'
import { formatSteps } from './formatSteps'
import { GuideStep } from './guideStep'
import { endSeries, startGuide } from './series'

/** Ends when the function says so. */
export class OneStep extends GuideStep {
  constructor(private readonly act: (done: () => void) => unknown) {
    super()
  }

  protected override onExecute(): void {
    this.act(() => this.dispose())
  }
}

/** Does something and is over. */
export class FinishStep extends GuideStep {
  constructor(private readonly act?: () => unknown) {
    super()
  }

  protected override onExecute(): void {
    this.act?.()
    this.dispose()
  }
}

/** The server may keep all guides from beginning. */
export class GuideSwitchStep extends GuideStep {
  protected override onExecute(): void {
    if (funOpen.isOpen('guide')) {
      this.dispose()
      return
    }
    console.log('引导被后台关闭了')
    // The guide is counted out before endSeries calls whoever waits, who would otherwise still
    // find it leading.
    this.run.end()
    endSeries()
  }
}

/** What comes behind a guide that is done already. */
export class SkipIfDoneStep extends GuideStep {
  constructor(
    private readonly bit: GuideBit,
    private readonly nextBit?: GuideBit,
  ) {
    super()
  }

  protected override onExecute(): void {
    // With `guide` at 24, a bit of 8 leaves 8 and counts as done, while a bit of 32 leaves 0 and
    // the guide goes on. A missing field counts as nothing done.
    if (!((getUserField('guide') ?? 0) & this.bit)) {
      this.dispose()
      return
    }
    this.run.end()
    put('one_guide_over')
    if (this.nextBit) void startGuide(this.nextBit)
  }
}

export class NextGuideStep extends GuideStep {
  constructor(private readonly bit: GuideBit) {
    super()
  }

  protected override onExecute(): void {
    this.run.end()
    void startGuide(this.bit)
  }
}

type Steps = GuideStep | GuideStep[]

/** Goes one of two ways, and ends where that does. */
export class ConditionStep extends GuideStep {
  constructor(
    private readonly isMet: () => unknown,
    private readonly ifSo: Steps,
    private readonly otherwise: Steps = [],
  ) {
    super()
  }

  protected override onExecute(): void {
    // The closing ReturnStep leads back to this step, and gives even an empty way a first step to
    // execute.
    const way = [this.isMet() ? this.ifSo : this.otherwise].flat()
    void formatSteps([...way, new ReturnStep(this)], 0, this.run).then(({ first }) => {
      // The list is linked in a later turn, and the run may have ended by then.
      if (this.run.running.has(this)) first!.execute()
    })
  }
}

class ReturnStep extends GuideStep {
  constructor(private readonly outer: GuideStep) {
    super()
  }

  protected override onExecute(): void {
    // It must leave `running` first: if the outer step is the last one, its dispose ends the run
    // only when that set is empty.
    this.stop()
    this.outer.dispose()
  }
}
