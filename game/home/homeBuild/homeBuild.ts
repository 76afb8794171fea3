import { guard } from '../../../engine/events/failures'
import { nextTurn } from '../../../engine/time/turns'
import { RedPointManager } from '../../../framework/data/redPoint/redPointManager'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../framework/ui/uiComponent'
import { releaseLoginWhenShown } from '../../boot/enter/releaseLoginRes'
import { login } from '../../boot/login/state'
import { SessionManager } from '../../boot/session/sessionManager'
import { whileInSession } from '../../core/session/onSessionEnd'
import { prepareGrey } from '../../ui/widgets/greyed'
import { ActivityView } from '../bars/activityView'
import { ButtonView } from '../bars/buttonView'
import { ChatView } from '../bars/chatView'
import { NewEventReminder } from '../bars/newEventReminder'
import { ProfileView } from '../bars/profileView'
import { MenuView } from '../menu/menuView'
import { TaskView } from '../quests/taskView'
import { WorldScene } from '../worldMap/worldScene'
import { EmptyScene } from './emptyScene'

/** The bars around the scene, from the lowest to the topmost. */
const menus: (new () => UIComponent)[] = [
  ChatView,
  MenuView,
  ActivityView,
  ButtonView,
  NewEventReminder,
  ProfileView,
  TaskView,
]

/** What needs no player, and would only hold up his first look. */
export function prepareHome(): void {
  WorldScene.prepare()
  prepareGrey()
}

let builds = 0

/**
 * What the player stands before after the login, which covers it until the first scene shows. After the story there is no
 * need to cover anything. The page breathes between the bars: all at once they would hold it up for half a second. Never
 * settles when the player leaves meanwhile.
 */
export async function buildHome(storyEnded = false): Promise<void> {
  const mine = ++builds
  if (!storyEnded && login.scene) login.scene.visible = true
  // An entry that failed half-way may have left some.
  UI.remove(ComponentType.Menu)
  releaseLoginWhenShown()
  UI.runScene(EmptyScene)
  SessionManager.inGame = true
  for (const menu of menus) {
    UI.setMenu(menu)
    await whileInSession(nextTurn())
    // Another entry has begun anew.
    if (mine !== builds) return
  }
  for (const rule of RedPointManager.rules) {
    rule.__inited__ = false
    guard(() => rule.init?.())
  }
}
