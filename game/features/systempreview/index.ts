export { systemPreviewImgs } from './previews'
export { SystemPreviewListView } from './systemPreviewListView'
