import { startGGotoByKey } from '../../ui/gotoPointer/gotoPointer'

/** Leads the player to his sect's master, and to what he has to say about quests. */
export function goToMaster(): void {
  startGGotoByKey('guide_sect_quest_c')
}
