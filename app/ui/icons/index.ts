export { Icon, type IconProps } from "./Icon"
export { type GlyphNames, type IconsNames, icons } from "./icons"
