import { getCache } from '../../../framework/data/cache'
import type { Block } from './replies'

type PathIn<Badges> = {
  [Feature in keyof Badges & string]: `${Feature}.${keyof Badges[Feature] & string}`
}[keyof Badges & string]

export type BadgePath = PathIn<Block<'RedDot.getInfo'>>

/** What the server says waits in a feature; nothing, as long as it has not told. */
export const serverBadge = (path: BadgePath): number => getCache('RedDot.getInfo', path, 0)
