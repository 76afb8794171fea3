/*
 * Exports one screen entry, whose steps come ready-made from openGrown.
 */
import { openGrown } from '../player'
import type { Screen } from '../screen'

export const screens: Screen[] = [
  {
    name: 'bath',
    shows: 'TeachMainPanel',
    steps: openGrown('xuejue', 'openTeach', 60, [], { items: [[1065, 90]] }),
  },
]
