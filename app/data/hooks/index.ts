/** How screens follow live data and call the operations of the facade. */
export {
  useFocusEffect,
  useIsFocused,
  useNavigation,
  useNavigationParam,
  useNavigationState,
} from "@/platform/navigation"
export * from "./appointments"
export * from "./attachments"
export * from "./contacts"
export * from "./invitations"
export * from "./links"
export * from "./messages"
export * from "./products"
export * from "./reactions"
export * from "./rooms"
export * from "./searchHistory"
export * from "./session"
export * from "./topics"
export { useApi, useApiWithState } from "./useApi"
export { useAsync } from "./useAsync"
export { useCallState } from "./useCallState"
export { type DataHookResult, useData } from "./useData"
export { useInterval } from "./useInterval"
export { useLatest } from "./useLatest"
export { useMessagesMultiSelect } from "./useMessagesMultiSelect"
export { usePagination } from "./usePagination"
export { useRadio } from "./useRadio"
export * from "./users"
export { useStopwatch } from "./useStopwatch"
export { useUpdateEffect } from "./useUpdateEffect"
