export { npcFate as default } from '../../shared/growth/rows/people'
