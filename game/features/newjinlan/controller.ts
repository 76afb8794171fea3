import { controller } from '../../../framework/runtime/controllers'
import { tellMissing } from '../../core/openers/bundles'

/** The ways through the guild's screens. Skins, openers and the screens themselves reach them by events: "guild.open". */
@controller('guild', true)
export class JinLanController {
  open(): void {
    tellMissing()
  }
}
