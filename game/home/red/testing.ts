import { afterEach, expect } from 'vitest'
import { runFrame } from '../../../engine/time/frame'
import { RedPointManager } from '../../../framework/data/redPoint/redPointManager'
import type { RedRule } from '../../../framework/data/redPoint/redRule'
import { openerPorts } from '../../core/openers/openerPorts'
import { missedNews, noteReads } from './noteReads'
import { FunOpenRedRule, type RedRow } from './redRow'

/** A badge that reads what nobody tells it of shows what was. */
afterEach(() => expect(missedNews()).toEqual([]))

/** As if this build had every feature. */
export function haveAllFeatures(): void {
  openerPorts.findBundle = () => async () => ({})
}

/** A badge of the home that only a test sets. */
export function fakeBadge(name: string): { show(flag: boolean): void } {
  let isShown = false
  const rule = new FunOpenRedRule(name, { test: () => isShown })
  RedPointManager.injection(rule)
  return {
    show(flag) {
      isShown = flag
      rule.init()
    },
  }
}

export interface Shown extends RedRule {
  /** Once the frame in which something changed is over. */
  readonly now: boolean
  readonly redType: string
  /** As for the next player who enters. */
  init(): void
}

/** A badge of this row, as it is after the home was built. */
export function showRow(row: RedRow, name = ''): Shown {
  const rule = new FunOpenRedRule(name, { ...row, test: (red) => noteReads(row, () => row.test(red)) })
  rule.init()
  return Object.defineProperty(rule, 'now', {
    get() {
      runFrame(false)
      return rule.visible
    },
  }) as FunOpenRedRule & Shown
}
