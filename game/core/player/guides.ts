import { getConfig } from '../../../framework/data/tables'
import { pull } from '../../../framework/runtime/events'
import { getOption } from '../../../framework/runtime/options'
import { singleton } from '../../../framework/runtime/singleton'
import { FunKey } from '../../shared/funKey'
import { FunUnlockManager } from '../gates/funUnlock'
import { guideOpeners } from '../openers/guideOpeners'
import { openerPorts } from '../openers/openerPorts'
import { isGuideActive } from '../session/sessionValues'
import { isToday2, timeStamp } from '../time/timeTexts'
import { getGameSetValue, setGameSetValue } from './gameSet'
import { getUserField } from './userField'
import { UserInfoService } from './userInfoService'

const rowOf = (key: FunKey) => getConfig('open_level_json', key)

/** Starts a function's guide the first time; true when it did. Without `save` the next time is the first again. */
export function showFunGuideOnce(key: FunKey, save = true): boolean {
  if (getOption('pf') === 'traxo' || !rowOf(key)?.guide) return false
  const setting = `guide_${key}`
  // Where the guides are not there, nobody has asked for one.
  if (getGameSetValue(setting) || !openerPorts.findBundle('guide')) return false
  void guideOpeners.FunGuide(key)
  if (save) {
    setGameSetValue(setting, 1)
    singleton(UserInfoService).saveGameData()
  }
  return true
}

type Test = (quest: { id: number; do: number }, taskId: number) => boolean

const standsBefore: Test = (quest, taskId) => quest.id === taskId && quest.do === 0
const isReached: Test = ({ id }, taskId) => id >= taskId

/** At which point of the main quest a function's guide has something to show. */
const guideSteps: Partial<Record<FunKey, Test>> = {
  [FunKey.escort]: standsBefore,
  [FunKey.wuxueShop]: standsBefore,
  [FunKey.youli]: standsBefore,
  [FunKey.guaji]: standsBefore,
  [FunKey.position]: standsBefore,
  [FunKey.equipStrength]: standsBefore,
  [FunKey.xunbao]: standsBefore,
  [FunKey.dailyBoss]: standsBefore,
  [FunKey.gem]: standsBefore,
  [FunKey.gusuTip]: () => true,
  [FunKey.expIntro]: isReached,
  [FunKey.autoFight]: isReached,
  [FunKey.group]: ({ id }, taskId) => id === taskId && getUserField('group') === 0,
  [FunKey.cooking]: (quest, taskId) => standsBefore(quest, taskId + 1),
  [FunKey.fate]: (quest, taskId) => !(quest.id === taskId && quest.do > 0),
}

export function isGuideStepPending(key: FunKey): boolean {
  return !!guideSteps[key]?.(getUserField('mainTask') ?? { id: 0, do: 0 }, rowOf(key)?.taskId ?? 0)
}

/** Whether an invitation, an offer or the like may come up now. */
export function canPopUp(): boolean {
  return !FunUnlockManager.i.isGuiding() && !isGuideActive() && !pull<boolean>('fight_is_replaying', false)
}

const refused = 2

export function isInviteRefused(): boolean {
  return getGameSetValue<number>('inviteFight', 1) === refused
}

export function isInviteRefusedToday(): boolean {
  const since = getGameSetValue<number>('inviteFightToday')
  return since !== 0 && isToday2(timeStamp(since, 'DATE'))
}

export function canShowInvite(): boolean {
  return canPopUp() && !isInviteRefused() && !isInviteRefusedToday()
}
