export { ItemEffectType, ItemType } from '../../shared/itemKinds'
export { PropId } from '../../shared/propIds'
