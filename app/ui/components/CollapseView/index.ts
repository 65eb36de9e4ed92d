export { CollapseView, type CollapseViewProps } from "./CollapseView"
