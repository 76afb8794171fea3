/*
 * Shows the escort office in several states, and a cart under way in the fight map. The office
 * screens open the window and may tap one button. The last one instead starts an order through the
 * page's own connection and then jumps to the map where that order's cart travels.
 */
import type { Page } from 'playwright'
import { escortOrders, levelOfOrder, questOfOrder } from '../../../game/shared/growth/rows/escort'
import { jump } from '../maps'
import { goGrown, openGrown, tapPart } from '../player'
import type { Screen } from '../screen'

/** At the office, with respect to spend. */
const atOffice =
  (name: string, part?: string, ms = 2500) =>
  async (page: Page): Promise<void> => {
    // Quest 40 is set here and in standByCart, since orders are opened by quests.
    const set = { respect: 300, mainTask: { id: 40, do: 0 } }
    await openGrown(name, 'openEscort', 42, [], { set })(page)
    // The wait picks the moment: btn_start is shot after 700 ms and again after 6000 ms.
    if (part) await tapPart(page, part, ms)
  }

/** The own cart on its way through the map where the player stands, beside a stranger's. */
async function standByCart(page: Page): Promise<void> {
  const mainTask = { id: 40, do: 0 }
  await goGrown(page, 'sihai', 42, { set: { respect: 300, mainTask } })
  // The last order whose quest has been reached. If orders needed quests 10, 30 and 50, quest 40
  // would choose the one for 30. It relies on the table running from early to late orders.
  const order = Object.values(escortOrders).findLast((each) => questOfOrder(each) <= mainTask.id)!
  await page.evaluate(async (id) => {
    const { socketRequest } = await import(/* @vite-ignore */ '/game/core/net/requests.ts' as string)
    await socketRequest('m.j', { id })
  }, order.id)
  // The map is derived from the order, so the player arrives where the cart is even if the table
  // changes.
  await jump(page, `main_${levelOfOrder(order)}`)
}

export const screens: Screen[] = [
  { name: 'escort', shows: 'EscortFullPanel', steps: atOffice('zhenyuan') },
  { name: 'escort-off', shows: 'EscortFullPanel', steps: atOffice('weiyuan', 'btn_start', 700) },
  { name: 'escort-road', shows: 'EscortFullPanel', steps: atOffice('longmen', 'btn_start', 6000) },
  { name: 'escort-record', shows: 'EscortRecordBox', steps: atOffice('fuwei', 'btn_record') },
  { name: 'escort-fight', shows: 'FightPanel', steps: standByCart },
]
