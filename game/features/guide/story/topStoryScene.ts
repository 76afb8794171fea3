/*
 * Gives a story scene what it needs to lie on top of others: its talks open as top boxes, and a
 * skip fades `rect_1` in before the view is removed. Whoever waits for the end is told at most
 * once, and not at all after a skip.
 */
import { removeTweens } from '../../../../engine/time/tween'
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { NewbieStatEvent, SpotStatEvent } from '../../../core/report/statEvents'
import type { GuideTalkView, TalkRole } from '../../../ui/guideTalk/guideTalkView'
import { StoryScene } from './storyScene'

/** Lies over the scene before it and, in the end, over the home that is being built. */
export abstract class TopStoryScene extends StoryScene {
  constructor(
    talks: string[],
    roles: TalkRole[],
    private done: (() => void) | null,
    skin: string,
  ) {
    super(talks, roles, skin, { spot: SpotStatEvent.cartoon2Skip, event: NewbieStatEvent.cartoon2Skip })
  }

  protected override openTalk(talk: GuideTalkView, talks: string[], roles: TalkRole[]): void {
    UI.openTopBox(talk, talks, roles, true)
  }

  /** Once. */
  protected tellEnd(): void {
    const { done, _isSkip } = this
    // Cleared before the call, so that a second call, even one from within `done`, finds null.
    this.done = null
    if (!_isSkip) done?.()
  }

  protected onSkip(): void {
    put('guide_skip_fight')
    // An earlier fade still running on `rect_1` would pull against the one that follows.
    removeTweens(this.rect_1)
    this.fade(this.rect_1, 1, 2000).call(() => UI.remove(this))
  }
}
