import { enterPorts } from '../boot/enter/enterPorts'
import { sessionPorts } from '../boot/session/sessionPorts'
import { ModuleBehavior } from '../ui/views/moduleBehavior'
import { getEventInfo } from './events/eventSchedule'
import { jumpTo } from './router/jumpTo'
import { withoutServer } from './router/leaveScene'
import { worldPorts } from './worldPorts'

// What the start of the game asks of the world.
enterPorts.getEventInfo = () => getEventInfo().catch(() => undefined)
sessionPorts.leaveBattle = () => withoutServer(() => jumpTo('leaveBattle'))
worldPorts.currentModule = () => ModuleBehavior.getCurModule()
