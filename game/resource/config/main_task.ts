/*
 * Turns the list of quests into a table keyed by quest id.
 */
import { quests } from '../../shared/world/quests'

export default Object.fromEntries(quests.map((quest) => [quest.id, quest]))
