/*
 * Runs the trials at a map's doors: two swords that can be drawn, and a place that tests the
 * player's weapon. Each handler checks an unlock gate first and, where a quest step is due, needs
 * a server reply before it goes on. A movie then plays, and the outcome is told only in its exit
 * callback. The door view is passed in so that the callbacks can refresh it, let the boss speak or
 * provoke him.
 */
import { put } from '../../../framework/runtime/events'
import { tooltip, tooltipTR } from '../../../framework/ui/tooltip'
import { playSound } from '../../core/audio/sounds'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { isReply, socketRequest } from '../../core/net/requests'
import { tellMissing } from '../../core/openers/bundles'
import { getUserField } from '../../core/player/userField'
import { inSession } from '../../core/session/onSessionEnd'
import { reportQuest } from '../../models/quests/reportQuest'
import { FunKey } from '../../shared/funKey'
import { MissionAniView } from '../../ui/details/missionAniView'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import { worldPorts } from '../worldPorts'
import type { MissionEntranceView } from './missionEntranceView'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    bajian_skin_done: true
  }
}

const { i: functions } = FunUnlockManager

interface Sword {
  key: FunKey
  sound: string
  movie: string
  tip: string
}

const bone: Sword = {
  key: FunKey.armSkinBaJian,
  sound: 'bajian_2_mp3',
  movie: 'mission_map_2_sword_2_ske_json',
  tip: 'main@armSkinBaJian',
}
const iron: Sword = {
  key: FunKey.armBaJian,
  sound: 'bajian_1_mp3',
  movie: 'mission_map_2_sword_1_ske_json',
  tip: 'main@armBaJian',
}

/**
 * The first event goes out once the server has replied, before sound and movie; the second waits
 * until the movie has ended and the door is refreshed.
 */
export function drawBoneSword(door: MissionEntranceView): Promise<void> {
  const drawn = () => put('btn_click', { name: 'guide_btn_bajian_skin' })
  return drawSword(door, bone, drawn, () => put('bajian_skin_done'))
}

export const drawIronSword = (door: MissionEntranceView): Promise<void> => drawSword(door, iron)

/** A sword comes out of its stone only in its own quest. */
async function drawSword(
  door: MissionEntranceView,
  { key, sound, movie, tip }: Sword,
  drawn?: () => void,
  seen?: () => void,
): Promise<void> {
  if (!functions.canPreDone(key)) {
    const reason = functions.openCondition(key)
    if (reason) tooltip(reason)
    return
  }
  // Without a reply nothing plays and the door keeps its look, so the tap can be repeated.
  if (!isReply(await reportQuest('main', getUserField('mainTask.id')))) return
  drawn?.()
  playSound(sound)
  const end = inSession(() => {
    tellSuccess(tip)
    door.refreshView()
    seen?.()
  })
  MissionAniView.play(movie).exit(end)
}

/** Whoever passes with his weapon may go in from then on; later the place shows what he has reached with it. */
export async function checkWeapon(door: MissionEntranceView): Promise<void> {
  if (functions.isOpen(FunKey.yanbing)) {
    ;(worldPorts.showWeaponDeeds ?? tellMissing)()
    return
  }
  // Kept from before the request, so the verdict does not hang on what the reply changes. When the
  // step is not due, no request is sent and isOpen2 alone decides.
  const isDue = functions.canPreDone(FunKey.yanbing)
  if (isDue && !isReply(await socketRequest('ach.c', {}))) return
  const hasPassed = isDue || functions.isOpen2(FunKey.yanbing)
  const end = inSession(() => {
    if (hasPassed) {
      tellSuccess('main@yanbingSuc1')
      door.sayBoss('main@yanbingSuc')
      return
    }
    tooltipTR('main@yanbingFail1')
    // With the boss dead a failure ends at the tooltip; otherwise he speaks and is then provoked.
    if (door.isBossDead()) return
    door.sayBoss('main@yanbingFail')
    door.provoke()
  })
  MissionAniView.showYanbing().exit(end)
}
