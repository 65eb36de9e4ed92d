export { type AppState, getAppState, onAppStateChange } from "./appState"
export { runAfter } from "./runAfter"
