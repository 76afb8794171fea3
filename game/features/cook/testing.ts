import { testClock } from '../../core/testing'
import { testFeature } from '../../ui/featureTest'

const tables = [
  'item',
  'cook_position_cost',
  'cook_private_banquet',
  'group_position',
  'npc',
  'npc_partner_lv',
]
const ofHeads = ['level', 'kill_title', 'title_new', 'group', 'getway', 'open_level', 'param']

/** For tests of the feature's windows: motions go by the clock that tells the server's time. */
export function testCook() {
  const test = testFeature('cook', ['cook', 'npc', 'gp'], [...tables, ...ofHeads])
  async function pass(ms: number): Promise<void> {
    for (let at = 0; at < ms; at += 50) {
      testClock.ms += 50
      await test.pass(50)
    }
  }
  return { ...test, pass }
}
