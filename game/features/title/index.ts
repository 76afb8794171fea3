export { TitleActivateView } from './titleActivateView'
export { TitleView1 } from './titleView1'
