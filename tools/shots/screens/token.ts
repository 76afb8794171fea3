/*
 * Exports one screen entry, its steps built by openGrown with two kinds of items.
 */
import { openGrown } from '../player'
import type { Screen } from '../screen'

export const screens: Screen[] = [
  {
    name: 'tokens',
    shows: 'TokenMain2Panel',
    steps: openGrown('huangxin', 'openToken', 42, [], {
      items: [
        [81001, 60],
        [81003, 40],
      ],
    }),
  },
]
