export { Icon, type IconProps, isTrashCan } from "./Icon"
export { type GlyphNames, type IconsNames, icons } from "./icons"
