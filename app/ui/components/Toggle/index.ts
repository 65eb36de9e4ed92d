export { Toggle, type ToggleProps, ToggleTrack } from "./Toggle"
