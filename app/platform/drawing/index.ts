export { Picture, type PictureProps } from "./Picture"
export { Svg, type SvgProps } from "./Svg"
export { isTransparencyReduced } from "./transparency"
