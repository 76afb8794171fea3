import { tr } from '../../../framework/data/locale'
import { on } from '../../../framework/runtime/events'
import { playNpcVoice } from '../../core/audio/sounds'
import type { TalkOptions } from '../../core/flow/talks'
import { closeTalk, type TalkPanel, talk } from '../../ui/talk/talkPanel'

type Speaker = { name?: string; icon?: number }

let standing: TalkOptions | undefined

/** Somebody speaks, with his voice. He stays behind where the player is taken away from him. */
export function talkToNpc(page: TalkOptions): TalkPanel {
  const { name = '', icon } = (page.info ?? {}) as Speaker
  const info = page.info && Object.assign({}, page.info, { groupIcon: tr(name) })
  // What others could answer in words is no answer to him.
  standing = Object.assign({ optionBtns: [] }, page, { info })
  const panel = talk(standing)
  // After it, or a dialogue that is just closing takes his voice along.
  if (icon) playNpcVoice(icon)
  return panel
}

on('leave_fight_scene', () => standing && closeTalk(standing))
