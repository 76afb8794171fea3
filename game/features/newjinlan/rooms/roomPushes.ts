import { put } from '../../../../framework/runtime/events'
import { singleton } from '../../../../framework/runtime/singleton'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { canPopUp } from '../../../core/player/guides'
import { forgetRoom, JinLanRoom } from '../../../models/guild/guildRoom'
import { type Invitation, JinLanRoomInviteBox } from './roomInviteBox'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** The player goes into the room of that number ("join"), or is in none again ("normal"). */
    change_taoyuan_state: true
    taoyuan_player_change: true
  }
}

/** What the server tells of rooms where players swear brotherhood. */
export const roomPushes = {
  /** At a bad moment nobody is asked, and nobody is asked later. */
  'upush.uf'(invitation: Invitation) {
    if (canPopUp() && singleton(JinLanRoom).roomId !== invitation.cId) JinLanRoomInviteBox.show(invitation)
  },
  'upush.ug'({ l }: { l: JinLanRoom['playerList'] }) {
    singleton(JinLanRoom).playerList = l
    put('taoyuan_player_change')
  },
  'upush.uh': () => sendHome('jinlan@roomKick'),
  'upush.uk': () => sendHome('jinlan@roomClose'),
}

function sendHome(text: string): void {
  forgetRoom()
  tooltipTR(text)
  put('change_taoyuan_state', 'normal')
}
