/*
 * Lists the fighters of a scene in a window over the fight. The panel calls refreshView with a
 * snapshot; that stores the shared context, has listRows build the rows and gives them to the
 * list, whose FighterListItem rows read the context back from here. Closing by tap goes round
 * through the scene as a 'hide' command and does not touch visible directly.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import { Component } from '../../../framework/ui/component'
import { setSkin } from '../../../framework/ui/setSkin'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { FightEvents } from '../../core/fight/fightEvents'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { setSessionValue } from '../../core/session/sessionValues'
import { serverNow } from '../../core/time/serverClock'
import { setHtmlText } from '../../core/view/richText'
import { type FighterId, type FightSnapshot, FightType } from '../../shared/fight'
import { FunKey } from '../../shared/funKey'
import { ModuleBehavior } from '../../ui/views/moduleBehavior'
import { setListData } from '../../ui/widgets/listData'
import type { FightPanel } from '../panel/fightPanel'
import { FighterListItem } from './fighterListItem'
import { listRows } from './listRows'

/** What all rows ask for. */
export interface ListContext {
  sceneId: string
  type: FightType
  myId: FighterId
  /** Who attacks the player. */
  attackers: readonly string[]
}

/** Everybody in the scene, also those without a place in it. Whoever is chosen here gets one. */
export class ListMainFightSkin extends Component {
  declare rect1: Image
  declare list: List
  declare grp_no: Group
  declare lbl_des: Label
  declare infoNode: Group

  /**
   * Replaced as a whole on each refreshView, so rows should read it when they need it and not keep
   * a copy.
   */
  context: ListContext = { sceneId: '', type: FightType.worldboss, myId: 0, attackers: [] }

  constructor() {
    super()
    setSkin(this, 'ListMainFightSkin')
  }

  override onReady(): void {
    this.list.itemRenderer = FighterListItem
    this.tap('rect1', this.hideMe, this)
    // Answers one name with the node and hands other names back unchanged.
    this.on('get_comp_by_name', (name: unknown) =>
      name === 'guide_monster_drop_info' ? this.infoNode : name,
    )
    // A change of module can bring the quest windows back, so they are covered again each time
    // while the list is visible.
    this.on('cur_module_change', this.coverTasks, this)
  }

  show(): void {
    this.visible = true
    this.coverTasks()
  }

  /**
   * visible goes false first, so coverTasks does nothing on a module change that follows from the
   * refresh.
   */
  hide(): void {
    this.visible = false
    ModuleBehavior.refreshModule()
  }

  /** The quests' windows would lie over the rows. */
  private coverTasks(): void {
    if (this.visible) put('HIDE_TASK_COMP')
  }

  /** The scene hides it, which knows whether it shows. */
  hideMe(): void {
    // The command carries the scene's id, so that a panel showing another scene leaves its list
    // alone.
    put(FightEvents.select_fighter_cmd, { cmd: 'hide' }, this.context.sceneId)
  }

  refreshView(panel: FightPanel, scene: FightSnapshot, myId: FighterId, type: FightType): void {
    const { _delegate: delegate } = panel
    setSessionValue('fsv_fightType', type)
    // Set before the rows are given out, since they ask for it while drawing. A snapshot that
    // names no scene falls back on the delegate's id.
    this.context = { sceneId: scene.scene ?? delegate.sceneId(), type, myId, attackers: scene.atkIds ?? [] }
    this.runOnSkinLoad(() => {
      const rows = listRows({
        scene,
        type,
        myId,
        cId: delegate.cId,
        now: serverNow(),
        hasEscorts: FunUnlockManager.i.isOpen(FunKey.escort),
        // Compared with false on purpose: a fighter with no head in the panel gives undefined and
        // stays in the list.
        isHidden: (id) => panel.getFighter(id)?.visible === false,
      })
      setListData(this.list, rows, { donotReset: true })
      // rows counts titles too, but a title comes without fighters just in a settle scene, so
      // elsewhere the empty notice means nobody is there.
      this.grp_no.visible = !rows.length
      this.lbl_des.visible = type === FightType.worldboss
      const isPeace = delegate.canFightUser() === 0
      setHtmlText(this.lbl_des, tr(isPeace ? 'main@peaceMapTip' : 'main@fightMapTip'))
    })
  }
}
