import { RedPointManager } from '../../../framework/data/redPoint/redPointManager'
import type { Disposable } from '../../../framework/runtime/disposable'

/** Tells whether a badge is lit, now and whenever it may have changed. */
export function followRed(name: string, tell: (isLit: boolean) => unknown): Disposable {
  const rule = RedPointManager.getRule(name)
  const changed = () => tell(!!rule?.visible)
  if (rule) rule.addCallback(changed, null)
  else changed()
  return { dispose: () => rule?.removeCallback(changed, null) }
}
