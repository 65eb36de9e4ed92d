export { Header, HeaderBackType, type HeaderProps, headerBackType } from "./Header"
export { fontSizeInBar, sizeInBar } from "./sizeInBar"
export { TitleHeader, type TitleHeaderProps } from "./TitleHeader"
