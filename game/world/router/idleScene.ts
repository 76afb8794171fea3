import { errorHandler } from '../../../framework/net/errorHandler'
import { netStatus } from '../../../framework/net/errorTexts'
import type { Disposable } from '../../../framework/runtime/disposable'
import { on, put } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import { isConnected } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { getSessionValue, setSessionValue } from '../../core/session/sessionValues'
import { cityDelegate } from '../delegates/cityDelegate'
import type { FightDelegate } from '../delegates/fightDelegate'
import { groupSceneDelegate } from '../delegates/groupSceneDelegate'
import { worldPorts } from '../worldPorts'
import { Journey, type Outcome } from './journey'
import { resetJumpGuard } from './jumpGuard'

const retryMs = 3000

let nextTry: Disposable | undefined

onSessionEnd(() => nextTry?.dispose())

/** Puts the player where he stands when nothing else holds him: no view opens, but others can meet him there. */
async function stand(
  journey: Journey,
  scene: FightDelegate,
  isDirect: boolean,
  setUp = () => {},
): Promise<Outcome> {
  nextTry?.dispose()
  try {
    // Whoever goes on from there is taken along by the next place.
    await journey.enter(
      () => {
        setUp()
        return scene.reconnect(isDirect)
      },
      async () => {},
    )
    if (!journey.isWanted()) return 'refused'
    setSessionValue('in_fight', scene)
    resetJumpGuard()
    return 'arrived'
  } catch (error) {
    errorHandler(error)
    const again = () => journey.isWanted() && stand(journey, scene, isDirect, setUp)
    // Answers get lost on standing connections, too: the server may still have the player elsewhere.
    const isLost = (error as { status?: number }).status === netStatus.requestTimeout && isConnected()
    nextTry = isLost ? setTimeout(again, null, retryMs) : on('socket_connected', again)
    return 'refused'
  }
}

/** To the city, and to the map of the world. */
export function goToCity(): Promise<Outcome> {
  const standing = stand(Journey.begin(), cityDelegate, true)
  const isThere = ['', 'world'].includes(worldPorts.currentModule())
  if (isThere) put('goto_module', 'world', true)
  else put('goto_module', 'world')
  return standing
}

/** Home: to the own sect or the city, and to where the player came from. */
export function goHome(): Promise<Outcome> {
  const journey = Journey.begin()
  leadBack()
  const sect = getUserField('group')
  if (!sect) return stand(journey, cityDelegate, true)
  return stand(journey, groupSceneDelegate, false, () => {
    groupSceneDelegate.setIsIn(true)
    groupSceneDelegate.groupId = sect
  })
}

function leadBack(): void {
  // The fight brings its own player back.
  if (getSessionValue('toUpAfterKilled')) return
  const module = worldPorts.currentModule()
  if (!module) put('goto_module', 'world', true)
  else if (getSessionValue('dailyBossFight')) put('goto_module', 'dailyBossList')
  else if (module !== 'groupMap' && module !== 'guildboss') put('goto_module', 'world')
}
