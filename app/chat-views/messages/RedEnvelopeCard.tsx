/*
 * Shows an envelope whose lower part depends on the viewer: an amount for those who own or have
 * opened it, otherwise a button to open it, or neither. The component keeps no state, so after
 * opening, the new look arrives through isDonated and the amounts in the props.
 */
import { View } from "react-native"
import type { RedEnvelope } from "@/data/protocol"
import { Currency, common, currencyFormat, notification, SCALE } from "@/foundation"
import {
  Button,
  Icon,
  type StyleBlocks,
  Text,
  TouchableOpacity,
  type TouchableOpacityProps,
  useStyles,
} from "@/ui"

/** Money for the first users who open it. A user who has opened it sees their share. */
export const RedEnvelopeCard = ({
  redEnvelope: { name, description, price, quantity },
  myAmount,
  myMbtcAmount,
  isDonated,
  isCreator,
  isAssistant,
  isMultiSelectEnabled,
  isNamed,
  onPressOpenEnvelope,
  onLongPressItem,
}: RedEnvelopeCardProps) => {
  const [styles] = useStyles([blocks])
  // An assistant is treated like the creator: both see the full price and get no button to open
  // the envelope.
  const isOwn = isCreator || isAssistant
  // With a price of 50 and a share of 5, the creator sees 50, even after opening it, and another
  // user who has opened it sees 5. For the others it is undefined, which brings up the button. The
  // checks below compare with undefined, so a share of 0 still counts as an amount.
  const amount = isOwn ? price : isDonated ? myAmount : undefined
  // The card itself answers just long presses, so it has no role and is skipped by the tab key.
  // The button inside takes the normal press. It also appears without a handler if the quantity is
  // 0, disabled and titled as sold. With some left and no handler, there is no button.
  return (
    <TouchableOpacity
      activeOpacity={1}
      delayLongPress={300}
      disabled={isMultiSelectEnabled}
      onLongPress={onLongPressItem}
      role="none"
      style={styles.card}
      tabIndex={-1}
      testID="red_envelope"
    >
      <Icon name={isDonated ? "envelope-back" : "envelope-front"} size={72} />
      <View style={styles.texts}>
        <View aria-hidden={isNamed} style={styles.title}>
          <Text style={styles.kind}>{notification.newMessageRedEnvelopeReceiver()}</Text>
          <Text style={styles.name}>{name}</Text>
        </View>
        <Text numberOfLines={3} style={styles.description}>
          {description}
        </Text>
        {amount === undefined && (onPressOpenEnvelope || quantity === 0) && (
          <Button
            buttonStyle={blocks.button}
            disabled={isMultiSelectEnabled || quantity === 0}
            onPress={onPressOpenEnvelope}
            title={quantity === 0 ? common.sold() : common.open()}
            titleStyle={blocks.buttonTitle}
          />
        )}
        {amount !== undefined && (
          <Text style={styles.amount}>
            {currencyFormat(amount, Currency.USD)}
            {!isOwn &&
              myMbtcAmount > 0 &&
              ` ${common.approximatelymBTC({ btcAmount: myMbtcAmount })}`}
          </Text>
        )}
      </View>
    </TouchableOpacity>
  )
}

/**
 * The amount is formatted in US dollars. The share in mBTC is added for a viewer who isn't the
 * creator or an assistant, and if it is above 0.
 */
type RedEnvelopeCardProps = {
  redEnvelope: RedEnvelope
  myAmount: number
  myMbtcAmount: number
  /** Whether the viewer has opened it. */
  isDonated: boolean
  isCreator: boolean
  isAssistant: boolean
  isMultiSelectEnabled: boolean
  /** Screen readers read the name as part of the row's name. */
  isNamed: boolean
  /** Without it, the envelope can't be opened. */
  onPressOpenEnvelope?: () => void
  onLongPressItem?: TouchableOpacityProps["onLongPress"]
}

/**
 * The basis of the texts decides when they wrap: at a SCALE of 2 they ask for a width of 260
 * beside the picture, and move below it if the card is narrower.
 */
const blocks = {
  card: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: 12, padding: 12 },
  // Wraps below the picture with a large text size.
  texts: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 130 * SCALE,
    minWidth: 0,
    alignItems: "flex-start",
    gap: 4,
  },
  title: { gap: 4 },
  kind: { color: "$neutralColor", fontSize: "$tinyFontSize" },
  name: { color: "$darkColor", fontSize: "$middleFontSize", fontWeight: "bold" },
  description: { color: "$neutralColor", fontSize: "$smallUpFontSize" },
  amount: { color: "$primaryColor", fontSize: "$largeFontSize", fontWeight: "bold" },
  button: {
    marginTop: 4,
    paddingVertical: 6,
    paddingHorizontal: 20,
    borderRadius: 16,
    backgroundColor: "$primaryColor",
  },
  buttonTitle: { color: "#fff", fontSize: "$smallUpFontSize" },
} satisfies StyleBlocks
