export { GroupAudienceView } from './groupAudienceView'
