/*
 * Assigns functions of the world to port objects that lower layers call, so that those need not
 * import the world. It works by being imported, which must happen before a port is used.
 */
import { enterPorts } from '../boot/enter/enterPorts'
import { sessionPorts } from '../boot/session/sessionPorts'
import { openerPorts } from '../core/openers/openerPorts'
import { HeroLandBossList } from '../models/bosses/heroLandBossList'
import { PracticeBossList } from '../models/bosses/practiceBossList'
import { ArmAchievementPanel } from '../ui/details/armAchievementPanel'
import { ModuleBehavior } from '../ui/views/moduleBehavior'
import { MapInfoPanel } from './boxes/mapInfoPanel'
import { getEventInfo } from './events/eventSchedule'
import { jumpTo } from './router/jumpTo'
import { withoutServer } from './router/leaveScene'
import { worldPorts } from './worldPorts'

// What the start of the game and its links ask of the world.
enterPorts.getEventInfo = () => getEventInfo().catch(() => undefined)
sessionPorts.leaveBattle = () => withoutServer(() => jumpTo('leaveBattle'))
worldPorts.currentModule = () => ModuleBehavior.getCurModule()
openerPorts.showRegion = (region) => MapInfoPanel.show(region)
// A failure to open the panel is swallowed, as callers get no promise to catch it with.
worldPorts.showWeaponDeeds = () => void ArmAchievementPanel.show().catch(() => {})
// The reply is dropped, but the promise still tells when the request is done, and rejects if it
// fails.
worldPorts.bossLists.practice = { req: async (ids) => void (await PracticeBossList.i.req(ids)) }
worldPorts.bossLists.heroLand = { req: async (ids) => void (await HeroLandBossList.i.req(ids)) }
