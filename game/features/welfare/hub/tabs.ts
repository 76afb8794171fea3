import type { SwitchName } from '../../../core/const/switches'
import type { WelfareType as Tab } from '../../../core/openers/viewTypes'
import type { PictureTab } from '../../../ui/views/pictureTab'

/**
 * A page of the hub. It is made without arguments when it is first chosen, fills the whole panel, also below the bars, and
 * lasts until other tabs come or go. What it waits for each time is `async`.
 */
export interface WelfareTab extends PictureTab {
  name: Tab
  isOpen(): unknown
  /** Whatever may change the answer besides its rounds. */
  switches: readonly SwitchName[]
}

/** In their order. */
const tabs: WelfareTab[] = []

export const openTabs = (): WelfareTab[] => tabs.filter((tab) => tab.isOpen())
export const allSwitches = (): SwitchName[] => tabs.flatMap(({ switches }) => switches)
