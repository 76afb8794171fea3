import { singleton } from '../../../framework/runtime/singleton'
import { screens } from '../session/screens'
import { serverNow } from '../time/serverClock'
import { getUserField } from './userField'
import { UserInfoService } from './userInfoService'

/** True when the player's day ended since the last sync; then nothing of the old day may be claimed any more. */
export function checkDayChange(callback?: () => unknown): boolean {
  if (!(serverNow() > getUserField('nextDayTime'))) return false
  void screens
    .confirm({ text: 'main@dataChange', no: '' })
    .then(() => singleton(UserInfoService).doSync(callback))
  return true
}
