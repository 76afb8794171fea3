/** For tests of the pages of players: what the server sends of one of the game's people, without a server. */
export { personCard } from '../features/people'
