import { useWindowDimensions } from "react-native"
import { COLUMN_WIDTH } from "@/foundation"

/** The width of the screens: in a wide window, they are a column in its middle. */
export const useColumnWidth = (): number => Math.min(COLUMN_WIDTH, useWindowDimensions().width)
