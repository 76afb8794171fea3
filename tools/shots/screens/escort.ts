import type { Page } from 'playwright'
import { openGrown, tapPart } from '../player'
import type { Screen } from '../screen'

/** At the office, with respect to spend. */
const atOffice =
  (name: string, part?: string, ms = 2500) =>
  async (page: Page): Promise<void> => {
    const set = { respect: 300, mainTask: { id: 40, do: 0 } }
    await openGrown(name, 'openEscort', 42, [], { set })(page)
    if (part) await tapPart(page, part, ms)
  }

export const screens: Screen[] = [
  { name: 'escort', shows: 'EscortFullPanel', steps: atOffice('zhenyuan') },
  { name: 'escort-off', shows: 'EscortFullPanel', steps: atOffice('weiyuan', 'btn_start', 700) },
  { name: 'escort-road', shows: 'EscortFullPanel', steps: atOffice('longmen', 'btn_start', 6000) },
  { name: 'escort-record', shows: 'EscortRecordBox', steps: atOffice('fuwei', 'btn_record') },
]
