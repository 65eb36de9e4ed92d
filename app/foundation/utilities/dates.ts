/** Returns `undefined` if the value isn't a valid date. */
export const convertToDate = (value?: string | number | Date | null): Date | undefined => {
  const date = new Date(value ?? Number.NaN)
  return Number.isNaN(date.getTime()) ? undefined : date
}

/** The difference in milliseconds. */
export const getDatesDiff = ({
  dateFrom,
  dateTo = new Date(),
}: {
  dateFrom: Date
  dateTo?: Date
}): number => dateTo.getTime() - dateFrom.getTime()
