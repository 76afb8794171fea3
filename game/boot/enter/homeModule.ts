import type { UIComponent } from '../../../framework/ui/uiComponent'

type View = new () => UIComponent

/** What the home bundle gives: the first scene and the menus around it, in the order in which they are set. */
export interface HomeModule {
  EmptyScene: View
  ChatView?: View
  MenuView?: View
  ActivityView?: View
  ButtonView?: View
  NewEventReminder?: { show(): void }
  ProfileView?: View
  TaskView?: View
}
