import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { openScene } from '../../core/fight/fightScene'
import type { TalkOptions } from '../../core/flow/talks'
import { paidRequest } from '../../core/net/payments'
import { isReply, singly } from '../../core/net/requests'
import { OpenModule } from '../../core/openers/openModule'
import { getUserField } from '../../core/player/userField'
import { loadGroupTimeInfo } from '../../core/scenes/sects'
import { screens } from '../../core/session/screens'
import { isOver } from '../../core/time/gameDay'
import type { SectRow } from '../../shared/tables'
import { takesSex } from '../../shared/world/sects'
import { closeTalk, standingPage } from '../../ui/talk/talkPanel'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import { talkToNpc } from './talkToNpc'

/** The player hears it, and whoever shows him how he looks and what he can do now. */
export function tellJoined(): void {
  tellSuccess('main@AddGroupSuccess')
  put('fight_myinfo_change')
  void openScene()?.fpChange?.()
}

/** The master takes the player in, and `callBk` hears the answer to his welcome. */
export const joinSect = singly(async (master: object, sect: SectRow, callBk: TalkOptions['callBk']) => {
  const name = tr(sect.group)
  if (!takesSex(sect, getUserField('sex'))) {
    tooltipTR('main@sexNeed', { 0: name, 1: tr(sect.sex === 1 ? 'main@Nan' : 'main@Nv') })
    return
  }
  if (getUserField('group')) {
    tooltipTR('main@AlreadyInGroup')
    return
  }
  // Whoever has just left another sect waits, or pays.
  if (!isOver((await loadGroupTimeInfo()).ts)) {
    await OpenModule.openGroup(sect.id, 'Attend')
    return
  }
  const page = standingPage()
  const text = tr('main@AddGroupConfirm', { s: name })
  if (!page || (await screens.confirm({ text })) !== 'yes') return
  const hasJoined = isReply(await paidRequest('gp.a', { gId: sect.id }))
  const isStillHere = standingPage() === page
  if (!hasJoined) {
    closeTalk(page)
    return
  }
  tellJoined()
  // He may have left meanwhile, and comes home by himself.
  if (!isStillHere) return
  talkToNpc({
    info: master,
    talk: sect.welocomeTalk,
    greenBtns: [],
    redBtns: [],
    callBk,
    callBkArg: [master, sect],
  })
  put('show_group', sect.id)
})
