import { AppRegistry } from "react-native"
import { LoadingScreen } from "@/shell/LoadingScreen"

AppRegistry.registerComponent("client", () => LoadingScreen)
AppRegistry.runApplication("client", { rootTag: document.getElementById("root") })
