import { enterPorts } from '../boot/enter/enterPorts'
import { sessionPorts } from '../boot/session/sessionPorts'
import { getEventInfo } from './events/eventSchedule'
import { jumpTo } from './router/jumpTo'
import { withoutServer } from './router/leaveScene'

// What the start of the game asks of the world.
enterPorts.getEventInfo = () => getEventInfo().catch(() => undefined)
sessionPorts.leaveBattle = () => withoutServer(() => jumpTo('leaveBattle'))
