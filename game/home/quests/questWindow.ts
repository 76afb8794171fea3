import { removeTweens, tween } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import { type EventName, put } from '../../../framework/runtime/events'
import { getGameSetValue, setGameSetValue } from '../../core/player/gameSet'
import type { MovieView } from '../../ui/widgets/movieView'

export type WindowKind = 'main' | 'group' | 'systemPreview' | 'bootyTask'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    main_task_tab_change: true
    group_task_tab_change: true
  }
}

interface Nature {
  /** Where it is kept whether the player has folded it away: 0 for open. */
  setting: string
  /** Where the light around it stands, open and folded. */
  lightY: readonly [open: number, folded: number]
  moved?: EventName
}

const natures: Record<WindowKind, Nature> = {
  main: { setting: 'isShowMainWin', lightY: [38, 34], moved: 'main_task_tab_change' },
  group: { setting: 'isShowGroupWin', lightY: [38, 34], moved: 'group_task_tab_change' },
  systemPreview: { setting: 'isShowPreviewWin', lightY: [45, 45] },
  bootyTask: { setting: 'isShowBootyWin', lightY: [38, 38] },
}

const looks = {
  open: { x: 17, light: 'taskover_1_ske_json', lightX: 140 },
  folded: { x: -230, light: 'taskover_2_ske_json', lightX: 26 },
}

/** One of the windows at the left edge: its tab stays when the rest is folded away. */
export class QuestWindow {
  private placed?: boolean
  private readonly nature: Nature

  constructor(
    kind: WindowKind,
    private readonly detail: Group,
    private readonly light: MovieView,
  ) {
    this.nature = natures[kind]
  }

  get isOpen(): boolean {
    return !!this.placed
  }

  /** As the player left it. */
  restore(): void {
    this.show(!getGameSetValue(this.nature.setting))
  }

  show(open: boolean, animate = false): void {
    if (open === this.placed) return
    this.placed = open
    const { detail, light, nature } = this
    const look = open ? looks.open : looks.folded
    const moved = () => nature.moved && put(nature.moved)
    removeTweens(detail)
    if (animate) tween(detail).to({ x: look.x }, 300).call(moved)
    else {
      detail.x = look.x
      moved()
    }
    if (!getGameSetValue(nature.setting) !== open) setGameSetValue(nature.setting, open ? 0 : 1)
    light.x = look.lightX
    light.y = nature.lightY[open ? 0 : 1]
    light.file = look.light
  }

  toggle(): void {
    this.show(!this.placed, true)
  }

  runLight(): void {
    playWhileVisible(this.light)
  }

  dispose(): void {
    removeTweens(this.detail)
  }
}

/** It costs nothing while nobody sees it. */
function playWhileVisible(movie: MovieView): void {
  if (movie.visible) movie.resume()
  else movie.pause()
}
