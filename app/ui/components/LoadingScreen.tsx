import { Header } from "./Header"
import { Loader } from "./Loader"
import { Screen } from "./Screen"

/** Shown until a screen has what it needs. Users who don't want to wait can go back. */
export const LoadingScreen = ({ testID }: { testID?: string }) => (
  <Screen testID={testID}>
    <Header backType="ARROW" />
    <Loader />
  </Screen>
)
