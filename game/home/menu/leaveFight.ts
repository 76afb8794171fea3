import { on } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'

/** A fight is over for the player: what lies beneath it shows again. */
on('exit_wb_fight', () => UI.remove('FightPanel'))
