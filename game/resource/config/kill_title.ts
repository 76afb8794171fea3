export { killTitles as default } from '../../shared/killTitles'
