export { type AppState, getAppState, hasReturned, onAppStateChange } from "./appState"
export { runAfter } from "./runAfter"
