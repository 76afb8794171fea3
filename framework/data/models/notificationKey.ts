/*
 * Builds the strings by which events are put and listened for. The model events carry the type id
 * of the class, so a store and a rule that pass the same class meet at the same string. The other
 * names are either fixed or made of a step and a block's cache key.
 */
import { getTypeId } from '../../runtime/typeId'
import type { ModelInfo } from './modelInfo'

/**
 * A cache key and a `ModelInfo` with that `moddo` give the same name: both lead to
 * "Change.Bag.getList". No source gives "Change.null".
 */
const keyed = (step: string) => (source: string | ModelInfo | null | undefined) =>
  `${step}.${typeof source === 'string' ? source : (source?.moddo ?? null)}`

/** Names of the events that stores put, and of others that framework and game agree on. */
export const NotificationKey = {
  ADD_MODEL: (type: object) => `ADD_MODEL_${getTypeId(type)}`,
  DELETE_MODEL: (type: object) => `DELETE_MODEL_${getTypeId(type)}`,
  UPDATE_MODEL: (type: object, field: string) => `UPDATE_MODEL_${getTypeId(type)}_${field}`,
  UPDATE_NUM: (type: object) => `UPDATE_${getTypeId(type)}_NUM`,

  BeforeChange: keyed('BeforeChange'),
  AfterChange: keyed('AfterChange'),
  Change: keyed('Change'),
  Cache: keyed('Cache'),
  All: keyed('All'),

  ResponseSucceed: 'proxy_response_succeed',
  StatusWait: 'proxy_status_wait',
  StatusResponse: 'proxy_status_response',
  RequestError: 'proxy_request_error',
  ResponseError: 'proxy_response_error',
  MultiResponseError: 'multiproxy_response_error',

  GetComponent: 'get_component',
  SKIP_MUTATION: 'skip_mutation',
  GET_BUTTON: 'guide_get_button',
  CLICK_BUTTON: 'guide_click_button',
  INIT_BUTTON: 'guide_init_button',

  UserLvUp: 'UserLevelUp',
  TencentLogin: 'TencentLogin',
  CacheChange: 'CacheChange',
}

export { NotificationKey as k }
