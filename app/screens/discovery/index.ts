export { type DiscoveryHandle, DiscoveryScreen } from "./rooms/DiscoveryScreen"
