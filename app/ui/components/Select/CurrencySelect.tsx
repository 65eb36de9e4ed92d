/*
 * Turns the supported currencies into items for `Select`, which does the rest. The "background"
 * type swaps in labels with signs, a drawn triangle instead of the arrow, and the styles of a
 * pill. The default type leaves the look to `Select`.
 */
import { View } from "react-native"
import { type Currency, CurrencySign, SCALE, SUPPORTED_CURRENCIES } from "@/foundation"
import { isIOS } from "@/platform/device"
import { type StyleBlocks, type StyleOverride, useStyles } from "../../theme"
import { Select } from "./Select"
import { texts } from "./texts"

/** A select for the currency of a price. */
export const CurrencySelect = ({
  type = "default",
  disabled,
  onClose,
  backgroundContainerStyle,
  ...rest
}: CurrencySelectProps) => {
  const [styles] = useStyles([blocks, { backgroundContainerStyle }])
  const isPill = type === "background"
  // For the default type, `isPill && …` is false, and spreading false adds no props. `items`,
  // `disabled` and `onClose` come last, so nothing spread before can replace them.
  return (
    <Select
      accessibilityLabel={texts.currency()}
      {...rest}
      {...(isPill && {
        Icon: <View style={[styles.triangle, disabled && styles.disabledTriangle]} />,
        containerStyle: styles.backgroundContainerStyle,
        inputStyle: styles.pillText,
        iconContainerStyle: styles.pillIcon,
      })}
      items={isPill ? SIGNS_AND_CODES : CODES}
      disabled={disabled}
      onClose={isIOS ? onClose : undefined}
    />
  )
}

export type CurrencySelectProps = {
  /** "background" shows sign and code on a coloured background. */
  type?: "default" | "background"
  value: Currency
  disabled?: boolean
  onChange: (currency: Currency) => void
  /** Called on iOS only: other pickers don't report when they close. */
  onClose?: () => void
  /**
   * Has an effect with the type "background" only.
   */
  backgroundContainerStyle?: StyleOverride
  testID?: string
}

/**
 * Both lists are built once when the module loads, so renders share the same arrays. A sign "€"
 * and a code "EUR" give the label "€ EUR", while the value stays the plain code.
 */
const CODES = SUPPORTED_CURRENCIES.map((value) => ({ label: value, value }))
const SIGNS_AND_CODES = SUPPORTED_CURRENCIES.map((value) => ({
  label: `${CurrencySign[value]} ${value}`,
  value,
}))

/**
 * The triangle has no content: its transparent side borders cut the top border into a tip that
 * points down, 8 wide and 6 high. It ends 8 from the right edge, so the padding of 22 leaves 6
 * between text and triangle.
 */
const blocks = {
  backgroundContainerStyle: {
    borderRadius: 4 * SCALE,
    backgroundColor: "$neutralLightestColor",
  },
  pillText: {
    // Enlarges the touch area beyond the pill.
    marginVertical: -4,
    paddingLeft: 8,
    paddingRight: 22,
    color: "$secondaryColor",
    fontSize: "$smallUpFontSize",
  },
  pillIcon: { right: 8 },
  triangle: {
    borderTopWidth: 6,
    borderRightWidth: 4,
    borderLeftWidth: 4,
    borderTopColor: "$secondaryColor",
    borderRightColor: "transparent",
    borderLeftColor: "transparent",
  },
  disabledTriangle: { borderTopColor: "$neutralColor" },
} satisfies StyleBlocks
