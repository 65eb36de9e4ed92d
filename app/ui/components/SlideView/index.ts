export { SlideView, type SlideViewProps } from "./SlideView"
