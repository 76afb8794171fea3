/*
 * Shows a box with a tab for each quest kind, each leading to a TaskCommonDetailView of that kind.
 * The static show sets the kind on the singleton before it opens the box, because onReady reads it
 * as the tab to start with. Setting it later does not switch tabs by itself.
 */
import type { Group } from '../../../engine/ui/group'
import { tr } from '../../../framework/data/locale'
import { singleton } from '../../../framework/runtime/singleton'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { TabItem } from '../../../framework/ui/widgets/item'
import type { TabBar } from '../../../framework/ui/widgets/lists'
import { getUserField } from '../../core/player/userField'
import type { QuestKind } from '../../models/quests/claimQuest'
import { ViewState } from '../../ui/views/tabHost'
import { UIOpen } from '../../ui/views/uiOpen'
import { TaskCommonDetailView } from './taskCommonDetailView'

const titles = { main: 'main@mainTaskTitle', group: 'main@groupTaskTitle' }

/** The player's quests, a tab for each kind. */
export class TaskDetailView extends UIComponent {
  static show<T extends TaskDetailView>(this: new () => T, kind: QuestKind = 'main'): void {
    singleton(this).setType(kind)
    UIOpen.openBox<TaskDetailView>(this)
  }

  declare tab: TabBar
  declare container: Group
  protected readonly kinds: readonly QuestKind[] = ['group']
  private _type: QuestKind = 'main'

  constructor() {
    super()
    this.skinName = 'ZhuxianDetailSkin'
  }

  setType(kind: QuestKind): void {
    this._type = kind
  }

  override onReady(): void {
    // Without a sect nobody gives quests for one.
    const kinds = this.kinds.filter((kind) => kind === 'main' || getUserField('group') > 0)
    // Only the base class can end up here: its one kind needs a sect, while 'main' passes the
    // filter regardless.
    if (!kinds.length) return
    this.tab.itemRenderer = TabItem
    const { tab, container } = this
    const array = kinds.map((name) => ({
      name,
      label: tr(titles[name]),
      text: tr(titles[name]),
      type: TaskCommonDetailView,
      args: [name],
    }))
    this.disposeArr.push(new ViewState({ tab, container, array, defaultSelectName: this._type }))
  }

  override onExit(): void {
    super.onExit()
    this.container.removeChildren()
  }
}

/**
 * This field is set after the base constructor has run, so that constructor must not read kinds;
 * onReady may. The order here is the order of the tabs.
 */
export class MainTaskDetailView extends TaskDetailView {
  protected override readonly kinds = ['main', 'group'] as const
}
