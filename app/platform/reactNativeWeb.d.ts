import "react-native"
import type { MouseEvent } from "react"

/** Attributes that react-native-web passes on to the browser, but the types of React Native lack. */
declare module "react-native" {
  interface ViewProps {
    /** Nothing inside can be pressed, focused or read by a screen reader. */
    inert?: boolean
  }

  interface TextInputProps {
    onClick?: (event: MouseEvent<HTMLElement>) => void
  }
}
