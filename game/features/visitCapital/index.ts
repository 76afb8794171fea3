export { VCSceneBoardDelegate } from './stage/boardDelegates'
export { VisitCapitalManager } from './visit/visitCapitalManager'
