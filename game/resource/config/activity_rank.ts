export { activityRank as default } from '../../shared/growth/rows/activityRank'
