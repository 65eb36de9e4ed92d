/*
 * Renders the fields of an appointment without keeping any state: the values come from
 * `form.values`, and edits go back through `form.change` or the props of `form.field`. Start and
 * end are minutes of the day. A change of the day, start or end can affect other values too, so
 * these fields pass the picked value through `changeDay`, `changeStart` or `changeEnd` and apply
 * the result in one call. The fields for a series appear only while the values describe one.
 */
import { addYears, parseISO } from "date-fns"
import { View } from "react-native"
import {
  AppointmentRepeatType,
  MIN_DATE_APPOINTMENT,
  SCALE,
  UntilAppointmentType,
} from "@/foundation"
import {
  Collapse,
  DayField,
  DecimalInput,
  FadeInView,
  type Form,
  Input,
  Labelled,
  PriceInput,
  SelectWithLabel,
  type StyleBlocks,
  Text,
  TimeField,
  useStyles,
} from "@/ui"
import {
  type AppointmentFormValues,
  changeDay,
  changeEnd,
  changeStart,
  isSeries,
} from "./appointmentValues"
import { FeeEstimate } from "./FeeEstimate"
import { FeePayer } from "./FeePayer"
import { texts } from "./texts"

/** The fields for time, repetition, details and price. */
export const AppointmentForm = ({ form }: AppointmentFormProps) => {
  const [styles] = useStyles([blocks])
  const { day, start, end, isTimeUnknown, price, currency, isPatientFee } = form.values
  // An end equal to the start is an error too, and the container disables submitting under the
  // same condition. The check is needed although the end field gets a first hour: a start of 690
  // (11:30) is rounded down to hour 11, which doesn't rule out an end of 11:15.
  const isEndTooEarly = end <= start
  // The choice of who pays opens only for a price above 0. An empty price becomes 0 and text that
  // isn't a number becomes NaN, and neither is greater than 0, so the choice stays closed. The
  // estimate below it is rendered for a free appointment as well.
  return (
    <>
      <View>
        <View style={styles.row}>
          <View style={styles.third}>
            <DayField
              title={texts.dateLabel()}
              day={day}
              minDate={FIRST_DAY}
              maxDate={addYears(new Date(), 1)}
              onChange={(picked) => form.change(changeDay(picked, form.values))}
            />
          </View>
          <View style={styles.third}>
            <TimeField
              title={texts.startTimeLabel()}
              value={start}
              isUnknown={isTimeUnknown}
              onChange={(picked) => form.change(changeStart(picked, form.values))}
            />
          </View>
          <View style={styles.third}>
            <TimeField
              title={texts.endTimeLabel()}
              value={end}
              firstHour={Math.floor(start / 60)}
              isUnknown={isTimeUnknown}
              errorMessage={isEndTooEarly ? "" : undefined}
              onChange={(picked) => form.change(changeEnd(picked, form.values))}
            />
          </View>
        </View>
        {isEndTooEarly && (
          <Text role="alert" style={styles.error}>
            {texts.timeEntryError()}
          </Text>
        )}
      </View>
      <RepeatFields form={form} />
      <Labelled title={texts.detailsLabel()} style={styles.labelled}>
        <Input
          {...form.field("details")}
          accessibilityLabel={texts.detailsLabel()}
          placeholder={texts.detailsPlaceholder()}
          multiline
          maxLength={300}
          onFocusStyle={{ borderColor: "$primaryColor" }}
          inputContainerStyle={blocks.area}
          inputStyle={blocks.details}
        />
      </Labelled>
      <PriceInput
        {...form.field("price")}
        title={texts.amountLabel()}
        currency={currency}
        onChangeCurrency={(chosen) => form.change({ currency: chosen })}
      />
      <View>
        <Collapse isOpen={Number(price) > 0}>
          <FeePayer
            isPatientFee={isPatientFee}
            onChange={(isPatient) => form.change({ isPatientFee: isPatient })}
          />
        </Collapse>
        <FeeEstimate price={Number(price)} currency={currency} />
      </View>
    </>
  )
}

