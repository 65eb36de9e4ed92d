export { Header, HeaderBackType, type HeaderProps, headerBackType } from "./Header"
export { fontSizeInBar, sizeInBar } from "./sizeInBar"
