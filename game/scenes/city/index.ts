export { CityPanel } from './cityPanel'
