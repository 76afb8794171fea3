import { getCache } from '../../../framework/data/cache'
import { getOption } from '../../../framework/runtime/options'

/** What the login services say about this account and build. Kept for the page's life. */
let opsType = 0
let reviewMode = 0

export function setOpsType(type: unknown): void {
  opsType = Number(type)
}

/** An operations account: sees every feature as open and keeps its own clock. */
export function isGmMode(): boolean {
  return hasOpsType(1)
}

export function isOpsType2(): boolean {
  return hasOpsType(2)
}

function hasOpsType(type: number): boolean {
  return (
    opsType === type ||
    getCache('User.getInfo', 'i.activity') === type ||
    String(getOption('h5gm')) === String(type)
  )
}

export function setReviewMode(value: unknown): void {
  reviewMode = Number(value)
}

/** The build lies before a store's reviewers. */
export function isReviewMode(): boolean {
  return String(getOption('gsh')) === '1' || reviewMode !== 0
}

export function isForceUpdate(): boolean {
  return !!getOption('testForce')
}
