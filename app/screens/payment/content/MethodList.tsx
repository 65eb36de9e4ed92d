import { ScrollView, View } from "react-native"
import { SCALE } from "@/foundation"
import {
  Icon,
  ListStatus,
  type ListStatusProps,
  Loader,
  type StyleBlocks,
  Text,
  TouchableHighlight,
  useStyles,
} from "@/ui"
import type { PaymentMethodEntry } from "./useMethods"

export const MethodList = ({ methods, status, loading, isDisabled, onPress }: MethodListProps) => {
  const [styles] = useStyles([blocks])
  return (
    <ScrollView style={styles.list}>
      {methods.map((method) => {
        const key = method.card?.id ?? method.type
        const isLoading = key === loading
        return (
          <TouchableHighlight
            key={key}
            accessibilityLabel={`${method.card?.brand ?? ""} ${method.name}`.trim()}
            aria-busy={isLoading}
            disabled={isDisabled}
            // A press on a saved card pays at once. The other methods only open a form.
            isGuarded={method.card !== undefined}
            onPress={() => onPress(method, key)}
            style={[styles.row, isDisabled && !isLoading && styles.dimmed]}
          >
            <View style={styles.icon}>
              <Icon name={method.icon} size={method.size} color={method.color} />
            </View>
            <Text numberOfLines={Math.round(SCALE)} style={styles.name}>
              {method.name}
            </Text>
            {isLoading ? (
              <Loader size="small" />
            ) : (
              <Icon name="arrow-forward" size={14} color="$neutralColor" />
            )}
          </TouchableHighlight>
        )
      })}
      {status && (
        <View style={styles.status}>
          <ListStatus hasRows {...status} />
        </View>
      )}
    </ScrollView>
  )
}

type MethodListProps = {
  methods: readonly PaymentMethodEntry[]
  /** Set if the saved cards are missing. */
  status?: ListStatusProps
  /** The key of the one that is being charged. */
  loading?: string
  isDisabled: boolean
  onPress: (method: PaymentMethodEntry, key: string) => void
}

const METHOD_HEIGHT = 52
/** The last row is cut, which shows that there are more. */
export const METHODS_HEIGHT = 2.5 * METHOD_HEIGHT

const blocks = {
  list: { flex: 1 },
  row: {
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    minHeight: METHOD_HEIGHT,
    paddingVertical: 8,
    paddingHorizontal: 16,
  },
  dimmed: { opacity: 0.75 },
  icon: {
    width: 56 * SCALE,
    height: 34 * SCALE,
    alignItems: "center",
    justifyContent: "center",
  },
  name: { flex: 1, minWidth: 0, color: "$secondaryColor", fontSize: "$middleFontSize" },
  // Without the padding of `ListStatus` at the top, its button fits into the sheet.
  status: { marginTop: -16 },
} satisfies StyleBlocks
