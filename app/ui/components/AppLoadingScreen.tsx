import { Screen } from "./Screen"

/** Shown while a session starts. */
export const AppLoadingScreen = () => <Screen loading testID="loading_screen" />
