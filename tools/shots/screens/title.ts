/*
 * Exports two screen entries whose steps openGrown builds. They differ in the player, the window
 * opened, the list in fourth place and the items handed over.
 */
import { openGrown } from '../player'
import type { Screen } from '../screen'

export const screens: Screen[] = [
  {
    name: 'titles',
    shows: 'TitleView1',
    steps: openGrown('caizheng', 'openTitle', 42, [], {
      items: [
        [90011, 1],
        [90012, 1],
        [90013, 1],
        [90014, 1],
      ],
    }),
  },
  {
    name: 'title-pieces',
    shows: 'TitleActivateView',
    steps: openGrown('shanting', 'openTitleUnlock', 42, [90002], {
      items: [
        [90014, 1],
        [90016, 1],
      ],
    }),
  },
]
