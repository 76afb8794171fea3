export { GroupWarNewDetail2View } from './groupWarNewDetail2View'
