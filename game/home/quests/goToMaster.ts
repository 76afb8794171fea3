import { startGGotoByKey } from '../../ui/gotoPointer/gotoPointer'

/** Leads the player to his sect's master, and to what he has to say about quests. */
export function goToMaster(): void {
  startGGotoByKey('guide_menu_group,guide_group_pos102,talk_action|4')
}
