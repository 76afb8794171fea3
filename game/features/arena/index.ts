export { ArenaRankBar } from './ladder/arenaRankBar'
export { ArenaFightInfoView } from './news/arenaFightInfoView'
export { ArenaFightRecordItem } from './news/arenaFightRecordItem'
export { ArenaMainPanel } from './panel/arenaMainPanel'
