import { put } from '../../../framework/runtime/events'
import { hooks } from '../../../framework/runtime/hooks'
import { Item, TabItem } from '../../../framework/ui/widgets/item'
import { playSound } from '../../core/audio/sounds'
import { CoreEvents } from '../../core/const/events'
import { lockTouchBriefly } from '../views/touchLock'

interface Clicked {
  name?: string
  groupName?: string
  notice?: string | null
  /** A sound of its own, or "noAudio". */
  extra?: unknown
  /** A row that chooses a page. */
  isTab?: boolean
}

/** What every tap on a button or a row sets going. */
export function playClickSound(target: Clicked): void {
  if (target.groupName === 'menu') console.log('底部菜单不响应普通按钮点击')
  else playSound(clickSoundOf(target))
  put(CoreEvents.btn_click, target)
}

function clickSoundOf({ notice, extra }: Clicked): string | null {
  if (notice === 'common.close') return 'normal_back_mp3'
  if (typeof extra === 'string' && extra.includes('_mp3')) return extra
  return extra === 'noAudio' ? null : 'normal_click_mp3'
}

/** A guide taps this one for the player, and the next one right after it. */
const neverLocks = 'guide_btn_equiplvup1'

/** Gives every button and row of the framework its sound, and buttons a moment without further taps. */
export function installClickSounds(): void {
  hooks.button.register({
    onClick(button: Clicked) {
      playTapSound(button)
      if (button.name !== neverLocks) lockTouchBriefly()
    },
  })
  Item.onTouchTap = playTapSound
}

function playTapSound(target: Clicked): void {
  if (target instanceof TabItem || target.isTab) playSound('normal_tab_mp3')
  else playClickSound(target)
}
