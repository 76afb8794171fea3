export { cheer as default } from '../../shared/fightPrices'
