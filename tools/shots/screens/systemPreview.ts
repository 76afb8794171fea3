/*
 * Opens the list of previews for a grown player; the details screen then taps the seventh entry,
 * as indexes count from 0.
 */
import { openGrown, tapPart } from '../player'
import type { Screen } from '../screen'

export const screens: Screen[] = [
  { name: 'preview-list', shows: 'SystemPreviewListView', steps: openGrown('luzhishen', 'openSysPreview') },
  {
    name: 'preview-details',
    shows: 'SystemPreviewDetailBox',
    steps: async (page) => {
      await openGrown('daizong', 'openSysPreview')(page)
      await tapPart(page, 'list.6.img_big')
    },
  },
]
