import { returnPrices } from '../../shared/fightPrices'

/** What things cost that grow dearer each time, by what is bought. */
export default { 119: returnPrices }