/**
 * Both components take the whole form instead of single values, because one edit can change
 * several fields.
 */
type AppointmentFormProps = { form: Form<AppointmentFormValues> }

/**
 * Chooses the repetition and, for a series, how it ends: by a number of meetings or by a last day.
 * Only the field for the chosen kind of end is rendered.
 */
const RepeatFields = ({ form }: AppointmentFormProps) => {
  const [styles] = useStyles([blocks])
  const { day, repeatType, untilType, lastDay, quantity } = form.values
  // The last day may be picked before the first day, which then moves along. With a first day of
  // 10 March and a picked 5 March, `changeDay` moves the first day to 5 March. `lastDay` has to
  // come after the spread, so that the picked day wins over one that `changeDay` may return. For a
  // later pick the spread adds nothing. The latest choice is one year after the first day, not
  // after today.
  return (
    <>
      <SelectWithLabel
        title={texts.repeat()}
        items={[
          { label: texts.repeatOnce(), value: AppointmentRepeatType.ONCE },
          { label: texts.repeatDay(), value: AppointmentRepeatType.DAY },
          { label: texts.repeatWeek(), value: AppointmentRepeatType.WEEK },
          { label: texts.repeatTwoWeek(), value: AppointmentRepeatType.TWO_WEEK },
        ]}
        value={repeatType}
        // The highest number of meetings depends on the repetition, so its error is shown as well.
        onChange={(chosen) => form.change({ repeatType: chosen, quantity })}
        selectContainer={blocks.full}
      />
      {isSeries(form.values) && (
        <FadeInView duration={1000} style={styles.row}>
          <SelectWithLabel
            title={texts.until()}
            items={[
              { label: texts.endDate(), value: UntilAppointmentType.END_DATE },
              { label: texts.meetingsCount(), value: UntilAppointmentType.QUANTITY },
            ]}
            value={untilType}
            onChange={(chosen) => form.change({ untilType: chosen })}
            selectContainer={blocks.half}
          />
          <View style={styles.half}>
            {untilType === UntilAppointmentType.QUANTITY ? (
              <DecimalInput {...form.field("quantity")} title={texts.quantity()} decimals={0} />
            ) : (
              <DayField
                title={texts.dateLabel()}
                day={lastDay}
                withWeekday
                minDate={FIRST_DAY}
                maxDate={addYears(day, 1)}
                onChange={(picked) =>
                  form.change({ ...(picked < day && changeDay(picked)), lastDay: picked })
                }
              />
            )}
          </View>
        </FadeInView>
      )}
    </>
  )
}

/**
 * The agenda of the calendar begins with the same constant, so a day picked here isn't before its
 * first day.
 */
const FIRST_DAY = parseISO(MIN_DATE_APPOINTMENT)

/**
 * Used in two ways: `useStyles` turns the blocks into `styles` for plain elements, while props
 * such as `inputStyle` and `selectContainer` get the raw blocks. The bases decide when a row
 * wraps: at a `SCALE` of 1, three thirds need 3 × 90 + 2 × 16 = 302 and two halves need 2 × 130 +
 * 16 = 276. `minWidth: 0` lets a field shrink below the width of its content.
 */
const blocks = {
  // Fields that don't fit into the row at a large text size wrap into the next line.
  row: { flexDirection: "row", flexWrap: "wrap", alignItems: "flex-start", gap: 16 },
  third: { flexGrow: 1, flexShrink: 1, flexBasis: 90 * SCALE, minWidth: 0 },
  half: { flexGrow: 1, flexShrink: 1, flexBasis: 130 * SCALE, width: "auto", minWidth: 0 },
  full: { width: "100%" },
  error: { marginTop: 4, color: "$errorColor", fontSize: "$smallFontSize" },
  labelled: { gap: 6 },
  area: {
    alignItems: "flex-start",
    minHeight: 80,
    paddingHorizontal: 8,
    borderWidth: 1,
    borderColor: "$neutralLighterColor",
    borderRadius: 3,
  },
  details: { color: "$darkColor", fontSize: "$middleDownFontSize" },
} satisfies StyleBlocks
