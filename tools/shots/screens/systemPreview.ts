import { openGrown } from '../player'
import type { Screen } from '../screen'

export const screens: Screen[] = [
  { name: 'preview-list', shows: 'SystemPreviewListView', steps: openGrown('luzhishen', 'openSysPreview') },
  {
    name: 'preview-details',
    shows: 'SystemPreviewDetailBox',
    steps: async (page) => {
      await openGrown('daizong', 'openSysPreview')(page)
      await page.mouse.click(375, 711)
      await page.waitForTimeout(1500)
    },
  },
]
