import { getFontScale } from "@/platform/device"

/** The user's text size when the client started; 1 is the normal size. */
export const SCALE = getFontScale()

/** The greatest width of the screens in points, also set in `index.html`. */
export const COLUMN_WIDTH = 700

// Lengths in UTF-16 code units, like `length` of a string:
export const MAX_MESSAGE_CONTENT_LENGTH = 10000
export const MAX_ROOM_NAME_LENGTH = 50
export const MAX_ROOM_DESCRIPTION_LENGTH = 300
export const MAX_ROOM_ALIAS_LENGTH = 128
export const MAX_TOPIC_NAME_LENGTH = 50
export const MAX_USER_NAME_LENGTH = 50
export const MAX_USER_ABOUT_LENGTH = 400
export const MAX_USER_ALIAS_LENGTH = 128
export const MIN_USER_ALIAS_LENGTH = 6
export const MAX_PRODUCT_NAME_LENGTH = 200
export const MAX_PRODUCT_DESCRIPTION_LENGTH = 10000
export const MAX_PRODUCT_SHIPPING_DESCRIPTION_LENGTH = 400

// Longer texts are folded. The limits depend on the text size, so they are seldom whole numbers.
export const MAX_SHOW_MESSAGE_LENGTH = 300 / SCALE
export const MAX_SHOW_PRODUCT_DESCRIPTION_LENGTH = 100 / SCALE
